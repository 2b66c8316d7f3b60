/*
 * Answers for agents, who see what goods, merchants and partner firms bring them, and for the
 * public pages about partners. The figures are not recorded sales: they are computed on each call
 * from prices and from hashes of titles and names. Rows for agents pass through one gate that
 * gives others an empty list, and totals are summed from the same rows that the lists show.
 */
import Big from 'big.js'
import type { AgentGoods, AgentMerchant } from '../../src/records/rewards.ts'
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { nearbyOf } from '../nearby/shops.ts'
import { hash } from '../pictures/paper.ts'
import { shopOf } from '../shop/state.ts'
import { takeawayOf } from '../takeaway/state.ts'
import { sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { disclaimer, partners } from './data/partners.ts'

/** The users who are agents, of a city and of the whole country, and promoters too. */
export const agentsOf = defineState(() => new Set<number>())

export const agentLevel = 2
const commission = '0.02'

/**
 * Others get no rows rather than a refusal, so the answers below can count and page without asking
 * who calls. `rowsOf` is not run for them.
 */
const forAgent = <Row>({ world, user }: SignedInCall, rowsOf: (world: World) => Row[]): Row[] =>
  agentsOf(world).has(user.id) ? rowsOf(world) : []

/**
 * Wraps bare amounts in the shape of ledger entries, which `sumOf` adds up.
 */
const sumUp = (amounts: (string | number)[]): Big => sumOf(amounts.map(amount => ({ amount: String(amount) })))

function goodsRow(image: string, title: string, price: string): Required<AgentGoods> {
  // Derived from the title, so a row keeps its number from call to call. A hash of 25 gives 33
  // sales.
  const sale = 8 + (hash(title) % 60)
  // At a price of 40.00 and 33 sales the commission is 26.40. It is rounded per row, so totals add
  // up the amounts that are shown.
  return { image, title, price, sale, profit: Big(price).times(sale).times(commission).toFixed(2) }
}

const mallGoods = (world: World) =>
  shopOf(world).goods.map(({ id, drawing, title, price }) => goodsRow(`/imgs/goods/${drawing}/${id}.png`, title, price))

/**
 * An agent of a region sees the first 14 goods of the mall, and the earnings of that region count
 * the same ones.
 */
const regionalGoods = (world: World) => mallGoods(world).slice(0, 14)

/**
 * Joins shops to visit, type 1, with restaurants that deliver, type 2, each with its goods.
 */
function merchants(world: World): (AgentMerchant & { goods_list: Required<AgentGoods>[] })[] {
  const { shops, setMeals } = nearbyOf(world)
  const { restaurants, dishes } = takeawayOf(world)
  const inStore = shops.slice(0, 6).map(({ id, name, logo }) => {
    // Set meals are matched with shops and dishes with restaurants, so a shop and a restaurant may
    // share an id without mixing their goods.
    const goods_list = setMeals.filter(({ shopId }) => shopId === id).map(meal => goodsRow(meal.image, meal.title, meal.price))
    return { shop_image: logo, shop_name: name, shop_type: 1, goods_list }
  })
  const delivering = restaurants.slice(0, 5).map(({ id, name, logo }) => {
    const goods_list = dishes.filter(({ shopId }) => shopId === id).map(dish => goodsRow(dish.image, dish.title, dish.price))
    return { shop_image: logo, shop_name: name, shop_type: 2, goods_list }
  })
  // One restaurant leads, then come the shops, then the other restaurants, so both types appear
  // early in the list. With enough of each that makes 1 + 6 + 4.
  return [...delivering.slice(0, 1), ...inStore, ...delivering.slice(1)]
}

/**
 * The goods of the merchants listed above, as one flat list for counts and totals.
 */
const merchantGoods = (world: World) => merchants(world).flatMap(({ goods_list }) => goods_list)

/** Today has brought a hundredth of it all. */
function earnings(goods: Required<AgentGoods>[]) {
  const profit = sumUp(goods.map(row => row.profit))
  // With 250 sales in total, today shows 3, as it is rounded up; a profit of 80.00 shows 0.80 for
  // today.
  const total_sale = sumUp(goods.map(row => row.sale)).toNumber()
  return { today_profit: profit.div(100).toFixed(2), today_sale: Math.ceil(total_sale / 100), total_profit: profit.toFixed(2), total_sale }
}

function promotedShops(world: World) {
  const local = merchants(world).map(shop => ({ logo: shop.shop_image, name: shop.shop_name, type: shop.shop_type }))
  // Type 3 marks partner firms, next to types 1 and 2 of the merchants.
  const firms = partners.slice(0, 4).map(({ image, name }) => ({ logo: image, name, type: 3 }))
  return [...local, ...firms].map(shop => {
    // From 12 orders follow 4.20 for today. A hash divisible by 30 gives a shop without orders.
    const order_count = hash(shop.name) % 30
    return { ...shop, order_count, today_profit: Big(order_count).times('0.35').toFixed(2) }
  })
}

export const agencyAnswers: Answers = {
  'addons.goods_agent_info': signedIn(call => {
    // For others this is `false`, and spreading it adds nothing, so the two agent fields are
    // absent from their reply.
    const region = agentsOf(call.world).has(call.user.id) && { agent_level: agentLevel, agent_address: '广东省深圳市' }
    return ok({ ...region, ...earnings(forAgent(call, regionalGoods)) })
  }),
  'addons.agent_goods_list': signedIn(call => {
    // Kept whole, so that the count covers all goods while the list holds one page.
    const goods = forAgent(call, regionalGoods)
    return ok({ goods_count: goods.length, list: pageOf(goods, call.fields) })
  }),
  'addons.national_agent_info': signedIn(call => ok(earnings([...forAgent(call, mallGoods), ...forAgent(call, merchantGoods)]))),
  'addons.national_agent_goods_list': signedIn(call => {
    const isLocal = call.fields.number('type') === 2
    // The rows are of one kind or the other; the cast lets `pageOf` take either.
    const rows = forAgent<AgentGoods | AgentMerchant>(call, isLocal ? merchants : mallGoods) as (AgentGoods & AgentMerchant)[]
    // Counts goods even when the list shows merchants, whose goods are then counted together.
    return ok({ goods_count: forAgent(call, isLocal ? merchantGoods : mallGoods).length, list: pageOf(rows, call.fields) })
  }),

  'newadd.promotion_store': signedIn(call => {
    const shops = forAgent(call, promotedShops)
    // Totals cover shops and firms alike, whichever of them the list shows. The overall profit is
    // 46 times today's: 10.50 becomes 483.00.
    const today = sumUp(shops.map(shop => shop.today_profit))
    // The request's numbers differ from those of the rows: 2 asks for firms, which are type 3, and
    // any other value for the merchants.
    const wantsFirms = call.fields.number('type') === 2
    return ok({
      today_profit: today.toFixed(2),
      order_count: sumUp(shops.map(shop => shop.order_count)).toNumber(),
      total_profit: today.times(46).toFixed(2),
      total_shop_count: shops.length,
      shop_list: pageOf(shops.filter(({ type }) => (type === 3) === wantsFirms), call.fields),
    })
  }),

  'addons.partner_banner': () => ok({ list: ['together', 'welcome'].map(name => ({ image: `/imgs/alliance/${name}.png` })) }),
  'addons.partner_hot': () => ok({ list: partners.slice(0, 6), agreement: disclaimer }),
  'addons.partners': ({ fields }) => ok(pageOf(partners, fields)),
  'addons.partner_detail'({ fields }) {
    const firm = partners.find(({ id }) => id === fields.number('id'))
    if (!firm) return refuse('企业不存在')
    const { id, name, describe, image } = firm
    const words = `<h2>${name}</h2><p>${describe}。</p><p>${name}是万企联盟的成员企业，为 Tovami 会员提供专属优惠与售后保障。</p>`
    return ok({ partner: { content: `<p><img src="${image}" alt="${name}"></p>${words}`, out_link: `https://example.com/partners/${id}` } })
  },
}
