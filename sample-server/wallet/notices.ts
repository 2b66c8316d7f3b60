import { defineState, type World } from '../world.ts'

export interface Notice {
  userId: number
  /** A payment received, a new order of the shop, or money collected by the company. */
  kind: 'payment' | 'order' | 'collection'
  id: number
  amount: string
  coin: string
}

const noticesOf = defineState((): Notice[] => [])

/** Tells a shop or company owner something aloud, as soon as their app asks. */
export function announce(world: World, notice: Pick<Notice, 'userId' | 'kind'> & Partial<Notice>): void {
  noticesOf(world).push({ id: world.newId(), amount: '', coin: '', ...notice })
}

/** The oldest notice of a kind. Each is told once. */
export function nextNotice(world: World, userId: number, kind: Notice['kind']): Notice | undefined {
  const place = noticesOf(world).findIndex(notice => notice.userId === userId && notice.kind === kind)
  return place < 0 ? undefined : noticesOf(world).splice(place, 1)[0]
}
