import type { SettleInRecord } from '@/records/settle-in'
import { staticFile } from '@/runtime/network/folder'

export const settleInKinds = { inStore: 1, takeaway: 2 } as const

export const ownShopsPage = '/pages/user/food/mer-type'

export const applicationForm = '/pages/user/category/add_shop'

export const categoryChoice = (type: unknown) => ({ path: '/pages/user/category/index', query: { type } })

/** Where somebody goes on who wants to open this kind of shop. A refusal writes "no record" also as an empty list. */
export function nextStation(record: SettleInRecord | null | undefined, type: number) {
  if (!record || !Object.keys(record).length) return categoryChoice(type)
  return Number(record.status) === 1 ? { path: ownShopsPage } : { path: '/pages/user/food/review', query: { type } }
}

/** An empty text switches it off too; only a missing one doesn't. */
export const isKindClosed = (type: unknown, takeawayStatus: unknown): boolean =>
  Number(type) === settleInKinds.takeaway && Number(takeawayStatus ?? 1) === 0

/** The photos that an application needs, in the order in which they are asked for. */
export const papers = {
  images: { note: '需要提供完整的牌匾门脸、营业 中的环境照片', example: staticFile('images/merch/example-front.svg') },
  cardid: { note: '需要提供营业执照法人的身份证 正反面照片', example: staticFile('images/merch/example-card.svg') },
  license: { note: '需要提供营业执照或其他监管部 门认可具法律效力的证件', example: staticFile('images/merch/example-licence.svg') },
}
