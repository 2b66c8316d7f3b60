/*
 * Joins the answers, pictures, seeds and a control for nearby shops into one `Domain`. Requests go
 * to the four groups of answers; the control works on the same world state, so what it does shows
 * in their replies.
 */
import { ok, refuse } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { browsingAnswers, browsingClaims } from './answers/browsing.ts'
import { buyingAnswers } from './answers/buying.ts'
import { orderAnswers } from './answers/orders.ts'
import { scanPayAnswers } from './answers/scan-pay.ts'
import { addPastOrders } from './past-orders.ts'
import { drawStorefront } from './pictures.ts'
import { payCodeOf, shopOwnedBy } from './shops.ts'
import { findVoucher, useVoucher } from './vouchers.ts'

export const nearby: Domain = {
  answers: [browsingAnswers, buyingAnswers, orderAnswers, scanPayAnswers],
  claims: browsingClaims,
  additions: {
    'user.userData': ({ world, user }) => {
      const shop = shopOwnedBy(world, user.id)
      return shop ? { shop_hash: payCodeOf(shop), shop_logo: shop.logo } : {}
    },
  },
  controls: {
    /** The voucher with this `id` is shown at its shop's counter. */
    'nearby/use': ({ fields, world }) => {
      const found = findVoucher(world, ({ id }) => id === fields.number('id'))
      // An id without a voucher is refused here; one that is unpaid, already used or in refund
      // makes `useVoucher` throw instead.
      return found ? ok(useVoucher(world, found.order, found.voucher)) : refuse('no such voucher')
    },
  },
  pictures: { storefront: drawStorefront },
  seed: addPastOrders,
}
