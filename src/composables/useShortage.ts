/*
 * Offers a dialog when a coin runs short and opens the target page if the person confirms. ofFee
 * is `offer` with fixed wording.
 */
import { showModal, type ModalOptions } from '@/runtime/screen/feedback'
import type { Target } from '@/runtime/stack/address'
import { usePage } from '@/runtime/stack/page-events'

export const walletHome = '/pages/user/wallet/index'
export const ecologyMarket = '/pages/wallet/pool?from=other'
export const tradingZone = '/pages/wallet/otc/index'

/** Tells somebody who has too little of a coin where to get more, and leads there. */
export function useShortage() {
  const page = usePage()

  async function offer(target: string | Target, dialog: ModalOptions): Promise<void> {
    // A late caller must not raise a dialog over another page.
    if (!page.isInFront()) return
    // `dialog` is spread last, so a caller can replace the button labels.
    const { confirm } = await showModal({ confirmText: '立即前往', cancelText: '暂不前往', ...dialog })
    if (confirm) await page.open(target)
  }

  const ofFee = (target: string): Promise<void> => offer(target, { title: '手续费不足', content: '手续费不足可以通过交易市场进行购买~' })

  return { offer, ofFee }
}
