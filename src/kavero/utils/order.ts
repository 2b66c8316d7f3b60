import type { ServerNumber } from '@/records/reply'

export const orderStatus: Record<string, string> = {
  '-2': '已关闭',
  '-1': '已取消',
  0: '未付款',
  1: '已付款',
  2: '已完成',
}

/** What an order was paid with. */
export const payType: Record<string, string> = {
  wallet: '余额支付',
  wechat: '微信支付',
  alipay: '支付宝支付',
  iospay: 'ApplePay',
  xfpay: '消费积分',
}

export const isPaid = (status: ServerNumber | undefined): boolean => Number(status) > 0

/** What stands before an order's amount. */
export const amountLabel = (status: ServerNumber | undefined): string => (isPaid(status) ? '实付款' : '需付款')

/** A button that the server may allow, by its code. */
export interface OrderButton<Code extends string = string> {
  code: Code
  text: string
  look?: 'primary' | 'danger'
}

export type OrderCode = 'cancel' | 'pay' | 'groupon' | 'groupon_shequ' | 'delete' | 'express'
export type ItemCode = 'get' | 'comment' | 'buy_again'

const orderButtons: OrderButton<OrderCode>[] = [
  { code: 'cancel', text: '取消订单' },
  { code: 'pay', text: '付款', look: 'primary' },
  { code: 'groupon', text: '拼团详情', look: 'primary' },
  { code: 'groupon_shequ', text: '团购详情', look: 'primary' },
  { code: 'delete', text: '删除', look: 'danger' },
  { code: 'express', text: '查看物流' },
]

const itemButtons: OrderButton<ItemCode>[] = [
  { code: 'get', text: '确认收货' },
  { code: 'comment', text: '去评价' },
  { code: 'buy_again', text: '再次购买' },
]

/** In the server's order. Codes that the app doesn't know draw nothing. */
function choose<Code extends string>(buttons: OrderButton<Code>[], codes: string[] = []): OrderButton<Code>[] {
  return codes.flatMap(code => buttons.find(button => button.code === code) ?? [])
}

/** What can be done with an order. */
export const buttonsOfOrder = (codes: string[] | undefined, payText = '付款'): OrderButton<OrderCode>[] =>
  choose(orderButtons, codes).map(button => (button.code === 'pay' ? { ...button, text: payText } : button))

/** What can be done with one goods of an order. The last button stands out. */
export const buttonsOfItem = (codes: string[] | undefined): OrderButton<ItemCode>[] =>
  choose(itemButtons, codes).map((button, place, { length }) => (place === length - 1 ? { ...button, look: 'primary' } : button))
