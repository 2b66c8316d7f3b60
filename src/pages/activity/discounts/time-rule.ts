export interface TimeRule {
  title: string
  /** Milliseconds. */
  time: number
}

/** How long a discount has left, or has to wait. Its times are Unix seconds, `now` is in milliseconds. */
export function timeRuleAt({ starttime, endtime }: { starttime?: string; endtime?: string }, now: number): TimeRule {
  const [start, end] = [Number(starttime) * 1000, Number(endtime) * 1000]
  if (!end) return { title: '', time: 0 }
  if (now < start) return { title: '距开始', time: start - now }
  return now < end ? { title: '距结束', time: end - now } : { title: '已结束', time: 0 }
}
