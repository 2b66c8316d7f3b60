import { twoDigits } from '@/kavero/utils/time'
import type { ActivityRules, GoodsActivity } from '@/records/goods'

/** Hours count on past 24: a promotion may start in three days. */
export function timeLeft(seconds: number): { h: string; m: string; s: string } {
  const left = Math.max(0, Math.floor(seconds))
  return { h: twoDigits(Math.floor(left / 3600)), m: twoDigits(Math.floor(left / 60) % 60), s: twoDigits(left % 60) }
}

/** Where a promotion stands at a moment in Unix seconds. Without its times, the server's own word holds. */
export function activityRulesAt({ status_code, starttime, endtime }: GoodsActivity, now: number): ActivityRules {
  if (!starttime || !endtime) return { status: status_code }
  if (now < Number(starttime)) return { status: 'waiting', countDownTime: timeLeft(Number(starttime) - now) }
  if (now < Number(endtime)) return { status: 'ing', countDownTime: timeLeft(Number(endtime) - now) }
  return { status: 'end' }
}
