import type { PageTemplates } from '@/records/config'
import type { BlockContent, TemplateBlock } from '@/records/template'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Without the settings that were left empty, so that each block's own defaults hold. */
const filledIn = (fields: Fields): Fields => Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== null))

const recordsOf = (list: unknown): Fields[] => (Array.isArray(list) ? list.filter(isRecord).map(filledIn) : [])

function readContent(content: unknown): BlockContent {
  const settings = isRecord(content) ? filledIn(content) : {}
  for (const name of ['list', 'category_arr']) if (name in settings) settings[name] = recordsOf(settings[name])
  return settings
}

export const readBlocks = (blocks: unknown): TemplateBlock[] =>
  recordsOf(blocks).map(block => ({ ...block, content: readContent(block.content) }) as TemplateBlock)

/** What can be drawn of the shop's templates, wherever they come from; undefined where they are no templates at all. */
export function readTemplates(templates: unknown): PageTemplates | undefined {
  // The server writes an empty record as an empty list.
  if (Array.isArray(templates) && templates.length === 0) return {}
  if (!isRecord(templates)) return undefined
  const pages = Object.entries(filledIn(templates)).filter(([page]) => page === 'home' || page === 'user')
  if (!pages.every(([, blocks]) => Array.isArray(blocks))) return undefined
  return { ...templates, ...Object.fromEntries(pages.map(([page, blocks]) => [page, readBlocks(blocks)])) }
}
