import { ref } from 'vue'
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
  const note = () => noteOf<true>(matter)
  const isInDoubt = ref(Boolean(note().read()))

  async function watch<Reply extends ApiReply>(pay: () => Promise<Reply>): Promise<Reply> {
    const { read, write } = note()
    const earlier = read()
    const page = frontPage()
    write(true)
    const reply = await pay()
    if (reply.code === 1 && frontPage() !== page) showToast(success)
    if (!isLost(reply)) write(reply.code === 1 ? undefined : earlier)
    isInDoubt.value = Boolean(read())
    return reply
  }

  const mayRepeat = async (): Promise<boolean> => !note().read() || wantsAgain(warning)

  return { isInDoubt, watch, mayRepeat }
}
