/*
 * Plays through a seller's work by the server's own calls: activities, settlement, staff rights
 * and the seeded shop. Each test builds its own world, and as() chooses who is calling; ask gives
 * the whole reply with code and msg, call just its data. Waiting is done with world.advance, which
 * brings on the ends of activities, the closing of unpaid orders and the settling of bills.
 */
import { expect, test } from 'vitest'
import { buy, panSale } from '../../tests/scenes/company.ts'
import { addressBookOf } from '../people/addresses.ts'
import { cast } from '../people/data/cast.ts'
import { testWorld } from '../testing.ts'
import { day, hour, minute, timeText } from '../time.ts'
import { balanceOf } from '../wallet/ledger.ts'

const pan = { goods_id: 26, sku_price_id: 2600, goods_num: 1 }

test('a flash sale sells exactly its stock to many who buy at once, one piece each, and takes unpaid pieces back', async () => {
  const { world, as } = testWorld()
  await as('lisi2024').call('company.seckill_add', panSale(5, { rules: { limit_buy: '1', order_auto_close: '5' } }))
  const book = addressBookOf(world)
  // Gives everyone an address with the same id as the user, so that order() can use one id for
  // both.
  for (const { id } of cast) book.push({ ...book[0]!, id, userId: id })
  const order = ({ username, id }: (typeof cast)[number]) => as(username).ask('order.createOrderV4', { goods_list: [pan], address_id: id })

  // The first of the cast orders twice at once, so the second reply meets the limit of one piece.
  // Five other replies bring an order at 49.00, which uses up the stock, and the last caller finds
  // nothing left.
  const replies = await Promise.all([cast[0]!, ...cast].map(order))
  expect(replies.filter(({ code }) => code === 1).map(({ data }) => data.total_fee)).toEqual(Array(5).fill('49.00'))
  expect(replies[1]!.msg).toBe('该商品每人限购1件')
  expect(replies.at(-1)!.msg).toBe('活动商品已抢完')
  const { list } = await as('lisi2024').call('company.activity_list', { type: 'seckill' })
  expect(list.data[0]!.activity_goods_sku_price[0]!.sales).toBe(5)

  // The rules close unpaid orders after five minutes. Nobody has paid, so all five pieces are for
  // sale again.
  world.advance(5 * minute)
  expect((await as().call('goods.detail', { id: 26 })).stock).toBe(5)
})

test('activities hold for buyers from their start to their end', async () => {
  const { world, as } = testWorld()
  const times = { starttime: timeText(world.now() + hour), endtime: timeText(world.now() + 2 * hour) }
  // The higher tier is typed first, an order that showInShop turns round.
  const discounts = [{ full: '200', discount: '50' }, { full: '100', discount: '30' }]
  await as('lisi2024').call('company.seckill_add', panSale(5, times))
  await as('lisi2024').call('company.full_reduce_add', { ...times, title: '满减', goods_ids: '27', rules: { discounts } })
  const costs = async () => {
    const lamp = { goods_id: 27, sku_price_id: 2700, goods_num: 2 }
    const replies = await Promise.all([pan, lamp].map(line => as().ask('order.createOrderV4', { goods_list: [line], address_id: 1 })))
    return replies.map(({ data, msg }) => data?.total_fee ?? msg)
  }
  // Asked before the start, at the start and at the end. Beforehand the pan is refused, because
  // its activity already shows, while the lamp sells at its usual price, because a reduction is
  // not hung up early. At the end both prices are back, as the end no longer belongs to the
  // activity.
  expect(await costs()).toEqual(['活动还未开始', '228.00'])
  world.advance(hour)
  expect(await costs()).toEqual(['49.00', '188.00'])
  world.advance(hour)
  expect(await costs()).toEqual(['89.00', '228.00'])
})

// Each row changes one part of a sale that is otherwise accepted. In the second the only variant
// is "down", so no offer remains; the last two name goods that are not the seller's own or are
// already taken.
test.each([
  [{ endtime: '2019/01/01  00:00' }, '结束时间须晚于开始时间'],
  [{ goods_list: [{ sku_price: [{ id: 2600, price: '', stock: 5, status: 'down' }] }] }, '请设置“麦饭石不粘平底锅”的活动价和可卖量'],
  [{ goods_ids: '1' }, '商品不存在'],
  [{ goods_ids: '50' }, '“洗澡小黄鸭”已参加其他活动'],
])('an activity with %j is refused', async (change, msg) => {
  expect(await testWorld().as('lisi2024').ask('company.seckill_add', panSale(5, change))).toMatchObject({ code: 0, msg })
})

test('the seller gets the supply price a week after the payment, also of a goods that is gone by then', async () => {
  const { world, as } = testWorld()
  const lisi = as('lisi2024')
  const before = Number(balanceOf(world, 8, 'VT', 'store'))
  // Must come before the purchase, because the flag is read at the moment of payment.
  await lisi.call('company.apply_save_reminder')
  await buy(as(), [26, 2600])
  expect(await lisi.call('company.scan_pay_notify')).not.toBeNull()
  // The bill keeps the income worked out at the payment, so removing the goods does not change
  // what is paid out a week later.
  await lisi.call('company.goods_del', { goods_id: 26 })
  expect((await as().ask('goods.detail', { id: 26 })).code).toBe(0)
  const { info, list } = await lisi.call('company.reconciliation_center')
  expect(info).toEqual({ settled: 0, settled_num: '0.00', aetotal: '0.00' })
  expect(list.data).toMatchObject([{ check_status: 0, total_fee: '89.00', shouru_num: '71.20' }])

  world.advance(7 * day)
  expect((await lisi.call('company.reconciliation_center')).info).toEqual({ settled: 1, settled_num: '71.20', aetotal: '71.20' })
  // The purse may hold money from before, so only the difference counts. It is compared loosely
  // because subtracting decimals can leave a tiny remainder.
  expect(Number(balanceOf(world, 8, 'VT', 'store')) - before).toBeCloseTo(71.2)
})

test('nobody does more than their post allows, or anything in another company', async () => {
  const { as } = testWorld()
  const packer = as('zhoumo124')
  expect((await packer.ask('company.shop_order', { store_id: 4 })).code).toBe(1)
  expect((await packer.ask('company.goods_down', { goods_id: 26 })).msg).toBe('您没有“编辑商品”权限')
  // A store id of 0 must be refused like a foreign one, not taken as left out.
  for (const store_id of [1, 0]) expect((await as('lisi2024').ask('company.shop_order', { store_id })).msg).toBe('无权操作该店铺')
  expect((await as('lisi2024').ask('company.goods_down', { goods_id: 1 })).msg).toBe('商品不存在')
  // Removing the sub-account ends its holder's access at once: the call that worked above now
  // finds no company.
  await as('lisi2024').call('company.delAccount', { sub_id: 71 })
  expect((await packer.ask('company.shop_order', { store_id: 4 })).msg).toBe('您还没有入驻企业店铺')
})

test('a visitor of the sample server finds goods, orders and activities in every state', async () => {
  const { as, control } = testWorld()
  await control('seed')
  const lisi = as('lisi2024')
  const { status_list } = await lisi.call('company.shop_goods2')
  expect(status_list.map(({ count }) => count)).toEqual([32, 4, 4])
  // Without a zero, each of the four counted states has at least one line.
  expect(Object.values(await lisi.call('company.order_count'))).not.toContain(0)
  for (const type of ['seckill', 'groupon', 'full_reduce']) {
    const { count, list } = await lisi.call('company.activity_list', { type })
    // The ended activity appears in the count alone; the default list holds the running one and
    // then the waiting one.
    expect([count.end, ...list.data.map(({ status_code }) => status_code)]).toEqual([1, 'ing', 'waiting'])
  }
})
