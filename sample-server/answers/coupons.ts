/*
 * Offers coupons and records who has taken which. Taking one adds an entry to the world's
 * userCoupons, and that entry hides the coupon from the user's list and stops the pop-up offer.
 */
import { ok, refuse, signedIn, type Answers } from '../answer.ts'
import { coupons, type Coupon } from '../data/coupons.ts'
import type { World } from '../world.ts'

const day = 24 * 60 * 60

/**
 * The period of use is counted from the moment of the request, in seconds: a coupon of 7 days ends
 * 604800 after now.
 */
const record = ({ id, name, amount, enough, days }: Coupon, world: World) => ({
  id,
  name,
  amount,
  enough,
  usetime: { start: world.now(), end: world.now() + days * day },
  goods_ids: '0',
})

export const couponAnswers: Answers = {
  // What can still be taken: a visitor is shown everything.
  'coupons.list': ({ world, user }) => {
    // For a visitor user?.id is undefined and matches no entry, so nothing is left out.
    const taken = world.userCoupons.filter(({ userId }) => userId === user?.id).map(({ couponId }) => couponId)
    return ok(coupons.filter(({ id }) => !taken.includes(id)).map(coupon => record(coupon, world)))
  },

  'coupons.get': signedIn(({ fields, world, user }) => {
    const couponId = fields.number('id')
    if (!coupons.some(({ id }) => id === couponId)) return refuse('优惠券不存在')
    // The status isn't looked at, so a coupon can be taken once per user even after it was used.
    if (world.userCoupons.some(one => one.userId === user.id && one.couponId === couponId)) return refuse('您已领取过该优惠券')
    const id = world.newId()
    world.userCoupons.push({ id, userId: user.id, couponId, status: 'no_use' })
    return ok({ id }, '领取成功')
  }),

  // People who have never taken a coupon are offered some on the home tab.
  'common.getStatus': ({ world, user }) =>
    ok({ coupons_show: Boolean(user) && !world.userCoupons.some(({ userId }) => userId === user!.id), red_packet_show: false }),
}
