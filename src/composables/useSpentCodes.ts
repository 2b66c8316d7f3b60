import { timeAgo } from '@/kavero/utils/time'
import { isLost, type ApiReply } from '@/records/reply'
import { isInForeground } from '@/runtime/device/app-events'
import { usePage } from '@/runtime/stack/page-events'
import { noteOf } from './unanswered'

/**
 * For a counter that uses up codes. A confirmation whose answer is lost, or comes when nobody looks, is remembered: refused as used
 * later, its codes were most likely used by it.
 */
export function useSpentCodes(matter: string) {
  const page = usePage()
  /** When each code was sent. */
  const unanswered = noteOf<Partial<Record<string, number>>>(matter)

  async function watch<Reply extends ApiReply>(codes: string[], confirm: () => Promise<Reply>): Promise<Reply> {
    const earlier = unanswered.read()
    const note = (timeOf: (code: string) => number | undefined) =>
      unanswered.write({ ...unanswered.read(), ...Object.fromEntries(codes.map(code => [code, timeOf(code)])) })
    note(() => Date.now())
    const reply = await confirm()
    if (reply.code !== 1 && !isLost(reply)) note(code => earlier?.[code])
    if (reply.code === 1 && page.isInFront() && isInForeground()) note(() => undefined)
    return reply
  }

  /** What to tell a guest whose code is refused; empty when nothing is known. One code of several that were sent together will do. */
  function explain(codes: string[]): string {
    const sentAt = codes.map(code => unanswered.read()?.[code]).find(Boolean)
    return sentAt ? `${timeAgo(sentAt)}确认验券时没有收到结果，该券很可能就是那次核销的。` : ''
  }

  return { watch, explain }
}
