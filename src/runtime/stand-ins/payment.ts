import { callOutside, hasStandIns, openOutsideSheet } from './stand-ins'

export type PaymentProvider = 'wechat' | 'alipay'

/** "unavailable": this phone can't open the provider's app. */
export type PaymentResult = 'success' | 'cancel' | 'fail' | 'unavailable'

/**
 * Hands the server's order information to the provider's app, where the person pays. The answer is only what that app
 * reports: whether money arrived, the server knows.
 */
export async function payWithProvider(provider: PaymentProvider, orderInfo: unknown): Promise<PaymentResult> {
  if (!hasStandIns()) return 'unavailable'
  const order = { provider, order_info: typeof orderInfo === 'string' ? orderInfo : JSON.stringify(orderInfo) }
  const payment = await callOutside<{ amount: string; subject: string }>('payment/open', order)
  if (!payment) return 'fail'
  const answer = await openOutsideSheet({
    app: provider,
    title: payment.subject,
    amount: payment.amount,
    note: '演示支付，不会真的扣款',
    choices: [
      { answer: 'pay', text: '确认支付' },
      { answer: 'fail', text: '模拟失败' },
      { answer: 'cancel', text: '取消' },
    ],
  })
  if (answer === 'pay') return (await callOutside('payment/pay', order)) === undefined ? 'fail' : 'success'
  return answer === 'fail' ? 'fail' : 'cancel'
}
