import { computed, ref } from 'vue'
import { isLost, type ApiReply } from '@/records/reply'
import { showToast, type ModalOptions } from '@/runtime/screen/feedback'
import { frontPage } from '@/runtime/stack/pages'
import { noteOf, wantsAgain } from './unanswered'

const usualWarning = { content: '上一笔操作的结果尚未确认，可能已经成功。请先查看记录，避免重复提交。' }

/**
 * For a payment of which no call tells whether it has arrived: a lost answer is remembered until one goes through. Whoever has
 * left the page by then is told `success`, or they would pay again.
 */
export function useDoubt(matter: string, success: string, warning: ModalOptions = usualWarning) {
  const note = () => noteOf<number[]>(matter)
  /** What got no answer, and what is still on its way. */
  const open = ({ read } = note()): number[] => read() ?? []
  /** What the person has been told of. A success settles that, and nothing that another window has lost since. */
  const known = ref(open())
  const isInDoubt = computed(() => known.value.length > 0)

  async function watch<Reply extends ApiReply>(pay: () => Promise<Reply>): Promise<Reply> {
    const payersNote = note()
    const page = frontPage()
    const attempt = Math.random()
    payersNote.write([...open(payersNote), attempt])
    const reply = await pay()
    if (reply.code === 1 && frontPage() !== page) showToast(success)
    const settled = reply.code === 1 ? known.value : []
    const others = open(payersNote).filter(other => other !== attempt && !settled.includes(other))
    const left = isLost(reply) ? [...others, attempt] : others
    payersNote.write(left.length ? left : undefined)
    known.value = left.filter(other => other === attempt || known.value.includes(other))
    return reply
  }

  async function mayRepeat(): Promise<boolean> {
    known.value = open()
    return !isInDoubt.value || wantsAgain(warning)
  }

  return { isInDoubt, watch, mayRepeat }
}
