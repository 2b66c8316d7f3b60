import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import { unreadNews } from '../../site/news.ts'
import { couponsToTake } from '../coupons.ts'
import { coupons } from '../data/coupons.ts'
import { shopOf } from '../state.ts'

export const couponAnswers: Answers = {
  'coupons.list': ({ world, user }) => ok(couponsToTake(world, user)),

  'coupons.get': signedIn(({ fields, world, user }) => {
    const couponId = fields.number('id')
    if (!coupons.some(({ id }) => id === couponId)) return refuse('优惠券不存在')
    if (shopOf(world).userCoupons.some(one => one.userId === user.id && one.couponId === couponId)) return refuse('您已领取过该优惠券')
    const id = world.newId()
    shopOf(world).userCoupons.push({ id, userId: user.id, couponId, status: 'no_use' })
    return ok({ id }, '领取成功')
  }),

  // People who have never taken a coupon are offered some on the home tab, but not in the same breath as the welcome.
  'common.getStatus': ({ world, user }) => {
    const isSettled = user !== null && unreadNews(world, user).length === 0
    return ok({ coupons_show: isSettled && !shopOf(world).userCoupons.some(({ userId }) => userId === user.id), red_packet_show: false })
  },
}
