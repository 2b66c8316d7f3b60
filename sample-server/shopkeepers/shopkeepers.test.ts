/*
 * Tests what shopkeepers may do, by asking the sample server as different users. Each test builds
 * its own world, and some reach into it for vouchers, balances or the clock. The answers are
 * checked by code, where 0 is a refusal and 1 a success, by message, or by the data that comes
 * back.
 */
import { expect, test } from 'vitest'
import { boughtVouchers } from '../nearby/past-orders.ts'
import { testWorld } from '../testing.ts'
import { balanceOf } from '../wallet/ledger.ts'

const site = { area: '广东省-深圳市-南山区', address: '科苑路1号', longitude: 113.94, latitude: 22.54 }
const papers = { ...site, name: '五记', realname: '王五', phone: '13700137000', region_id: 11, images: ['/a.png'], license: ['/b.png'] }

test.for([
  ['user.store_info', {}],
  ['user.goods_list', { goods_type: 1 }],
  ['user.addgoods', { id: 2151, title: '改名', price: '1', images: ['/a.png'] }],
  ['user.goods_down', { goods_id: 2151 }],
  ['shops.apply_save', { id: 21, open_status: '0' }],
  ['shops.reply', { id: 2100, reply_content: '谢谢' }],
  ['store.supplyindex', {}],
] as const)('%s is refused to a stranger', async ([key, fields]) => {
  // Every row gets a new world, so a call that wrongly succeeded could not affect the next row.
  expect((await testWorld().as('zhangsan1').ask(key, fields)).code).toBe(0)
})

test('an owner reaches neither the goods nor the vouchers of another shop', async () => {
  const { world, as } = testWorld()
  // The voucher really exists, bought by user 7, so the refusal below can't come from a code that
  // nobody holds.
  const { code } = boughtVouchers(world, 7, 2201).vouchers[0]!
  expect(await as('lisi2024').ask('user.goods_down', { goods_id: 2201 })).toMatchObject({ msg: '商品不存在' })
  expect(await as('lisi2024').ask('shops.confirm', { codes: [code] })).toMatchObject({ msg: '核销码不存在，或不属于本店' })
  expect(await as('lisi2024').ask('shops.apply_save', { id: 22, open_status: '0' })).toMatchObject({ msg: '无权管理该店铺' })
})

test('of several codes all are used or none, each once, and the statement follows', async () => {
  const { world, as } = testWorld()
  const owner = as('lisi2024')
  const [first, second] = boughtVouchers(world, 7, 2101, 2102).vouchers.map(({ code }) => code)
  // One unknown code refuses the whole list. The next call works only if this one left the first
  // voucher unused.
  expect((await owner.ask('shops.confirm', { codes: [first, '1'] })).code).toBe(0)
  // The same code twice, once with a leading space, must count as one and not as already used.
  await owner.call('shops.confirm', { codes: [first, ` ${first}`] })
  expect((await owner.ask('shops.confirm', { codes: [second, first] })).msg).toBe('该券码已使用')
  // Only the first voucher was used, so 35.91 is settled. The second was refused together with it
  // above and still waits with 89.10.
  expect((await owner.call('shops.reconciliation_center')).info).toEqual({ be_settled: 1, be_settled_num: '89.10', settled: 1, settled_num: '35.91' })
})

test('a refund waits for the owner, and is paid once', async () => {
  const { world, as } = testWorld()
  const [voucher] = boughtVouchers(world, 7, 2101).vouchers
  const before = Number(balanceOf(world, 7, 'VT'))
  const agree = () => as('lisi2024').ask('shops.refund', { order_item_id: voucher!.id, refund_money: '39.90' })
  // Nobody has asked for a refund yet, so there is nothing to agree to.
  expect((await agree()).code).toBe(0)
  voucher!.refund = { reason: '计划有变', isDone: false }
  // The two calls run one after the other, as the array is built from left to right: the first
  // pays, the second is refused.
  expect([(await agree()).code, (await agree()).code]).toEqual([1, 0])
  expect(Number(balanceOf(world, 7, 'VT')) - before).toBeCloseTo(39.9)
})

test('a set meal that is read and saved stays as it was', async () => {
  const owner = testWorld().as('lisi2024')
  const before = await owner.call('shops.goodsdetails', { id: 2103 })
  // Details come as packagelist and imagesarr but are saved as package and images, so both are
  // renamed here.
  await owner.call('user.addgoods', { ...before, package: before.packagelist, images: before.imagesarr.map(({ image }) => image) })
  expect(await owner.call('shops.goodsdetails', { id: 2103 })).toEqual(before)
})

test('only the latest application is reviewed, and an approved restaurant stands among the shops', async () => {
  const { world, as } = testWorld()
  const newcomer = as('wangwu3')
  await newcomer.call('shops.apply', { ...papers, type: '2', cardid: ['/1.png', '/2.png'] })
  await newcomer.call('shops.apply', { ...papers, type: '2', cardid: ['/1.png', '/2.png'] })
  world.advance(60)
  expect(await newcomer.call('user.userData')).toMatchObject({ is_shop: 1, shopnearby: [{ type: 2 }] })
  // The application was for type 2, so asking for type 1 finds none.
  expect(await newcomer.call('shops.info', { type: 1 })).toBeNull()
})
