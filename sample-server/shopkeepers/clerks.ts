import { defineState, type World } from '../world.ts'

/** A user who helps to run an in-store shop or a restaurant. No two shops of either kind share an id. */
export interface Clerk {
  id: number
  shopId: number
  userId: number
}

export const clerksOf = defineState((): Clerk[] => [
  { id: 1, shopId: 9, userId: 118 },
  { id: 2, shopId: 9, userId: 119 },
  { id: 3, shopId: 21, userId: 120 },
])

export const isClerk = (world: World, userId: number, shopId: number): boolean =>
  clerksOf(world).some(clerk => clerk.userId === userId && clerk.shopId === shopId)
