/*
 * Builds coupon records in the form that the app reads, from the fixed coupon list and the copies
 * users hold.
 */
import type { GoodsCoupon } from '../../src/records/goods.ts'
import type { User } from '../people/users.ts'
import { day } from '../time.ts'
import type { World } from '../world.ts'
import { coupons, type Coupon } from './data/coupons.ts'
import { shopOf, type UserCoupon } from './state.ts'

/**
 * Both times count from now: with `giftFrom` 2 and `days` 7 the coupon starts in two days and ends
 * in seven, not nine.
 */
export const couponRecord = ({ id, name, amount, enough, days, giftFrom = 0 }: Coupon, world: World) =>
  ({
    id,
    name,
    amount,
    enough,
    usetime: { start: world.now() + giftFrom * day, end: world.now() + days * day },
    goods_ids: '0',
    user_coupons_id: 0,
  }) satisfies GoodsCoupon & { goods_ids: string }

/** What can still be taken: a visitor is shown everything. */
export function couponsToTake(world: World, user: User | null) {
  // Without a user no copy matches, so nothing counts as taken.
  const taken = shopOf(world).userCoupons.filter(({ userId }) => userId === user?.id).map(({ couponId }) => couponId)
  return coupons.filter(({ id, giftFrom }) => !giftFrom && !taken.includes(id)).map(coupon => couponRecord(coupon, world))
}

/**
 * A copy's coupon must be in the list, or this throws.
 */
export const heldCouponRecord = ({ id, couponId, status }: UserCoupon, world: World) => ({
  ...couponRecord(coupons.find(coupon => coupon.id === couponId)!, world),
  user_coupons_id: id,
  status_code: status,
})
