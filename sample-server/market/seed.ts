/*
 * Fills a world with a past: buy orders of different ages, some of them sold into or cancelled,
 * and packages for one user. An order goes through buyOrder, which credits its cost before placing
 * it; sellInto or closeOrder then takes the returned order further. seedOrders works from four
 * days ago up to two hours ago, so the orders are placed in the sequence of their times.
 */
import Big from 'big.js'
import { cast } from '../people/data/cast.ts'
import { day, hour } from '../time.ts'
import { coinNamed, cutFine } from '../wallet/coins.ts'
import type { CoinName } from '../wallet/data/coins.ts'
import { credit } from '../wallet/ledger.ts'
import type { World } from '../world.ts'
import { closeOrder, placeBuyOrder, sellInto } from './order-book.ts'
import { activate, grantPackage } from './packages.ts'
import { chance } from './prices.ts'

const zhangsan = 7

/** Whatever a seed spends, it has brought first. */
const topUp = (world: World, userId: number, amount: string) =>
  credit(world, { userId, coin: 'VT', amount, note: '钱包充值', kind: 'recharge' })

function buyOrder(world: World, userId: number, name: CoinName, share: number, quantity: string) {
  const coin = coinNamed(world, name)
  // The price is rounded before the cost is worked out, so the two fit together: a coin at 2.00
  // with share 0.97 and quantity 20 gives 1.94 and 38.8.
  const price = Big(coin.price).times(share).toFixed(2)
  const amount = cutFine(Big(price).times(quantity))
  topUp(world, userId, amount)
  return placeBuyOrder(world, { userId, coin, price, quantity, amount })
}

function seedOrders(world: World): void {
  world.ago(4 * day, () => sellInto(world, buyOrder(world, zhangsan, 'VQC', 0.97, '20'), cast[20]!.id, '20'))
  world.ago(3 * day, () => closeOrder(world, buyOrder(world, zhangsan, 'GOLD', 0.92, '100'), 'cancelled'))
  world.ago(day, () => sellInto(world, buyOrder(world, zhangsan, 'VQC', 0.95, '40'), cast[21]!.id, '10'))
  cast.slice(0, 16).forEach(({ id }, place) =>
    world.ago((17 - place) * hour, () => {
      // Places 3, 7, 11 and 15 bid for GOLD. Of the others, 0, 6, 9 and 12 are sold 10, less than
      // the smallest quantity of 40.
      const isGold = place % 4 === 3
      const order = buyOrder(world, id, isGold ? 'GOLD' : 'VQC', 0.92 + 0.12 * chance(place, 3), String(40 + 20 * (place % 7)))
      if (!isGold && place % 3 === 0) sellInto(world, order, cast[22]!.id, '10')
    }),
  )
}

function seedPackages(world: World): void {
  for (const [name, worth, age] of [['体验积分包', '50.00', 45 * day], ['成长积分包', '300.00', 12 * day + hour]] as const) {
    world.ago(age, () => {
      topUp(world, zhangsan, worth)
      activate(world, grantPackage(world, { userId: zhangsan, name, worth, coin: 'VT' }))
    })
  }
  // Granted but not activated, unlike the two above.
  grantPackage(world, { userId: zhangsan, name: '生态积分包', worth: '60.00', coin: 'VQC' })
}

export function seed(world: World): void {
  seedOrders(world)
  seedPackages(world)
}
