/*
 * Plays the support agent: it turns what a user sends into a fixed or looked-up answer in HTML.
 * Orders are answered with their state and links to ask for a refund, goods with whether they are
 * on sale, and texts by matching words. Nothing is stored here; the caller keeps the talk.
 */
import { requestProblem } from '../after-sales/requests.ts'
import { orderRecord } from '../orders/order-records.ts'
import type { User } from '../people/users.ts'
import { findOrder, type Order } from '../orders/orders.ts'
import { shopOf } from '../shop/state.ts'
import type { World } from '../world.ts'

export const agent = { id: 1, name: '小满', avatar: '/imgs/avatar/xiaoman.png' }

export const greeting = '您好，我是客服小满，请问有什么可以帮您？'
export const notice = '人工客服每天 9:00–21:00 在线，发送订单卡片可以更快查到进度'

/**
 * The first match wins, so the order counts: a text with both 退款 and 券 gets the answer about
 * refunds.
 */
export const questions = [
  { id: 1, title: '下单后多久发货？', words: /发货|快递|物流/, answer: '付款后 48 小时内发货，发货后可以在订单详情里查看物流。' },
  { id: 2, title: '怎么申请退款？', words: /退款|退货|售后/, answer: '点“+”把订单发给我，我会回复“申请售后”的链接。审核通过后，款项会退回钱包。' },
  { id: 3, title: '优惠券怎么用？', words: /优惠|券/, answer: '在领券中心领取后，确认订单时选择即可，每单限用一张。' },
  { id: 4, title: '忘记交易密码怎么办？', words: /密码/, answer: '在“个人信息”里用短信验证码重新设置即可。客服不会向您索要密码。' },
]

/** What the user has sent, as far as the agent cares. */
export type Request = { kind: 'text'; text: string } | { kind: 'picture' } | { kind: 'order' | 'goods'; id: number }

/**
 * The state of the first line stands for the whole order. `||` falls back to the order's own text
 * both when there are no lines and when the line's state is empty.
 */
export function serviceOrder(order: Order, now: number) {
  const { id, order_sn, createtime, item, status_desc } = orderRecord(order, now)
  return { id, order_sn, createtime, item, status_name: item[0]?.status_name || status_desc }
}

/**
 * The ampersand must go first. The other way round, `<` would become `&lt;` and then `&amp;lt;`.
 */
const asText = (text: string): string => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;')

/** The form for a refund, for each goods that one can be asked for. */
const afterSaleLinks = (world: World, order: Order): string =>
  order.lines
    .filter(line => !requestProblem(world, order, line))
    .map(line => {
      // `&amp;` because the address stands in an HTML attribute, where it is read as a plain `&`.
      const form = `/pages/order/after-sale/refund?orderId=${order.id}&amp;orderItemId=${line.id}`
      return `<p><a href="${form}">申请售后：${asText(line.title)}</a></p>`
    })
    .join('')

/** The agent's answer, as HTML. */
export function answerTo(world: World, user: User, request: Request): string {
  switch (request.kind) {
    case 'order': {
      const order = findOrder(world, user, request.id)
      if (!order) return '抱歉，没有查到这笔订单。'
      const state = serviceOrder(order, world.now()).status_name
      // Empty when no line can be asked a refund for; the reply then ends with a question instead
      // of links.
      const links = afterSaleLinks(world, order)
      return `帮您查到了：订单 ${order.order_sn} 当前状态是“${state}”。${links ? `如需退款或退货，请点：${links}` : '还有什么可以帮您？'}`
    }
    case 'goods': {
      // An id that could not be read arrives as NaN, matches nothing, and gets the same answer as
      // goods no longer listed.
      const goods = shopOf(world).goods.find(({ id }) => id === request.id)
      return goods ? `“${asText(goods.title)}”正在销售，可以直接下单。` : '抱歉，这件商品已经下架了。'
    }
    case 'picture':
      return '图片收到了，我帮您看一下。'
    case 'text':
      return questions.find(({ words }) => words.test(request.text))?.answer ?? '收到，已经为您记录。如果和订单有关，可以把订单卡片发给我。'
  }
}

/** Earlier visits: what was asked, and what the agent said. */
export const pastTalk: [asked: string, answered: string][] = [
  ['你好，想问一下配送范围', '全国大部分地区都可以送到，下单时会提示是否支持。'],
  ['可以开发票吗？', '可以的，确认收货后把抬头发给我就行。'],
  ['自提点几点关门？', '多数自提点营业到 21:00，订单详情里有具体时间。'],
  ['收货地址填错了', '还没发货的话，把新地址发给我，我帮您备注。'],
  ['好的，已经重新下单了', '好的，旧订单未付款会自动关闭。'],
  ['积分在哪里看？', '在“我的”页面进入积分商城就能看到。'],
  ['拼团没成功会退款吗？', '会的，到期未成团会自动原路退回。'],
  ['苹果有一个碰坏了', '很抱歉！把订单发给我，我给您申请售后的链接。'],
  ['退款收到了，谢谢', '不客气，给您添麻烦了。'],
  ['周末也发货吗？', '周末正常发货。'],
  ['秒杀每天几点开始？', '每场的时间不同，可以在秒杀页面看到倒计时。'],
  ['明白了，谢谢', '不客气，祝您生活愉快！'],
]
