/*
 * Plugs the shop into the server as one domain: its answers, its picture painters by kind, the
 * past views as its seed, and an addition to `user.userData` that counts the user's unused
 * coupons, leaving out used and expired ones.
 */
import type { Domain } from '../domain.ts'
import { cartAnswers } from './answers/cart.ts'
import { categoryAnswers } from './answers/category.ts'
import { addPastViews, collectionAnswers } from './answers/collections.ts'
import { couponAnswers } from './answers/coupons.ts'
import { goodsAnswers } from './answers/goods.ts'
import { drawCategory, drawCategoryHead, drawGoods } from './pictures.ts'
import { shopOf } from './state.ts'

export const shop: Domain = {
  answers: [cartAnswers, categoryAnswers, collectionAnswers, couponAnswers, goodsAnswers],
  additions: {
    'user.userData': ({ world, user }) => ({
      coupons_num: shopOf(world).userCoupons.filter(({ userId, status }) => userId === user.id && status === 'no_use').length,
    }),
  },
  pictures: { goods: drawGoods, category: drawCategory, shelf: drawCategoryHead },
  seed: addPastViews,
}
