import type { ServerNumber } from '@/records/reply'

const endings: Record<string, string> = { 0: '完成', 1: '完成', 2: '完成', '-1': '取消', '-2': '驳回' }

/** The three steps of a request, and the place of the one that it has reached. */
export function progressOf(status: ServerNumber): { steps: string[]; current: number } {
  const state = Number(status)
  return { steps: ['提交申请', '进行中', endings[state] ?? ''], current: state === 0 || state === 1 ? state : 2 }
}
