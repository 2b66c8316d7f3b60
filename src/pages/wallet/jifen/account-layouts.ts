/*
 * Decides what an account page shows for its layout: the figures in the head, the actions on offer
 * and the wording of a record's state. These are pure functions of the server's wallet record and
 * the person's roles, so the page holds no such conditions itself. The two layouts follow
 * different rules, and a flag that counts for one may mean nothing to the other.
 */
import type { Figure } from '@/components/figure-grid/figure-grid.vue'
import { compare } from '@/kavero/utils/decimal'
import { isOn } from '@/records/reply'
import type { AccountInfo, AccountRecord, WalletInfo } from '@/records/wallet'
import type { Target } from '@/runtime/stack/address'

export type AccountLayout = 'consume' | 'ecology'

export interface Roles {
  isShop: boolean
  isCompany: boolean
}

interface AccountAction {
  text: string
  icon: string
  hue: 'brand' | 'orange' | 'gold' | 'success' | 'info' | 'purple'
  target: Target
}

/** The coin that shops take in: its head tells of the withdrawal quota instead of its worth. */
export const isShopCoin = (layout: AccountLayout, wallet: WalletInfo): boolean => layout === 'consume' && isOn(wallet.shop_coin_type)

export const hasStoreIncome = (layout: AccountLayout, wallet: WalletInfo, { isShop, isCompany }: Roles): boolean =>
  isShopCoin(layout, wallet) && (isShop || isCompany)

/**
 * Number() lets the type arrive as 2 or "2".
 */
export const hasQuota = (layout: AccountLayout, { shop_coin_type, shortname }: WalletInfo): boolean =>
  layout === 'ecology' && (Number(shop_coin_type) === 2 || shortname === 'VQC')

/**
 * The order of the cases matters: store income is a narrower case of the shop coin and has to be
 * tested first. A shop coin seen by somebody who is neither shop nor company puts the quota in
 * front.
 */
export function headFigures(layout: AccountLayout, { wallet_info: wallet, profit }: AccountInfo, roles: Roles): Figure[] {
  const today = { label: '今日收益', value: profit.today_profit }
  const total = { label: '累计收益', value: profit.total_profit }
  const quota = { label: '提现额度', value: wallet.out_max_amount }
  if (hasStoreIncome(layout, wallet, roles)) return [today, quota]
  if (isShopCoin(layout, wallet)) return [quota, today, total]
  return layout === 'consume' && roles.isShop ? [today, { label: '门店收益', value: profit.store_profit }, total] : [today, total]
}

/** Until the account is known, only the exchange is offered. */
export function accountActions(layout: AccountLayout, id: string, wallet?: WalletInfo): AccountAction[] {
  // Returns a list of one, so that actions can be spread into the result whether or not a flag has
  // emptied them.
  const action = (text: string, icon: string, hue: AccountAction['hue'], path: string, query?: Target['query']): AccountAction[] => [
    { text, icon, hue, target: { path, query } },
  ]
  const exchange = action('积分兑换', 'exchange', 'success', '/pages/wallet/jifen/convert')
  if (!wallet) return exchange

  const { coin_id } = wallet
  const flagged = (flag: unknown, actions: AccountAction[]): AccountAction[] => (isOn(flag) ? actions : [])
  const inApp = flagged(wallet.switch_internal, action('站内转出', 'friends-o', 'info', '/pages/wallet/jifen/instation', { id: coin_id }))
  // Here top-up and withdrawal depend on the short name alone; the wallet's withdraw and
  // send_outside flags are not consulted.
  if (layout === 'consume') {
    const showVTWallet = wallet.shortname === 'VT'
    return [
      ...flagged(showVTWallet, action('充值', 'gold-coin-o', 'brand', '/pages/wallet/operate/chongzhi', { sid: id })),
      ...flagged(showVTWallet, action('提现', 'cash-back-record-o', 'orange', '/pages/user/wallet/withdraw', { id, coin_id })),
      ...inApp,
      ...exchange,
    ]
  }
  // This withdrawal hands the account over as sid, the key that ecologyWithdrawal reads, whereas
  // the one above passes id and coin_id as coinWithdrawal expects.
  return [
    ...flagged(wallet.withdraw, action('提现', 'cash-back-record-o', 'orange', '/pages/user/wallet/withdraw2', { sid: id })),
    ...inApp,
    ...flagged(wallet.send_outside, action('站外转账', 'guide-o', 'purple', '/pages/wallet/jifen/outside', { id: coin_id })),
    ...exchange,
    ...flagged(wallet.stock_right_out, action('转提股权证书', 'certificate', 'gold', '/pages/wallet/jifen/getshareholding')),
  ]
}

const stateTexts: Record<string, string> = { 0: '待审核', 1: '成功', 2: '失败' }

/**
 * A refusal, -1, is answered before the table because it carries its reason. An unknown status
 * such as 7 gives an empty text, and then no fee is added either.
 */
export function stateText(layout: AccountLayout, { status, status_text, review_note, poundage }: AccountRecord): string {
  if (layout === 'consume') return review_note || status_text
  if (Number(status) === -1) return `未通过：${review_note}`
  const state = stateTexts[status] ?? ''
  // Compared as a decimal, so "0.0000" counts as no fee, while "0.5" turns 待审核 into 待审核(手续费：0.5).
  return state && !compare(poundage, '=', 0) ? `${state}(手续费：${poundage})` : state
}
