import { useUserStore } from '@/kavero/store/user'
import { isLost, type ApiReply } from '@/records/reply'
import { showModal } from '@/runtime/feedback'
import { getStorage, setStorage } from '@/runtime/storage'

const warning = {
  title: '温馨提示',
  content: '上一笔付款的结果尚未确认，积分可能已经扣除。请先查看钱包记录，避免重复付款。',
  cancelText: '暂不付款',
  confirmText: '仍要付款',
}

/** No call tells whether a payment by scan has arrived. So the phone remembers a lost answer, also for the next scan of that code. */
export function useUnconfirmedScan(code: string) {
  const mark = `${useUserStore().userInfo.id} ${code}`
  const marks = (): string[] => getStorage('unconfirmedScans') ?? []
  const isUnconfirmed = (): boolean => marks().includes(mark)

  function note(isOpen: boolean): void {
    const others = marks().filter(other => other !== mark)
    setStorage('unconfirmedScans', isOpen ? [...others, mark] : others)
  }

  async function watch<Reply extends ApiReply>(pay: () => Promise<Reply>): Promise<Reply> {
    const wasUnconfirmed = isUnconfirmed()
    // Noted beforehand: a reload loses the answer too.
    note(true)
    const reply = await pay()
    if (!isLost(reply)) note(wasUnconfirmed && reply.code !== 1)
    return reply
  }

  return { watch, mayPayAgain: async () => !isUnconfirmed() || (await showModal(warning)).confirm }
}
