import { randomUUID } from 'node:crypto'
import { inYuan } from '../amounts.ts'
import { ok, refuse, type Outcome } from '../answer.ts'
import type { User } from '../people/users.ts'
import { defineState, type World } from '../world.ts'

type Provider = 'wechat' | 'alipay'

interface OpenPayment {
  amount: string
  subject: string
  isPaid: boolean
  paid(): void
}

interface Charge {
  world: World
  user: User
  /** In yuan. */
  amount: string
  /** What the person reads in the provider's app. */
  subject: string
  /** A pay type: "wechat", "alipay_2", "wallet" … */
  payment: string
  /** The trading password; only the balance asks for it. */
  paypass?: string
  /** The money is there: do what it was paid for. */
  paid(): void
}

const inCents = (amount: string): number => Math.round(Number(amount) * 100)

export function addMoney(user: User, amount: string): void {
  user.money = inYuan(inCents(user.money) + inCents(amount))
}

/** The payments that the shop has opened with outside providers, by the random number that the provider knows. */
export class Payments {
  private readonly opened = new Map<string, OpenPayment>()

  open(provider: Provider, { amount, subject, paid }: Charge): string {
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

function payFromBalance({ user, amount, paypass, paid }: Charge): Outcome {
  if (!user.tradingPassword) return refuse('请先设置交易密码')
  if (paypass !== user.tradingPassword) return refuse('交易密码错误')
  if (inCents(user.money) < inCents(amount)) return refuse('余额不足')
  addMoney(user, `-${amount}`)
  paid()
  return ok(null, '支付成功')
}

/** The answer to every prepay key: order information for an outside provider, or a payment from the balance. */
export function prepay(charge: Charge): Outcome {
  const provider = charge.payment.replace(/_2$/, '')
  if (provider !== 'wechat' && provider !== 'alipay') return payFromBalance(charge)
  return ok({ pay_info: { pay_info: paymentsOf(charge.world).open(provider, charge) } })
}
