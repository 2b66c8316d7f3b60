import { ref } from 'vue'
import { isLost, type ApiReply } from '@/records/reply'
import type { ModalOptions } from '@/runtime/screen/feedback'
import { noteOf, wantsAgain } from './unanswered'

const usualWarning = { content: '上一笔操作的结果尚未确认，可能已经成功。请先查看记录，避免重复提交。' }

/** For a payment of which no call tells whether it has arrived: a lost answer is remembered until one goes through. */
export function useDoubt(matter: string, warning: ModalOptions = usualWarning) {
  const note = () => noteOf<true>(matter)
  const isInDoubt = ref(Boolean(note().read()))

  async function watch<Reply extends ApiReply>(pay: () => Promise<Reply>): Promise<Reply> {
    const { read, write } = note()
    const earlier = read()
    write(true)
    const reply = await pay()
    if (!isLost(reply)) write(reply.code === 1 ? undefined : earlier)
    isInDoubt.value = Boolean(read())
    return reply
  }

  const mayRepeat = async (): Promise<boolean> => !note().read() || wantsAgain(warning)

  return { isInDoubt, watch, mayRepeat }
}
