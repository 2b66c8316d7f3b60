/*
 * Holds `footButtons` to a table of goods, options and the labels expected for them, from ordinary
 * goods to members' goods in a promotion.
 */
import { expect, test } from 'vitest'
import type { ActivityType, GoodsInfo } from '@/records/goods'
import { footButtons } from './foot-buttons'

/**
 * Builds just the fields that the buttons depend on, hence the cast. An empty type also leaves
 * `activity` empty, as for goods without a promotion.
 */
const goodsOf = (type: ActivityType, more: object = {}, rules: object = {}) =>
  ({ id: 1, price: '9', groupon_price: '7', activity_type: type, activity: type && { type, rules }, ...more }) as unknown as GoodsInfo

// The labels are compared in order, so a row also fixes which button stands first. A promotion
// without a status gets no button, since nothing says whether it is running.
test.for<[name: string, goods: GoodsInfo, options: Parameters<typeof footButtons>[1], shown: string[]]>([
  ['ordinary goods', goodsOf(''), {}, ['加入购物车', '立即购买']],
  ['goods of the zone without a cart', goodsOf(''), { subregion_id: '5' }, ['立即购买']],
  ['goods for members', goodsOf('', { is_vip_goods: 1 }), {}, ['立即购买']],
  ['points goods', goodsOf(''), { isScore: true }, ['立即兑换']],
  ['points goods on offer', goodsOf('seckill'), { isScore: true, status: 'ing' }, ['立即兑换']],
  ['a flash sale to come', goodsOf('seckill'), { status: 'waiting' }, ['暂未开始']],
  ['a running flash sale', goodsOf('seckill'), { status: 'ing' }, ['立即秒杀']],
  ['a flash sale that is over', goodsOf('seckill'), { status: 'end' }, ['已结束']],
  ['a promotion of unknown state', goodsOf('seckill'), {}, []],
  ['a group-buy that is also sold alone', goodsOf('groupon', {}, { is_alone: '1' }), { status: 'ing' }, ['￥9单独购买', '￥7我要开团']],
  ['a group-buy for teams only', goodsOf('groupon', {}, { is_alone: '0' }), { status: 'ing' }, ['￥7我要开团']],
  ['a group-buy whose flag is a number', goodsOf('groupon', {}, { is_alone: 1 }), { status: 'ing' }, ['￥9单独购买', '￥7我要开团']],
  ['a neighbourhood group-buy', goodsOf('groupon_shequ'), { status: 'ing' }, ['参与团购']],
  ['members goods in a flash sale', goodsOf('seckill', { is_vip_goods: 1 }), { status: 'ing' }, ['立即购买']],
  ['members goods in a neighbourhood group-buy', goodsOf('groupon_shequ', { is_vip_goods: 1 }), { status: 'ing' }, ['立即购买', '参与团购']],
])('%s can be bought as its rules say', ([, goods, options, shown]) => {
  // Puts a button's price in front of its text, so that one string checks both: 7 and 我要开团 become
  // ￥7我要开团.
  expect(footButtons(goods, options).map(({ price, text }) => (price ? `￥${price}${text}` : text))).toEqual(shown)
})
