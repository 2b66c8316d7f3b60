import { randomUUID } from 'node:crypto'
import { ok, refuse, type Outcome } from '../answer.ts'
import { defineState } from '../world.ts'

export type Provider = 'wechat' | 'alipay'

interface OpenPayment {
  amount: string
  subject: string
  isPaid: boolean
  paid(): void
}

/** The payments that the shop has opened with outside providers, by the random number that the provider knows. */
export class Payments {
  private readonly opened = new Map<string, OpenPayment>()

  open(provider: Provider, { amount, subject, paid }: Omit<OpenPayment, 'isPaid'>): string {
    const number = `TV${randomUUID().replaceAll('-', '')}`
    this.opened.set(number, { amount, subject, paid, isPaid: false })
    return provider === 'wechat'
      ? JSON.stringify({ appid: 'sample', partnerid: 'sample', prepayid: number, package: 'Sign=WXPay', noncestr: randomUUID() })
      : `app_id=sample&biz_content=${encodeURIComponent(JSON.stringify({ out_trade_no: number, total_amount: amount }))}`
  }

  /** The payment that the app's order information is about. */
  find(orderInfo: string): OpenPayment | undefined {
    const number = /TV[\da-f]{32}/.exec(orderInfo)?.[0]
    return number === undefined ? undefined : this.opened.get(number)
  }

  /** The provider's notice that the money has arrived. It may come twice. */
  notice(orderInfo: string): Outcome {
    const payment = this.find(orderInfo)
    if (!payment) return refuse('订单不存在')
    if (!payment.isPaid) {
      payment.isPaid = true
      payment.paid()
    }
    return ok(null)
  }
}

export const paymentsOf = defineState(() => new Payments())
