/*
 * Gives a request its buttons and carries out what they stand for. A press goes through `run` to
 * `send`, and the reply decides which callback is called: `changed` after code 1, `lost` after a
 * lost answer, neither after a refusal.
 */
import { useBusy } from '@/composables/useBusy'
import { $http } from '@/kavero/request'
import type { OrderButton } from '@/kavero/utils/order'
import type { AftersaleRow } from '@/records/after-sale'
import { isLost } from '@/records/reply'
import { showModal } from '@/runtime/screen/feedback'

type Code = 'cancel' | 'delete'

const buttons: OrderButton<Code>[] = [
  { code: 'cancel', text: '取消' },
  { code: 'delete', text: '删除', look: 'danger' },
]

/** A request's buttons, in the list and on its own page. `changed` hears of one cancelled or deleted, `lost` of one that may be. */
export function useAftersaleButtons(changed: () => unknown, lost = changed) {
  const { run } = useBusy()

  async function send(code: Code, { id }: AftersaleRow) {
    if (code === 'cancel') return $http('order.cancelAftersaleOrder', { id }, '取消中...')
    const { confirm } = await showModal({ title: '删除订单', content: '确定要删除这个订单么？', confirmText: '删除' })
    // Without a confirmation there is no reply, so `press` calls neither callback.
    return confirm ? $http('order.deleteAftersaleOrder', { id }) : undefined
  }

  return {
    // The order follows `btns`, and a code without an entry in `buttons` is skipped.
    buttonsOf: ({ btns }: AftersaleRow) => btns.flatMap(code => buttons.filter(button => button.code === code)),
    press: (code: Code, request: AftersaleRow) =>
      run(async () => {
        const reply = await send(code, request)
        // Awaiting the callback keeps the task given to `run` unfinished until the caller's
        // refresh is done.
        if (reply?.code === 1) await changed()
        if (reply && isLost(reply)) await lost()
      }),
  }
}
