import { otherPhone } from '../../orders'
import type { Visits } from '../visit'

export const visits: Visits = {
  '/pages/goods/detail': [{ query: 'id=25' }, { query: 'id=22' }, { query: 'id=25', act: app => app.tap('加入购物车') }],
  '/pages/goods/comment/comment-list': { query: 'goodsId=25' },
  '/pages/goods/comment/add-comment': {
    async query(app) {
      const order = await (await otherPhone(app.world)).order()
      return `orderId=${order.id}&orderItemId=${order.itemId}`
    },
  },
}
