/*
 * Fills a new world with earlier trade, so that lists and sums have something to show. Sales are
 * not written as finished records: each is bought, used or refunded through the ordinary voucher
 * functions, inside world.ago. Supplies are stored directly in pastSuppliesOf, which supplier.ts
 * joins with the order book.
 */
import { boughtVouchers } from '../nearby/past-orders.ts'
import { nearbyOf } from '../nearby/shops.ts'
import { askRefund, giveBack, useVoucher } from '../nearby/vouchers.ts'
import { userNamed } from '../people/users.ts'
import { shopOf } from '../shop/state.ts'
import { day, hour, startOfDay, timeDigits } from '../time.ts'
import type { World } from '../world.ts'
import { pastSuppliesOf, type Supply } from './answers/supplier.ts'

type Fate = 'unused' | 'used' | 'wanted back' | 'given back'

/** The oldest first. */
const sales: [daysAgo: number, fate: Fate, mealIds: number[]][] = [
  [38, 'used', [2102]],
  [34, 'used', [2103]],
  [32, 'given back', [2101]],
  [6, 'used', [2101, 2102]],
  [2, 'unused', [2103]],
  [0, 'used', [2102]],
  [0, 'wanted back', [2101]],
  [0, 'unused', [2102]],
]

const supplies: [daysAgo: number, stage: Supply['stage']][] = [
  [36, 'nocomment'],
  [31, 'nocomment'],
  [9, 'nocomment'],
  [3, 'noget'],
  [1, 'noget'],
  [0, 'nosend'],
  [0, 'nosend'],
]

/** Today's stay within today, however early it is. */
const ageOf = (world: World, daysAgo: number, place: number): number =>
  daysAgo * day + Math.floor(Math.min(world.now() - startOfDay(world.now()), 8 * hour) / (place + 2))

function addSales(world: World): void {
  for (const [place, [daysAgo, fate, mealIds]] of sales.entries()) {
    // ageOf divides the time since midnight, 8 hours at most, by place + 2. At noon the sale at
    // place 6 is 8 / 8 = 1 hour old, and later places are younger.
    world.ago(ageOf(world, daysAgo, place), () => {
      // Buyers are users 113 to 120, a different one for each sale.
      const order = boughtVouchers(world, 113 + place, ...mealIds)
      for (const voucher of order.vouchers) {
        if (fate === 'used') useVoucher(world, order, voucher)
        else if (fate !== 'unused') askRefund(world, order, voucher, '计划有变')
        // A refund has to be asked for before it can be given, so "given back" passes through
        // askRefund above first.
        if (fate === 'given back') giveBack(world, order, voucher)
      }
    })
  }
}

function addGoodsOffSale(world: World): void {
  const { dishes, setMeals } = nearbyOf(world)
  const [dish, meal] = [dishes.find(({ id }) => id === 2151)!, setMeals.find(({ id }) => id === 2102)!]
  dishes.push({ ...dish, id: 2160, title: '蟹黄灌汤饺', subtitle: '秋季限定', price: '46', isOnSale: false })
  // A set meal has lists inside it; structuredClone gives the copy its own, so a change within
  // them does not reach the original.
  setMeals.push({ ...structuredClone(meal), id: 2110, title: '中秋团圆餐', price: '108', isOnSale: false })
}

function addSupplies(world: World): void {
  const supplier = userNamed(world, 'lisi2024')!
  supplier.isSupplier = true
  const goods = shopOf(world).goods.filter(({ companyId }) => companyId === supplier.companyId)
  for (const [place, [daysAgo, stage]] of supplies.entries()) {
    // The remainder starts again at the first goods when there are fewer goods than supplies. The
    // company needs at least one, or this line fails.
    const { id, title, price, drawing } = goods[place % goods.length]!
    const time = world.now() - ageOf(world, daysAgo, place)
    const line = { id: world.newId(), title, price, image: `/imgs/goods/${drawing}/${id}.png`, count: 1 + (place % 3), specText: '' }
    // The line's id at the end keeps two numbers apart even if their times are the same.
    pastSuppliesOf(world).push({ sn: `${timeDigits(time)}${line.id}`, time, stage, lines: [line] })
  }
}

/** What lisi2024 has sold and supplied, today and in the weeks before. */
export function addPastBusiness(world: World): void {
  addGoodsOffSale(world)
  addSales(world)
  addSupplies(world)
}
