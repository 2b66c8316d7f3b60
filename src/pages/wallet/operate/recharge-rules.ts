/*
 * Holds the wording and choices of the recharge pages: the gift of a tier, the payees of an
 * offline payment with the lines to show for each, and the page to end on. `payeesOf` adds the
 * channel to each payee, and `payeeLines` picks its labels by it.
 */
import { walletHome } from '@/composables/useShortage'
import { compare } from '@/kavero/utils/decimal'
import type { OfflinePayee, OfflinePayOrder, RechargeTier } from '@/records/funds'
import type { Query, Target } from '@/runtime/stack/address'

/**
 * On a first recharge `givenum` is ignored, and a missing `first_gift` still reads as "首充送0元".
 */
export function giftText({ first_gift, givenum }: RechargeTier, isFirst: boolean): string {
  if (isFirst) return `首充送${first_gift ?? 0}元`
  return compare(givenum, '>', 0) ? `送${givenum}元` : ''
}

type Payee = OfflinePayee & { channel: string }

/** The channel that the server lists last comes first. */
export const payeesOf = ({ pay_info }: OfflinePayOrder): Payee[] =>
  Object.entries(pay_info)
    .flatMap(([channel, payee]) => (!payee || Array.isArray(payee) ? [] : { ...payee, channel }))
    .reverse()

/**
 * A channel without an entry here gets no lines at all.
 */
const accountLabels: Record<string, string> = { wechat: '微信号', alipay: '支付宝账户', bank: '银行收款账户' }

export function payeeLines({ channel, real_name, bank_account, bank_name = '' }: Payee): { label: string; text: string }[] {
  const label = accountLabels[channel]
  if (!label) return []
  const branch = channel === 'bank' ? [{ label: '银行开户行', text: bank_name }] : []
  return [{ label: '收款人', text: real_name }, { label, text: bank_account }, ...branch]
}

/** Where the offline road ends: on the account that it was begun from. */
export const roadsEnd = ({ sid }: Query): string | Target => (sid ? { path: '/pages/wallet/jifen/consume', query: { id: sid } } : walletHome)
