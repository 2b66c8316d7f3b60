import type { ServerNumber } from '@/records/reply'
import type { KefuCard, KefuRecord, KefuRecordGroup } from '@/records/service'

export const messageTypes = { text: 0, picture: 1, file: 2, status: 3, goods: 4, order: 5 } as const

export const cardText = (card: KefuCard): string =>
  Object.entries(card)
    .map(([name, value]) => `${name}=${value ?? ''}#`)
    .join('')

export function readCard(text: string): KefuCard {
  const pairs = text.split('#').map(piece => piece.split('='))
  return Object.fromEntries(pairs.filter(pair => pair.length > 1))
}

export const shownCard = ({ logo = '', subject = '', note = '', price }: KefuCard) => ({
  image: String(logo),
  title: String(subject),
  note: String(note ?? ''),
  price,
})

export const cardTarget = ({ id, number }: KefuCard) => ({ path: number ? '/pages/order/detail' : '/pages/goods/detail', query: { id } })

const justNow = '刚刚'

/** A record that is sent or arrives now joins the last group, if that is of just now. */
export function withRecord(groups: KefuRecordGroup[], record: KefuRecord): KefuRecordGroup[] {
  const last = groups.at(-1)
  if (last?.datetime !== justNow) return [...groups, { datetime: justNow, data: [record] }]
  return [...groups.slice(0, -1), { datetime: justNow, data: [...last.data, record] }]
}

/**
 * The first page replaces what is shown. Later ones go on top in their order, and bring their records newest first. What is new
 * since the first page has pushed records that are shown already on to the later ones.
 */
export function withHistory(groups: KefuRecordGroup[], page: ServerNumber, arrived: KefuRecordGroup[]): KefuRecordGroup[] {
  const filled = arrived.filter(group => group?.data?.length)
  if (Number(page) === 1) return filled
  const shown = new Set(groups.flatMap(({ data }) => data.map(({ id }) => id && String(id))))
  const older = filled.map(group => ({ ...group, data: group.data.filter(({ id }) => !id || !shown.has(String(id))).toReversed() }))
  return [...older.filter(({ data }) => data.length), ...groups]
}

const statusTexts: Record<number, string> = { 0: '离线', 1: '繁忙', 2: '离开', 99: '断链' }
const online = 3

export const statusNotice = (status: ServerNumber): string =>
  Number(status) === online ? '' : `客服${statusTexts[Number(status)] ?? '未知'}~`
