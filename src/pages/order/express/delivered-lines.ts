import type { ItemDetail } from '@/records/order'

type Pair = { name: unknown; value: unknown }

const isPair = (entry: unknown): entry is Pair => typeof entry === 'object' && entry !== null && 'name' in entry && 'value' in entry

function readPairs(content: string): Pair[] | undefined {
  try {
    const entries: unknown = JSON.parse(content)
    return Array.isArray(entries) && entries.every(isPair) ? entries : undefined
  } catch {
    return undefined
  }
}

/** What an automatic delivery has brought. Content that isn't the list it should be is shown as it came. */
export function deliveredLines({ autosend_type, autosend_content }: ItemDetail['ext_arr'] = {}): string[] {
  if (!autosend_type || !autosend_content) return []
  const pairs = autosend_type === 'params' ? readPairs(autosend_content) : undefined
  return pairs?.map(({ name, value }) => `${String(name)}：${String(value)}`) ?? [autosend_content]
}
