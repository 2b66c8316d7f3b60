/*
 * Gives company 4 a month of goods, orders and campaigns, and founds further companies for the
 * directory. seedCompanies makes the goods first, because addOrders and addCampaign then pick from
 * them by place. What lies in the past runs within world.ago, with its age in seconds. Orders and
 * campaigns go through createOrder and saveCampaign as form fields, not as finished records, so
 * they have to satisfy those functions. Ids come from world.newId, so reordering the calls changes
 * them and the sales figures derived from them.
 */
import type { CompanyActivityType } from '../../src/records/company-activity.ts'
import { fileRequest } from '../after-sales/requests.ts'
import { Fields } from '../answer.ts'
import { billOf, cancelOrder, createOrder, markPaid, type Order } from '../orders/orders.ts'
import { addressBookOf } from '../people/addresses.ts'
import { findUser } from '../people/users.ts'
import { leaves } from '../shop/data/categories.ts'
import type { Goods } from '../shop/data/goods.ts'
import { variantsOf } from '../shop/goods-records.ts'
import { day, hour, minute, timeText } from '../time.ts'
import { pastReceipt } from '../wallet/cashier.ts'
import type { World } from '../world.ts'
import { saveCampaign } from './campaigns.ts'
import { carriers, profiles } from './data/offices.ts'
import { otherCompanies, ownStock, type StockSeed } from './data/stock.ts'
import { moveGoods, submitForReview } from './listings.ts'
import { findOffice, foundCompany, shelvesFor, type Office } from './offices.ts'

/**
 * Leaves are looked up by name, so the first one wins if two share it.
 */
const leafOf = ({ category }: StockSeed) => leaves.find(({ name }) => name === category)!

/**
 * Nothing is pushed to the shop here: moveGoods does that, also on the way through
 * submitForReview.
 */
function addGoods(world: World, { company }: Office, seed: StockSeed): Goods {
  const { category, title, price, specs, state = 'onSale' } = seed
  const { id: categoryId, drawing } = leafOf(seed)
  const id = world.newId()
  // A price of 32 gives 32.00 and an original price of 45.00, as 44.8 is rounded to whole yuan.
  const prices = { price: price.toFixed(2), originalPrice: Math.round(price * 1.4).toFixed(2), step: 5 }
  // Sales are spread over 0 to 399 by id, the same on each run with the same ids: 1001 gives 37037
  // % 400 = 237. Goods that aren't on sale have none.
  const counts = { sales: state === 'onSale' ? (id * 37) % 400 : 0, stock: 240, sold: {} }
  const goods: Goods = { id, companyId: company.id, category, categoryId, drawing, title, subtitle: '', specs, params: {}, ...prices, ...counts }
  // Long enough for a visitor to find them still waiting.
  if (state === 'review') submitForReview(world, goods, day)
  else moveGoods(world, goods, state)
  return goods
}

/**
 * addCampaign looks these up by type, so a new activity type needs an entry.
 */
const rules = {
  seckill: { limit_buy: 2, order_auto_close: 15, activity_auto_close: 60 },
  groupon: { team_num: 2, valid_time: 24, limit_buy: 5, order_auto_close: 30 },
  full_reduce: { discounts: [{ full: 59, discount: 8 }, { full: 129, discount: 20 }] },
}

function addCampaign(world: World, office: Office, type: CompanyActivityType, title: string, goods: Goods, startsIn: number): void {
  // Cut to the full hour, then shifted. At 10:37 a shift of minus one day gives 10:00 yesterday.
  const start = world.now() - (world.now() % hour) + startsIn
  // At most three variants take part, at their supply price.
  const sku_price = variantsOf(goods).slice(0, 3).map(({ id, supplyPrice }) => ({ id, price: supplyPrice, stock: 30, status: 'up' }))
  const form = { title, starttime: timeText(start), endtime: timeText(start + 7 * day), rules: rules[type], goods_ids: goods.id }
  saveCampaign(world, office, type, new Fields({ ...form, goods_list: [{ sku_price }] }))
}

/** An order by one of the cast, who gets an address for it. */
function addOrder(world: World, office: Office, turn: number, goods: Goods[]): Order {
  // Buyers are 101 to 120 in rotation, so turn 20 comes back to 101, whose address is used again.
  const buyer = findUser(world, 101 + (turn % 20))!
  const book = addressBookOf(world)
  if (!book.some(({ userId }) => userId === buyer.id)) {
    const own = { userId: buyer.id, consignee: buyer.nickname, phone: `+86|${buyer.mobile}`, detail: `${turn + 1}栋${buyer.id}室` }
    // The first address in the book lends the fields that aren't set here, so there must be one
    // already.
    book.push({ ...book[0]!, id: world.newId(), ...own })
  }
  const goods_list = goods.map(one => ({ goods_id: one.id, sku_price_id: variantsOf(one)[0]!.id, goods_num: 1 + (turn % 2) }))
  const order = createOrder(new Fields({ goods_list, address_id: book.find(({ userId }) => userId === buyer.id)!.id }), world, buyer)
  // createOrder can return a string in place of an order. Throwing stops the seed there, not at
  // some later step.
  if (typeof order === 'string') throw new Error(order)
  // Counts the buyer and the next two user ids as visitors at the time of the order.
  for (const visitor of [0, 1, 2]) office.visits.push({ userId: buyer.id + visitor, time: world.now() })
  return order
}

const complaint = { kind: 'return', reason: '不想要了', content: '和家里的颜色不太搭。' } as const

function addOrders(world: World, office: Office, goods: Goods[]): void {
  // Oldest first: 26 orders 28 hours apart, from 728 hours down to 28, then five from the last
  // day.
  const ages = [...Array.from({ length: 26 }, (_, turn) => (26 - turn) * 28 * hour), 20 * hour, 6 * hour, 50 * minute, 20 * minute, 3 * minute]
  for (const [turn, age] of ages.entries()) {
    world.ago(age, () => {
      // Every fourth turn buys two goods, five places apart. With 18 goods, turn 16 takes places
      // 16 and 3.
      const order = addOrder(world, office, turn, (turn % 4 ? [turn] : [turn, turn + 5]).map(place => goods[place % goods.length]!))
      if (turn === 21) cancelOrder(world, order)
      // The cancelled order and the newest one, 3 minutes old, get no payment.
      if (order.closed || age < 5 * minute) return
      markPaid(world, order, 'wechat', pastReceipt(world, order.userId, billOf(order), 'wechat'))
      const shipment = { ...carriers[turn % 3]!, no: `7731${order.order_sn.slice(-9)}`, sentAt: world.now() + hour }
      // The parcel leaves an hour after the order, so younger orders stay paid but unsent, or they
      // would have been sent in the future.
      if (age > hour) for (const line of order.lines) line.shipment = shipment
      // Turn 23 is 84 hours old, so a complaint two days later falls 36 hours before the present.
      if (turn === 23) world.after(2 * day, () => fileRequest(world, order, order.lines[0]!, complaint))
    })
  }
}

/** A month in the life of lisi2024's company, and some neighbours for it in the directory. */
export function seedCompanies(world: World): void {
  const office = findOffice(world, 4)!
  // The filter can ask ownStock by place because map keeps the order. It leaves 18 goods, and the
  // places below count within those.
  const goods = ownStock.map(seed => addGoods(world, office, seed)).filter((_, place) => !ownStock[place]!.state)
  const campaigns = [
    { type: 'seckill', titles: ['月初清仓秒杀', '周末限时秒杀', '新年开门红'], places: [3, 4, 11] },
    { type: 'groupon', titles: ['宝妈拼团日', '好物两人团', '开春焕新团'], places: [10, 7, 13] },
    { type: 'full_reduce', titles: ['店庆满减', '暖冬满减', '年货节满减'], places: [0, 9, 2] },
  ] as const
  addOrders(world, office, goods)
  for (const { type, titles: [ended, running, coming], places } of campaigns) {
    // Ended 13 days ago, as each campaign lasts seven days.
    world.ago(20 * day, () => addCampaign(world, office, type, ended, goods[places[0]]!, 0))
    addCampaign(world, office, type, coming, goods[places[2]]!, 2 * day)
    addCampaign(world, office, type, running, goods[places[1]]!, -day)
  }

  for (const { name, profile, stock } of otherCompanies) {
    // Later fields win: the description stands in as the introduction, and an empty one leaves
    // that empty too.
    const other = foundCompany(world, name, { ...profiles[1]!, introduction: profile.describe, ...profile })
    other.company.logo = `/imgs/category/${leafOf(stock[0]!).drawing}.png`
    // foundCompany starts without shelves, while listingOf derives a shelf id from the category,
    // so the shelves have to be made to match.
    other.shelves = shelvesFor(other.company.id, stock.map(seed => leafOf(seed).id))
    for (const seed of stock) addGoods(world, other, seed)
  }
}
