import { ecologyMarket, walletHome } from '@/composables/useShortage'
import { compare } from '@/kavero/utils/decimal'
import { format } from '@/kavero/utils/time'
import type { MillOrder } from '@/records/earnings'

export const idle = 0
export const running = 1
export const finished = 2

function durationText(seconds: number): string {
  if (!seconds) return '0'
  const { d, h, m, s } = format(seconds)
  return `${d}天${h}时${m}分${s}秒`
}

/** For how long it has run; `now` in milliseconds. */
export const runningTime = ({ status, active_time, endtime }: MillOrder, now: number): string =>
  durationText(active_time && (status === running ? now / 1000 : endtime) - active_time)

/** What somebody hears who can't pay the activation: a toast, or with a target a dialog that leads there. */
export function activationShortage(mill: MillOrder): { text: string; target?: string } | undefined {
  if (!compare(mill.giving_money, '>', mill.active_coin_balance)) return undefined
  if (mill.active_coin_shortname === 'VT') return { text: '消费积分不足' }
  if (mill.active_coin_shortname === 'VQC') return { text: '资产余额不足可以通过交易市场进行购买~', target: ecologyMarket }
  return { text: '资产余额不足', target: walletHome }
}
