import type { TeamStanding } from '@/records/commission'

type Levels = Partial<Pick<TeamStanding, 'fund_level' | 'level' | 'management_level'>>

/** The fund level's badge comes before that of the user's level. */
export function badgeOf({ fund_level, level }: Levels): string {
  if (Number(fund_level) > 0) return `s${fund_level}`
  return Number(level) ? `v${level}` : ''
}

export const managementTitle = ({ management_level }: Levels): string => ['主管', '经理', '总监'][Number(management_level) - 1] ?? ''
