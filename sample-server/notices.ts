import type { World } from './world.ts'

export interface Notice {
  userId: number
  /** A payment received, a new order of the shop, or money collected by the company. */
  kind: 'payment' | 'order' | 'collection'
  id: number
  amount: string
  coin: string
}

/** Tells a shop or company owner something aloud, as soon as their app asks. */
export function announce(world: World, notice: Pick<Notice, 'userId' | 'kind'> & Partial<Notice>): void {
  world.notices.push({ id: world.newId(), amount: '', coin: '', ...notice })
}

/** The oldest notice of a kind. Each is told once. */
export function nextNotice(world: World, userId: number, kind: Notice['kind']): Notice | undefined {
  const place = world.notices.findIndex(notice => notice.userId === userId && notice.kind === kind)
  return place < 0 ? undefined : world.notices.splice(place, 1)[0]
}
