import type { CardContent, ContentKind, GoodsContent, VideoContent } from '@/records/message'
import type { ServerNumber } from '@/records/reply'
import type { Query } from '@/runtime/stack/address'
import { isEmpty, type Content } from './entries'
import { traitsOf } from './message-kinds'

/** A message on its way to the forwarding page. Goods and files bring their own fields along. */
export interface ForwardRecord extends Partial<GoodsContent> {
  type: ContentKind
  /** The conversation that it comes from. */
  list_id: ServerNumber
  content?: unknown
}

/** Why an entry can't be forwarded; empty when it can. */
export function forwardProblem(entry: Content): string {
  if (entry.type === 'envelope' || entry.type === 'transfer') return '红包和转账不能转发'
  return entry.type !== 'voice' && isEmpty(entry) ? '上传完成后才能转发' : ''
}

export function forwardRecordOf({ type, msg }: Content, list_id: string): ForwardRecord {
  if (type === 'goods' || type === 'file') return { ...msg, type, list_id }
  return type === 'voice' ? { content: '语音消息', type: 'text', list_id } : { content: msg, type, list_id }
}

function parsed(value: unknown): unknown {
  try {
    return typeof value === 'string' ? JSON.parse(value) : value
  } catch {
    return undefined
  }
}

/** The query is one record itself, or its `query` holds one or several. */
export function readForwards(query: Query): { records: ForwardRecord[]; isSingle: boolean } {
  const given = Object(query.type ? query : parsed(query.query)) as Query
  const records = (given.type ? [given] : Object.values(given)) as (ForwardRecord | null)[]
  return { records: records.filter((record): record is ForwardRecord => Boolean(traitsOf(record?.type)?.isForwarded)), isSingle: Boolean(given.type) }
}

/** What its bubble shows until the server has it. */
export const forwardedBubble = ({ type, list_id: _from, ...fields }: ForwardRecord): unknown =>
  type === 'goods' || type === 'file' ? fields : (fields.content ?? '')

/** The `content` of the forwarded message. */
export function forwardedContent({ type, content, id, title, price, image }: ForwardRecord, isSingle: boolean): unknown {
  if (type === 'goods') return { id, title, price, image }
  if (type === 'card') return (content as CardContent | undefined)?.id
  if (type === 'text') return String(content ?? '')
  return type === 'video' && isSingle ? (content as VideoContent | undefined)?.content : content
}

const kindTexts: Partial<Record<ContentKind, string>> = { goods: '[商品]', file: '[文件]', card: '[名片]', shop: '[店铺]', position: '[位置]' }

/** What the person reads before it is sent in their name. Of a contact card only its number is sent, so no name stands here for it. */
export function forwardedText({ type, title = '', content }: ForwardRecord): string {
  if (type === 'text') return String(content ?? '')
  const name = type === 'card' ? '' : (content as { name?: string } | undefined)?.name
  return (kindTexts[type] ?? '') + (title || name || '')
}
