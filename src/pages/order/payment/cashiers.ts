import { OrderPayment, type PayableOrder } from '@/kavero/pay'
import type { Payment } from '@/kavero/pay/attempt'
import { ShopOrderPayment } from '@/kavero/pay/top_up3'
import { TakeawayPayment } from '@/kavero/pay/top_up4'
import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import type { OrderExtra } from '@/records/order'
import type { PayChoices, PayEntry } from '@/records/payment'
import type { ApiReply, ServerNumber } from '@/records/reply'
import type { Query, Target } from '@/runtime/stack/address'
import {
  decideAssistantPayment,
  decideNearbyShopPayment,
  decidePayment,
  decideTakeawayPayment,
  type CashierChoice,
  type Decision,
} from './confirm-rules'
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

/**
 * How deductions show. "full": with their balances, beneath the entry's own. "brief": above it, and with a balance only where
 * there is a coin to choose. "fixed": like that, but with no coins to choose; the entry's coin holds for the whole list.
 */
export type Deductions = 'full' | 'brief' | 'fixed'

/** What one cashier has of its own. The frame does the rest. */
export interface CashierSettings {
  /** Missing: there is no order record, and the ways to pay name the amount. */
  loadOrder?(query: Query): Promise<ApiReply<CashierOrder>>
  loadChoices(query: Query, coins: { pay_coin: string; score_pay_coin: string }): Promise<ApiReply<PayChoices>>
  /** Pay types that take from a balance. All others pay the full amount elsewhere. */
  balanceTypes: Record<string, EntryHead>
  /** Missing: no balances are shown, and all entries look alike. */
  deductions?: Deductions
  /** The pay type that is chosen at first, if it is on offer. */
  preChosen?(): string | undefined
  /** Pay types that take no notice of a picked coin. */
  ignoresPayCoin: string[]
  ignoresScoreCoin: string[]
  decide(choice: CashierChoice): Decision
  pay(payment: CashierPayment, query: Query): Payment
  /** The page to which the person returns when they give up. Missing: the one beneath. */
  exit?(query: Query): Target
}

const byName: EntryHead = { title: ({ name }) => name }
const walletPictures: EntryHead = { pictures: [walletMark, walletName], label: 'Tovami钱包' }

export const storefrontCashier: CashierSettings = {
  loadOrder: ({ orderId }) => $http('order.detail', { id: orderId }),
  loadChoices: ({ orderId }, coins) => $http('money.orderPayTypeV5', { id: orderId, ...coins }),
  balanceTypes: {
    wallet: walletPictures,
    xfpay: { title: () => '余额支付' },
    jmpay: { title: ({ name }) => name, icon: ({ icon }) => icon },
  },
  deductions: 'full',
  ignoresPayCoin: ['wallet', 'jmpay', 'wechat', 'alipay'],
  ignoresScoreCoin: ['xfpay', 'jmpay', 'wechat', 'alipay'],
  decide: decidePayment,
  pay: ({ payType, order, paypass, money_payment, is_vip, pay_coin, score_pay_coin }) =>
    new OrderPayment(payType, order, paypass, money_payment, is_vip, '', '', pay_coin, score_pay_coin),
}

export const nearbyShopCashier: CashierSettings = {
  loadOrder: ({ orderId }) => $http('shops.detail', { id: orderId }),
  loadChoices: ({ orderId }, coins) => $http('shops.order_pay_type_v2', { id: orderId, ...coins }),
  balanceTypes: { wallet: { title: () => '余额支付' }, xfpay: byName, sign_pay: walletPictures },
  deductions: 'brief',
  ignoresPayCoin: ['wallet', 'sign_pay', 'wechat', 'alipay'],
  ignoresScoreCoin: ['xfpay', 'wechat', 'alipay'],
  decide: decideNearbyShopPayment,
  pay: ({ payType, order, paypass, money_payment, is_vip, pay_coin, score_pay_coin }, { source }) =>
    new ShopOrderPayment(payType, order, paypass, money_payment, is_vip, source, pay_coin, score_pay_coin),
}

export const takeawayCashier: CashierSettings = {
  loadOrder: ({ id }) => $http('take.order_detail', { order_id: id }),
  loadChoices: ({ orderId }, { pay_coin }) => $http('take.order_pay_type_v2', { id: orderId, pay_coin }),
  balanceTypes: { wallet: { ...byName, icon: () => walletMark }, xfpay: byName, sign_pay: byName },
  deductions: 'fixed',
  preChosen: () => useKaveroStore().config.payment?.[0],
  ignoresPayCoin: [],
  ignoresScoreCoin: [],
  decide: decideTakeawayPayment,
  pay: ({ payType, order, paypass, money_payment, is_vip, pay_coin }, { source }) =>
    new TakeawayPayment(payType, order, paypass, money_payment, is_vip, source, pay_coin),
  exit: ({ shop_id }) => ({ path: '/pages/user/takeAway/takeaway-detail', query: { cate_id: shop_id } }),
}

export const assistantCashier: CashierSettings = {
  loadChoices: ({ order_sn }) => $http('user.order_pay_type', { order_sn }),
  balanceTypes: {},
  ignoresPayCoin: [],
  ignoresScoreCoin: [],
  decide: decideAssistantPayment,
  pay: ({ payType, paypass, is_vip }, { order_sn }) => new OrderPayment(payType, {}, paypass, '', is_vip, 'AI', order_sn),
}
