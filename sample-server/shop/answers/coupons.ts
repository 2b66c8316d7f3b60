import { ok, pageOf, refuse, signedIn, type Answers } from '../../answer.ts'
import { unreadNews } from '../../site/news.ts'
import { couponRecord, couponsToTake, heldCouponRecord } from '../coupons.ts'
import { coupons } from '../data/coupons.ts'
import { activityOf, goodsRow } from '../goods-records.ts'
import { shopOf } from '../state.ts'

export const couponAnswers: Answers = {
  'coupons.templateList': ({ world, user }) => ok(couponsToTake(world, user)),

  // Type 0 is what can be taken. A coupon whose time is still to come counts as unused.
  'coupons.list': ({ fields, world, user }) => {
    const type = fields.text('type') || '0'
    if (type === '0') return ok(couponsToTake(world, user))
    const own = shopOf(world).userCoupons.filter(({ userId }) => userId === user?.id)
    return ok(own.filter(({ status }) => (status === 'no_can_use' ? 'no_use' : status) === type).map(copy => heldCouponRecord(copy, world)))
  },

  'coupons.detail': signedIn(({ fields, world, user }) => {
    const coupon = coupons.find(({ id }) => id === fields.number('id'))
    if (!coupon) return refuse('优惠券不存在')
    const copy = shopOf(world).userCoupons.find(({ userId, couponId }) => userId === user.id && couponId === coupon.id)
    return ok(copy ? heldCouponRecord(copy, world) : couponRecord(coupon, world))
  }),

  // Goods of a promotion and those for members take no coupons.
  'coupons.goods': ({ fields, world }) => {
    const page = pageOf(shopOf(world).goods.filter(goods => !activityOf(goods) && !goods.vip), fields)
    return ok({ ...page, data: page.data.map(goods => goodsRow(goods, world)) })
  },

  'coupons.get': signedIn(({ fields, world, user }) => {
    const couponId = fields.number('id')
    if (!coupons.some(({ id, giftFrom }) => id === couponId && !giftFrom)) return refuse('优惠券不存在')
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
