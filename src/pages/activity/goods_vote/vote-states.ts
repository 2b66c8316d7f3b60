import type { MyVote, VoteTimes } from '@/records/promotion'
import { isOn } from '@/records/reply'

export type VotePhase = 'running' | 'announced' | 'past'

/** By the `type` of requests and queries. */
export const phaseOf = (type: string | undefined): VotePhase => (({ 1: 'running', 2: 'announced' }) as const)[Number(type)] ?? 'past'

export const clockEnding = { running: '后结束', announced: '后开始' }

/** The moment that a vote's clock runs to, in Unix seconds. The server counts from when it answers. */
export function deadlineOf({ havebetwn, startedbetwn }: VoteTimes, phase: VotePhase): number {
  return Date.now() / 1000 + (Number(phase === 'announced' ? startedbetwn : havebetwn) || 0)
}

/** What has become of a vote that the person has cast. */
export function outcomeOf({ status, is_reward, rewar_status }: Pick<MyVote, 'status' | 'is_reward' | 'rewar_status'>) {
  if (isOn(status)) return { text: '进行中', hue: 'success' }
  if (Number(status) !== 0) return { text: '已结束', hue: 'muted' }
  if (!isOn(rewar_status)) return { text: '待开奖', hue: 'orange' }
  return isOn(is_reward) ? { text: '已中奖', hue: 'gold' } : { text: '未中奖', hue: 'muted' }
}
