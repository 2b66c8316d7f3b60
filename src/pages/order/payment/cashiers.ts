import { OrderPayment, type PayableOrder } from '@/kavero/pay'
import type { Payment } from '@/kavero/pay/attempt'
import { $http } from '@/kavero/request'
import type { OrderExtra } from '@/records/order'
import type { PayChoices, PayEntry } from '@/records/payment'
import type { ApiReply, ServerNumber } from '@/records/reply'
import type { Query } from '@/runtime/address'
import { decidePayment, type CashierChoice, type Decision } from './confirm-rules'
import walletMark from './pictures/wallet-mark.svg'
import walletName from './pictures/wallet-name.svg'

/** What a cashier reads of an order, of whichever kind. */
export interface CashierOrder extends PayableOrder {
  total_fee?: ServerNumber
  ext_arr?: OrderExtra | null
}

interface CashierPayment {
  payType: string
  /** Empty when the server refused it. */
  order: CashierOrder
  /** Empty where none is asked. */
  paypass: string
  money_payment: string
  is_vip: PayChoices['is_vip']
  pay_coin: string
  score_pay_coin: string
}

/** How the entry of a balance introduces itself: with fixed pictures, or with a title beside its icon. */
export type EntryHead =
  | { pictures: string[]; label: string }
  | { title(entry: PayEntry): string; icon?(entry: PayEntry): string | undefined }

/** What one cashier has of its own. The frame does the rest. */
export interface CashierSettings {
  loadOrder(query: Query): Promise<ApiReply<CashierOrder>>
  loadChoices(query: Query, coins: { pay_coin: string; score_pay_coin: string }): Promise<ApiReply<PayChoices>>
  /** Pay types that take from a balance. All others pay the full amount elsewhere. */
  balanceTypes: Record<string, EntryHead>
  /** Pay types that take no notice of a picked coin. */
  ignoresPayCoin: string[]
  ignoresScoreCoin: string[]
  decide(choice: CashierChoice): Decision
  pay(payment: CashierPayment, query: Query): Payment
}

export const storefrontCashier: CashierSettings = {
  loadOrder: ({ orderId }) => $http('order.detail', { id: orderId }),
  loadChoices: ({ orderId }, coins) => $http('money.orderPayTypeV5', { id: orderId, ...coins }),
  balanceTypes: {
    wallet: { pictures: [walletMark, walletName], label: 'Tovami钱包' },
    xfpay: { title: () => '余额支付' },
    jmpay: { title: ({ name }) => name, icon: ({ icon }) => icon },
  },
  ignoresPayCoin: ['wallet', 'jmpay', 'wechat', 'alipay'],
  ignoresScoreCoin: ['xfpay', 'jmpay', 'wechat', 'alipay'],
  decide: decidePayment,
  pay: ({ payType, order, paypass, money_payment, is_vip, pay_coin, score_pay_coin }) =>
    new OrderPayment(payType, order, paypass, money_payment, is_vip, '', '', pay_coin, score_pay_coin),
}
