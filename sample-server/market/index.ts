/*
 * Joins the coin pool, the orders between users and the points packages into one market domain,
 * together with a picture, a seed and a control. A paid shop order leads here too: the listener on
 * orderPaid turns its package lines into points packages. The listener and the control both go
 * through grantPackage, which records the package but charges nothing.
 */
import Big from 'big.js'
import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { orderBookOf, orderPaid, type Order } from '../orders/orders.ts'
import { forUser } from '../people/for-user.ts'
import { gradient, svg } from '../pictures/paper.ts'
import { readCoin, walletCoins } from '../wallet/coins.ts'
import { otcAnswers } from './otc.ts'
import { packageAnswers } from './package-answers.ts'
import { grantPackage } from './packages.ts'
import { poolAnswers } from './pool.ts'
import { seed } from './seed.ts'

const goodsWithPackage = 34
const linesWithPackage = ({ lines }: Order) => lines.filter(({ goodsId }) => goodsId === goodsWithPackage)

orderPaid.on((world, order) => {
  for (const { price, count } of linesWithPackage(order)) {
    // One line makes one package whatever its count: 2 pieces at 30 give a single package worth
    // 60.00, not two.
    grantPackage(world, { userId: order.userId, name: '购物积分包', worth: Big(price).times(count).toFixed(2), coin: 'VT' })
  }
})

const gift = [
  gradient('gift', '#ffb340', '#f2430d'),
  '<rect width="100" height="100" fill="url(#gift)"/>',
  '<path d="M26 52h48v24a4 4 0 0 1-4 4H30a4 4 0 0 1-4-4zM22 38h56v11H22z" fill="#fff"/>',
  '<path d="M50 37c-8-20-26-8-14 0zm0 0c8-20 26-8 14 0z" fill="none" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>',
  '<path d="M46 38h8v42h-8z" fill="#ffd26b"/>',
].join('')

export const market: Domain = {
  answers: [poolAnswers, otcAnswers, packageAnswers],
  additions: {
    'order.detail_v2': ({ world }, { id }) => {
      const order = orderBookOf(world).orders.find(one => one.id === Number(id))
      // An unknown or unpaid order adds no field at all, just like an order without package lines.
      return order?.paidAt && linesWithPackage(order).length > 0 ? { is_mill_order: 1 } : {}
    },
  },
  pictures: { package: () => svg(100, 100, gift) },
  seed,
  controls: {
    /** Gives somebody a points package: { username, worth: '60', coin: 'VQC' }. */
    'market/package': forUser(({ fields, world, user }) => {
      // Without a coin in the request the package costs VT to activate.
      const coin = readCoin(world, fields.text('coin') || 'VT', walletCoins(world)).shortname
      return ok({ id: grantPackage(world, { userId: user.id, name: '体验积分包', worth: fields.text('worth'), coin }).id })
    }),
  },
}
