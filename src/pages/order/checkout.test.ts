/*
 * Checks the rules behind the checkout without a page: how goods and cart lines get their way of
 * delivery, when coupons are offered, what sending costs and which visiting hours are open. The
 * cases on delivery pass a rule made by cartDelivery or directDelivery through small groups of
 * priced goods. Store ids 51 and 52 stand for the pickup points of the groups all and selfetch, so
 * that a result shows which group it was taken from.
 */
import { expect, test } from 'vitest'
import type { CheckoutLine, DeliveryGroups, OrderPricing, PricedGoods } from '@/records/checkout'
import { assignDelivery, cartDelivery, deliveryFee, hasCoupons, leadingGoods, splitGoods } from './checkout'
import { directDelivery, missingPart, visitDays, type DeliveryForm } from './delivery-choice'

/**
 * Extra fields go into detail, where offeredModes looks for the ways that a server names.
 */
const goods = (goods_id: number, more: object = {}): PricedGoods => ({
  goods_id,
  goods_num: 1,
  detail: { id: goods_id, title: `商品${goods_id}`, image: '', price: '1.00', ...more },
})
const line = (goods_id: number, sku_price_id: number, more: Partial<CheckoutLine> = {}): CheckoutLine => ({
  goods_id,
  sku_price_id,
  goods_num: 1,
  goods_price: '1.00',
  ...more,
})

/**
 * The order of the keys matters: splitGoods keeps it, and leadingGoods takes the last group that
 * has entries.
 */
const groups: DeliveryGroups = {
  all: [{ store_id: 4, pay_price: '30.00', goods: [goods(1)] }],
  selfetch: [{ store_id: 4, pay_price: '48.00', goods: [goods(2)] }],
  express: [{ store_id: 3, pay_price: '99.00', goods: [goods(3)] }],
}
/**
 * Two lines share goods 1 under different sku prices, so both must change together. The last one
 * brings an old pickup at store 7, which the express group has to clear.
 */
const lines = [line(1, 11), line(1, 12), line(2, 21), line(3, 31, { dispatch_type: 'selfetch', store_id: 7 })]

test.each([
  ['sent', false, ['express', 'express', 'selfetch', undefined], [undefined, undefined, 52, undefined]],
  ['fetched', true, ['selfetch', 'selfetch', 'selfetch', undefined], [51, 51, 52, undefined]],
])('all lines of a goods go the way of its group when it is %s', (_way, isPickup, modes, stores) => {
  const result = assignDelivery(groups, lines, cartDelivery(isPickup ? 'selfetch' : 'express', { all: 51, selfetch: 52 }))
  expect(result.lines.map(({ dispatch_type }) => dispatch_type)).toEqual(modes)
  expect(result.lines.map(({ store_id }) => store_id)).toEqual(stores)
  // Lines take the pay_price of their goods' entry, so both lines of goods 1 change from 1.00 to
  // 30.00.
  expect(result.lines.map(({ goods_price }) => goods_price)).toEqual(['30.00', '30.00', '48.00', '99.00'])
  expect(splitGoods(result.groups, '轻放').map(({ store_id, remark, goods_list }) => [store_id, remark, goods_list[0]!.dispatch_type])).toEqual([
    [4, '轻放', modes[0]],
    [4, '轻放', 'selfetch'],
    [3, '轻放', undefined],
  ])
})

test('the first goods of the last group speaks for the order', () => {
  expect(leadingGoods(groups)?.id).toBe(3)
  // With express empty the search falls back to selfetch, whose first goods is 2.
  expect(leadingGoods({ ...groups, express: [] })?.id).toBe(2)
})

// activity_type comes as a list or as a text, and includes works on both. Without a promotion the
// answer is yes before the order type is looked at, which is why plain points goods get coupons.
test.each<[what: string, shown: boolean, pricing: Partial<OrderPricing>, orderType?: string]>([
  ['an ordinary order', true, { activity_type: [] }],
  ['another promotion', true, { activity_type: 'full_reduce' }],
  ['a neighbourhood order', false, { activity_type: ['groupon_shequ'] }],
  ['a flash sale named in a text', false, { activity_type: 'full_reduce,seckill' }],
  ['points goods without a promotion', true, {}, 'score'],
  ['points goods with one', false, { activity_type: ['full_reduce'] }, 'score'],
])('coupons are offered as the order allows: %s', (_what, shown, pricing, orderType) => {
  expect(hasCoupons([{ user_coupons_id: 1 }], pricing as OrderPricing, orderType)).toBe(shown)
  expect(hasCoupons([], pricing as OrderPricing, orderType)).toBe(false)
})

test('sending costs what is left of its fee', () => {
  const fee = (dispatch_amount?: string, dispatch_discount_money?: string) =>
    deliveryFee({ dispatch_amount, dispatch_discount_money } as OrderPricing)
  // A difference above zero is passed on as the decimal helper writes it, hence 8 and 0.2;
  // whatever isn't above zero becomes the fixed 0.00.
  expect([fee('10.00', '2.00'), fee('5.00', '5.00'), fee('0.30', '0.10'), fee(), fee('免运费')]).toEqual(['8', '0.00', '0.2', '0.00', '0.00'])
})

test('a goods bought at once goes the way chosen for it, else the first that is open to it', () => {
  const rule = directDelivery({ 1: { dispatch_type: 'selfetch', dispatch_phone: '138' } }, { all: 51, selfetch: 52 })
  expect(rule('all', goods(1))).toEqual({ dispatch_type: 'selfetch', dispatch_phone: '138', store_id: 51 })
  // The express group doesn't offer pickup, so the choice made for goods 1 is closed here and the
  // first open way replaces it.
  expect(rule('express', goods(1))).toMatchObject({ dispatch_type: 'express', store_id: undefined })
  expect(rule('all', goods(2))).toMatchObject({ dispatch_type: 'express', store_id: undefined })
  expect(rule('selfetch', goods(3))).toMatchObject({ dispatch_type: 'selfetch', store_id: 52 })
  // A way named by the goods itself wins over what its group would offer.
  expect(rule('express', goods(4, { dispatch_type: 'autosend' }))).toMatchObject({ dispatch_type: 'autosend' })
})

/**
 * Nothing is missing from this form, so each row below changes only what its notice is about.
 */
const complete: DeliveryForm = { mode: 'selfetch', hasAddress: true, hasStore: true, phone: '13800138000', isProtocol: true }

test.each<[Partial<DeliveryForm>, notice: string]>([
  [{}, ''],
  [{ isProtocol: false }, '请先同意《到店自提服务协议》'],
  [{ hasStore: false }, '暂无自提点'],
  [{ phone: '138' }, '请检查您的预留电话'],
  [{ mode: 'store', isProtocol: false }, ''],
  [{ mode: 'store', phone: '' }, '请输入预留电话'],
  [{ mode: 'express', hasAddress: false, phone: '' }, '请选择收货地址'],
  [{ mode: 'autosend', hasAddress: false, hasStore: false, phone: '' }, ''],
])('a way of delivery holds when all it needs is there: %o', (form, notice) => {
  expect(missingPart({ ...complete, ...form })).toBe(notice)
})

test('nobody is asked to come in the past or before a closed door', () => {
  // Months count from 0, so 5 is June. At 15:30 the next full hour is 16, and closing at 18 leaves
  // two hours.
  const [today] = visitDays(new Date(2025, 5, 1, 15, 30), '10:00-18:00')
  expect([today!.title, ...today!.times]).toEqual(['今天 6月1日', '16:00-17:00', '17:00-18:00'])
  // Without opening hours 9 to 21 holds. At 21:05 the first hour would be 22, so 30 June has none
  // and drops out; 2 July is two days ahead and is named by its weekday.
  const [first, second] = visitDays(new Date(2025, 5, 30, 21, 5))
  expect([first!.value, first!.times[0], second!.title]).toEqual(['2025-07-01', '09:00-10:00', '周三 7月2日'])
})
