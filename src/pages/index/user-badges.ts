/*
 * Turns the rank fields of a user into a list of badges. Each entry is either a badge or `false`,
 * and the last step drops the `false` ones, so the order of the array is the order of display.
 */
import { FilterTextMaxLength } from '@/kavero/utils/filter'
import { isOn } from '@/records/reply'
import type { UserData, UserInfo } from '@/records/user'

interface Badge {
  text: string
  /** The page that tells more about the rank. */
  path?: string
  isGold?: boolean
}

const levels = [1, 2, 3]
/**
 * `Number` lets '3' count like 3. A missing value becomes NaN, which isn't in the list.
 */
const isLevel = (value: unknown): boolean => levels.includes(Number(value))

/** The ranks that a person wears beside the name. */
export function badgesOf(user: UserInfo, data: UserData, isLogin: boolean): Badge[] {
  const { fund_level, goods_agent_level, level, management_level, same_level, agent_level } = user
  // S and V exclude each other: V needs a `fund_level` that is numerically 0, so a missing one
  // brings neither.
  const badges: (Badge | false)[] = [
    isLogin && isOn(user.server_center_status) && { text: '服务中心' },
    isLogin && isOn(data.national_agent) && { text: '全国总代理', path: '/pages/user/agent/agent2' },
    Number(fund_level) > 0 && { text: `S${fund_level}`, isGold: true },
    isLevel(goods_agent_level) && { text: `平台代理${goods_agent_level}级`, path: '/pages/user/agent/agent' },
    isLogin && Number(fund_level) === 0 && Boolean(Number(level)) && { text: `V${level}`, isGold: true },
    isLevel(management_level) && { text: `管理${management_level}级` },
    Number(same_level) > 0 && { text: `同级${same_level}` },
    isLevel(agent_level) && { text: `${FilterTextMaxLength(user.province_level_name, 4)}代理` },
  ]
  return badges.filter(badge => badge !== false)
}
