import type { BuyingTeam } from '@/records/promotion'

export type TeamState = 'open' | 'complete' | 'expired'

export const missingMembers = ({ num, current_num }: BuyingTeam): number => Math.max(Number(num) - Number(current_num), 0)

/** A team that has all its members stays complete when its time is over. */
export function teamState(team: BuyingTeam, now = Date.now() / 1000): TeamState {
  if (missingMembers(team) === 0) return 'complete'
  return Number(team.expiretime) > now ? 'open' : 'expired'
}

export const stateLooks: Record<TeamState, { text: string; hue: string }> = {
  open: { text: '拼团中', hue: 'orange' },
  complete: { text: '拼团成功', hue: 'success' },
  expired: { text: '拼团已结束', hue: 'muted' },
}
