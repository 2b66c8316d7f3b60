/*
 * Visits to the home page, goods and their comments. Another file may list the same route, as
 * happens with the home page: the walk joins the visits of all files.
 */
import { otherPhone } from '../../scenes/orders'
import type { Visits } from '../visit'

export const visits: Visits = {
  '/pages/index/index': { phone: { storage: { privacySeen: false } }, act: app => app.sees('用户隐私协议概况') },
  '/pages/goods/detail': [
    { query: 'id=25' },
    { query: 'id=22', act: app => app.tap('加入购物车') },
    { query: 'id=25', act: app => app.tap('领券') },
    // A flash sale, a group-buy, and one among neighbours.
    { query: 'id=3' },
    { query: 'id=12' },
    { query: 'id=6' },
  ],
  '/pages/goods/comment/comment-list': { query: 'goodsId=25' },
  '/pages/goods/comment/add-comment': {
    // Both ids in the address come from one new order, so it must exist first.
    async query(app) {
      const order = await (await otherPhone(app.world)).order()
      return `orderId=${order.id}&orderItemId=${order.itemId}`
    },
  },
}
