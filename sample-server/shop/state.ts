import { defineState, type World } from '../world.ts'
import { companies } from './data/companies.ts'
import { seedGoods, type Goods } from './data/goods.ts'

export interface CartEntry {
  id: number
  userId: number
  goodsId: number
  specId: number
  count: number
}

export interface UserCoupon {
  id: number
  userId: number
  couponId: number
  status: 'no_use' | 'used' | 'expired' | 'no_can_use'
}

export const shopOf = defineState(() => {
  const goods = seedGoods()
  const cart: CartEntry[] = [{ id: 51, userId: 7, goodsId: 25, specId: 9, count: 1 }]
  const userCoupons: UserCoupon[] = [
    { id: 61, userId: 7, couponId: 1, status: 'no_use' },
    { id: 62, userId: 8, couponId: 1, status: 'used' },
  ]
  return {
    /** What is on sale. */
    goods,
    /** What buyers can't see: under review, taken down or deleted. */
    withdrawn: [] as Goods[],
    companies: structuredClone(companies),
    cart,
    userCoupons,
    /** "user id-goods id", the latest last. */
    favorites: new Set(['7-52', '7-6', '7-30']),
    /** The goods that people have looked at, in the same form. */
    views: new Set(['7-40', '7-12', '7-23', '7-52', '7-30']),
    /** Those of them that were looked at as points goods. */
    viewedForPoints: new Set<string>(),
  }
})

/** The goods that an order names, also when it is no longer on sale. */
export const anyGoods = (world: World, goodsId: number): Goods =>
  [...shopOf(world).goods, ...shopOf(world).withdrawn].find(({ id }) => id === goodsId)!
