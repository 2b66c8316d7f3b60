/*
 * Leads from a tap on a red packet to a dialog or to the list of shares. `receive` goes straight
 * to the list for an opened packet and otherwise has the status asked for; `claim` then takes a
 * share from within the dialog. The dialog is computed from the held packet and two flags. Since
 * the user may close it or tap another packet while a request runs, answers are checked against
 * that state before they change what is shown.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { useBusy } from '@/composables/useBusy'
import { useNextStep } from '@/composables/useNextStep'
import { useTimeout } from '@/composables/useTimeout'
import { $http } from '@/kavero/request'
import { useUserStore } from '@/kavero/store/user'
import { isLost, type ServerNumber } from '@/records/reply'
import { onVisit, usePage } from '@/runtime/stack/page-events'
import { bagTypes } from '../red_bag/packet-rules'
import type { EntryOf } from './entries'
import type { Thread } from './thread'

type PacketEntry = EntryOf<'envelope'>

interface Surroundings {
  showReceiveList(packet_id: ServerNumber): void
  /** Something else of the money has been opened over the conversation. */
  isCovered(): boolean
}

/** The codes of `red_packet_status`. */
const codes = { gone: -1, refused: 0, openable: 1, notYours: 3, hadIt: 4, tooLate: 2, signedOut: 401 }
/** The `status` of a bubble. */
const [opened, over] = [1, 2]
const sealBreaksIn = 300

/** From the tap on a red packet to the list of those who got a share. */
export function usePacketOpening({ kind, list_id, me }: Thread, { showReceiveList, isCovered }: Surroundings) {
  const page = usePage()
  const next = useNextStep()
  const after = useTimeout()
  const user = useUserStore()
  const claiming = useBusy()
  const held = shallowRef<{ entry: PacketEntry; code: number; msg: string }>()
  const isShown = ref(false)
  const isBroken = ref(false)
  // Numbers the taps. If packet B is tapped before A's status arrives, A's check holds 1 while the
  // counter is 2, so A's answer opens nothing.
  let latestTap = 0

  const isInHand = (entry: PacketEntry): boolean => isShown.value && held.value?.entry === entry
  const close = (): void => void (isShown.value = false)

  function hold(entry: PacketEntry, code: number, msg: string): void {
    held.value = { entry, code, msg }
    // Reset before the dialog shows, or the broken seal of the packet before would appear on this
    // one.
    isBroken.value = false
    isShown.value = true
  }

  function tohistory({ msg }: PacketEntry): void {
    close()
    showReceiveList(msg.packet_id)
  }

  async function checkStatus(entry: PacketEntry, isStillWanted: () => boolean): Promise<void> {
    const reply = await $http('imchat.red_packet_status', { packet_id: entry.msg.packet_id, list_id: kind.isGroup ? list_id : undefined })
    const { code, msg } = reply
    // A lost answer or an ended session says nothing about the packet, so its bubble stays as it
    // is.
    if (isLost(reply) || code === codes.signedOut) return
    // Done before the check for a newer tap, because the packet's state holds whether or not
    // anybody still waits for the dialog.
    if (code !== codes.openable && code !== codes.notYours) entry.msg.status = over
    if (!isStillWanted()) return
    // A group shows the dialog for every code but 0, a private conversation only for 1 and -1.
    // Code 4 thus opens the dialog in a group and the list in private.
    if (kind.isGroup ? code !== codes.refused : code === codes.openable || code === codes.gone) hold(entry, code, msg)
    else tohistory(entry)
  }

  function receive(entry: PacketEntry): unknown {
    const tap = ++latestTap
    if (kind.isGroup && !user.userInfo.mobile) return next.open('/pages/user/info', '暂未绑定手机号')
    if (Number(entry.msg.status) === opened) return tohistory(entry)
    return checkStatus(entry, () => tap === latestTap && page.isInFront() && !isCovered())
  }

  async function claim(entry: PacketEntry): Promise<void> {
    // In a group the dialog has its own words for a refusal.
    const reply = await $http('imchat.red_packet_receive', { list_id, uuid: entry.uuid, packet_id: entry.msg.packet_id }, '', !kind.isGroup)
    // The share may have been taken although the answer was lost, so the status is asked for
    // instead of claiming again.
    if (isLost(reply)) return checkStatus(entry, () => isInHand(entry))
    const hasShare = reply.code === 1
    if (!hasShare && (!kind.isGroup || reply.code === codes.signedOut)) return
    entry.msg.status = hasShare ? opened : over
    isBroken.value = hasShare && isInHand(entry)
    // The wait keeps the broken seal visible for a moment. The dialog may be closed during it,
    // hence the second check afterwards.
    await new Promise<void>(resolve => after(sealBreaksIn, resolve))
    if (!isInHand(entry)) return
    if (hasShare) tohistory(entry)
    else hold(entry, codes.tooLate, '来晚了，红包已被抢完')
  }

  const dialog = computed(() => {
    if (!held.value) return undefined
    const { entry, code, msg } = held.value
    const isOpenable = code === codes.openable
    const isOwn = entry.isMine || String(entry.msg.send_user_id) === me.id
    // Somebody else's packet of the exclusive type offers no details in the dialog, unless the
    // code is 4.
    const isPrivate = kind.isGroup && Number(entry.msg.type) === bagTypes.exclusive && !isOwn
    // Broken comes first because the claim is still busy during the wait after the seal breaks;
    // the other order would keep it turning.
    const seal = isBroken.value ? 'broken' : claiming.busy.value ? 'turning' : 'ready'
    return {
      show: isShown.value,
      face: entry.face,
      name: entry.name || (entry.isMine ? (user.userInfo.nickname ?? '') : ''),
      words: isOpenable ? entry.msg.packet_memo : msg,
      seal: isOpenable ? seal : undefined,
      offersDetails: !isOpenable && (!isPrivate || code === codes.hadIt),
      onClaim: () => claiming.run(() => claim(entry)),
      onDetails: () => tohistory(entry),
      onClose: close,
    } as const
  })

  onVisit(close)

  return reactive({ dialog, receive })
}
