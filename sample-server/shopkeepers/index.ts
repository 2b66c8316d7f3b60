/*
 * Joins the answers of this folder into one domain, together with its claims, form pictures and
 * seed. It also adds shop data to two answers about the user: the shops they own or work in, and a
 * short profile of their own shop.
 */
import type { Domain } from '../domain.ts'
import { shopOwnedBy } from '../nearby/shops.ts'
import { moneyCoins } from '../wallet/coins.ts'
import { applicationAnswers, applicationClaims } from './answers/applications.ts'
import { counterAnswers } from './answers/counter.ts'
import { goodsAnswers } from './answers/goods.ts'
import { shopAnswers } from './answers/shop.ts'
import { supplierAnswers } from './answers/supplier.ts'
import { shopsOf, workplacesOf } from './own-shop.ts'
import { addPastBusiness } from './past-business.ts'
import { drawFormPicture } from './pictures.ts'

/** The owners' side of the shops nearby, those who want to become one, and the suppliers. */
export const shopkeepers: Domain = {
  answers: [applicationAnswers, counterAnswers, goodsAnswers, shopAnswers, supplierAnswers],
  claims: applicationClaims,
  additions: {
    'user.userData': ({ world, user }) => ({ shopnearby: [...shopsOf(world, user.id), ...workplacesOf(world, user.id)] }),
    'user.self_shop_info': ({ world, user }) => {
      // This looks at ownership alone, so a clerk gets an empty object here although user.userData
      // lists their workplace.
      const shop = shopOwnedBy(world, user.id)
      if (!shop) return {}
      const coins = moneyCoins(world).map(({ name }) => name)
      // The first character is hidden: "Teacup" becomes "*eacup". The nickname steps in when no
      // contact is set, but not for an empty one.
      const realname = `*${(shop.contact ?? user.nickname).slice(1)}`
      return { logo: shop.logo, nickname: shop.name, realname, pay_coin_str: `支持${coins.join('、')}` }
    },
  },
  pictures: { public: drawFormPicture },
  seed: addPastBusiness,
}
