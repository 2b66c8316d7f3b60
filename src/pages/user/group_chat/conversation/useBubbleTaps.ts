/*
 * Decides what a tap on an entry of the conversation does, by the entry's type. Pictures open in a
 * preview, cards, goods and shops lead to pages, and voices go to the player that the caller
 * passes in. Money is left to a handler that is registered later through onMoneyTap, so that this
 * code needs to know nothing of red packets or transfers.
 */
import { BASE_URL } from '@/config'
import { $http } from '@/kavero/request'
import { openPlace } from '@/kavero/utils/places'
import { $tools } from '@/kavero/utils/tools'
import type { CardContent } from '@/records/message'
import { isOn } from '@/records/reply'
import { openAddress } from '@/runtime/device/device'
import { sourceOf } from '@/runtime/device/files'
import { showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { hasBubble, type ChatEntry, type EntryOf } from './entries'
import { cardPage, goodsPage, shopPage } from './links'
import type { Thread } from './thread'

export type MoneyEntry = EntryOf<'envelope' | 'transfer' | 'system_v2'>

/** Opens what a bubble or a notice shows. */
export function useBubbleTaps({ kind, list_id, user_id, timeline }: Thread, voices: { tap(voice: EntryOf<'voice'>): unknown; stop(): void }) {
  const page = usePage()
  let openMoney: ((entry: MoneyEntry) => unknown) | undefined

  async function preview(picture: ChatEntry): Promise<void> {
    const entries: ChatEntry[] = timeline.entries.value
    // Pictures without a bubble are left out, so swiping through the preview doesn't reach them.
    const pictures = entries.filter((entry): entry is EntryOf<'image'> => entry.type === 'image' && hasBubble(entry))
    // A picture's file on this device is preferred, and its message address steps in when there is
    // none. Promise.all keeps the order, so the index found below fits the sources too.
    const sources = await Promise.all(pictures.map(async ({ local, msg }) => (local && (await sourceOf(local))) || msg))
    // The search goes by identity: the tapped entry must be the timeline's own object, since a
    // copy would give -1.
    $tools.previewImage(sources, pictures.findIndex(entry => entry === picture))
  }

  async function openCard({ id }: CardContent): Promise<void> {
    const { code, data } = await $http('imchat.is_friend', { user_id: id })
    // Without a successful answer no page opens. In a group no person is passed on, because
    // user_id is the user's own id there.
    if (code === 1) await page.open(cardPage(id, isOn(data.is_friend), list_id, kind.isGroup ? undefined : user_id))
  }

  function openFile(address: string): void {
    // Only a path with a single leading slash gets the base address: /a.pdf does, while
    // //host/a.pdf and a full address stay as they are.
    if (!openAddress(/^\/(?!\/)/.test(address) ? BASE_URL + address : address)) showToast('无法打开该文件')
  }

  function open(entry: ChatEntry): unknown {
    switch (entry.type) {
      case 'text':
        return undefined
      case 'image':
        return preview(entry)
      case 'video':
        return voices.stop()
      case 'voice':
        return voices.tap(entry)
      case 'card':
        return openCard(entry.msg)
      case 'file':
        // Until it is uploaded it has no address.
        return entry.msg.content && openFile(entry.msg.content)
      case 'goods':
        return page.open(goodsPage(entry.msg))
      case 'shop':
        return page.open(shopPage(entry.msg))
      case 'position':
        return openPlace(entry.msg.name, entry.msg)
      case 'system':
        return page.open({ path: '/pages/user/group_chat/group/group_require', query: { list_id } })
      default:
        // Envelopes, transfers and their notices end here. Until a handler is registered the tap
        // does nothing, and a later handler replaces the earlier one.
        return openMoney?.(entry)
    }
  }

  /** Says what a tap on a red packet, a transfer or one of their notices does. */
  const onMoneyTap = (handler: (entry: MoneyEntry) => unknown): void => void (openMoney = handler)

  return { open, onMoneyTap }
}
