/*
 * Joins red packets and transfers to one open conversation. Tiles and taps put an overlay over the
 * chat, and what is paid or settled there becomes a message for the outbox. Taps on red packets go
 * to the packet opening, which calls back here to show the list of shares and to learn whether an
 * overlay covers the conversation. Messages are altered in place after they are handed over, so
 * that names and outcomes known later still reach the bubble.
 */
import { computed, reactive, shallowRef } from 'vue'
import type { ChatTile } from '@/components/chat-composer/chat-composer.vue'
import type { TransferContent } from '@/records/message'
import { isOn, type ServerNumber } from '@/records/reply'
import { showToast } from '@/runtime/screen/feedback'
import { ownPacket, ownTransfer, type PaidPacket, type PaidTransfer } from '../red_bag/own-bubbles'
import { bagTypes } from '../red_bag/packet-rules'
import { settledMemos, transferStates, type Outcome } from '../red_bag/settlement'
import { newTransferUuid, newUuid, type ChatEntry } from './entries'
import { collectedNote, groupTransferTexts, someMember } from './money-notes'
import type { MoneyEntry } from './useBubbleTaps'
import type { Conversation } from './useConversation'
import { usePacketOpening } from './usePacketOpening'

/** What lies over the conversation. */
type Overlay =
  | { name: 'packet' }
  /** In a group it has no payee until one is picked. */
  | { name: 'transfer'; payeeId?: ServerNumber }
  | { name: 'receiveList'; packet_id: ServerNumber }
  | { name: 'transferDetail'; log_id: ServerNumber; uuid: string }

type Switches = { envelope_status?: ServerNumber; transfer_status?: ServerNumber }

/** Red packets and transfers in a conversation: `<conversation-view :money-tiles="money.tiles" />`, `<money-overlays :of="money" />`. */
export function useMoney(conversation: Conversation, switches: () => Switches | undefined) {
  const { kind, list_id, user_id, me, timeline, outbox, nameOf, composerMode } = conversation
  const overlay = shallowRef<Overlay>()
  const opening = usePacketOpening(conversation, {
    showReceiveList: packet_id => open({ name: 'receiveList', packet_id }),
    isCovered: () => overlay.value !== undefined,
  })

  function open(wanted: Overlay): void {
    if (composerMode.value !== 'voice') composerMode.value = 'text'
    overlay.value = wanted
  }

  /** With a name, only if that one is still open. */
  function close(name = overlay.value?.name): void {
    // Without an argument the name is that of the open overlay, so whatever is open closes. With
    // 'packet' while the receive list is open, the names differ and nothing happens.
    if (overlay.value?.name === name) overlay.value = undefined
  }

  const tiles = computed((): ChatTile[] => {
    const { envelope_status, transfer_status } = switches() ?? {}
    const payeeId = kind.isGroup ? undefined : user_id
    const packet: ChatTile = { text: '红包', icon: 'bill-o', hue: 'brand', choose: () => open({ name: 'packet' }) }
    const transfer: ChatTile = { text: '转账', icon: 'exchange', hue: 'orange', choose: () => open({ name: 'transfer', payeeId }) }
    return [...(isOn(envelope_status) ? [packet] : []), ...(isOn(transfer_status) ? [transfer] : [])]
  })

  // What is paid goes into the outbox before anything else can fail: from then on only its message is ever tried again.
  function sendPacket(paid: PaidPacket): void {
    // The send isn't awaited, so the overlay closes at once and a slow or failing request can't
    // hold it open.
    void outbox.send({ type: 'envelope', msg: ownPacket(paid, me.id), content: paid.content, uuid: newUuid(list_id, user_id) })
    close('packet')
  }

  async function sendTransfer(paid: PaidTransfer): Promise<void> {
    // Kept to recognise this very overlay after the awaits. Another transfer opened meanwhile has
    // the same name, and close('transfer') alone would shut it.
    const composer = overlay.value
    const msg = reactive(ownTransfer(paid, me.id))
    // The payee's name is looked up only once the server has the transfer. Without success the
    // note keeps its first wording, and the overlay closes all the same.
    if (await outbox.send({ type: 'transfer', msg, content: paid.content, uuid: newTransferUuid(list_id, paid.to_user_id) })) {
      const payeeName = (await nameOf(paid.to_user_id)) ?? paid.payeeName
      msg.note = ownTransfer({ ...paid, payeeName }, me.id).note
    }
    if (overlay.value === composer) close('transfer')
  }

  function mark(uuid: string | undefined, status: Outcome): void {
    const entry = timeline.find(uuid)
    // An entry that isn't found, or isn't a transfer, is left alone, so callers may pass a uuid
    // that leads nowhere.
    if (entry?.type === 'transfer') Object.assign(entry.msg, { status, memo: settledMemos[status].transfer })
  }

  /** Marks the transfer's bubble, and tells the conversation. */
  async function settle(uuid: string, status: Outcome, content: TransferContent): Promise<void> {
    const entry = timeline.find(uuid)
    const transfer = entry?.type === 'transfer' ? entry.msg : content
    // A copy, because the answer is a message of its own: it takes the `answer` memo, while the
    // transfer's bubble gets the `transfer` memo from mark.
    const msg = reactive({ ...transfer, status, memo: settledMemos[status].answer, uuid, is_valid: 0 })
    mark(uuid, status)
    // The settled entry can itself point to another transfer by `transfer_uuid`; both bubbles must
    // show the same outcome.
    mark(transfer.transfer_uuid, status)
    const namesPayer = kind.isGroup && status === transferStates.received
    if (namesPayer) msg.note = collectedNote(msg, entry?.name || someMember)
    // Sent before the payer's name is looked up, so the lookup can't delay the answer. The note is
    // worded with the entry's name or a general one until then.
    void outbox.send({ type: 'transfer', msg, content, voice_time: null })
    const payer = namesPayer && (await nameOf(msg.user_id))
    if (payer) msg.note = collectedNote(msg, payer)
  }

  function tap(entry: MoneyEntry): unknown {
    if (entry.type === 'envelope') return opening.receive(entry)
    if (entry.type === 'system_v2') {
      const { type, packet_id = '', log_id = '', transfer_uuid = '' } = entry.msg
      return open(type === 'envelope' ? { name: 'receiveList', packet_id } : { name: 'transferDetail', log_id, uuid: transfer_uuid })
    }
    const { log_id, user_id: payerId, to_uid } = entry.msg
    // The ids are compared as text. With payer 101 and payee 103, viewer '103' gets the detail,
    // while viewer '105' only gets the toast.
    if (kind.isGroup && ![payerId, to_uid].map(String).includes(me.id)) return showToast('您无需领取')
    return open({ name: 'transferDetail', log_id, uuid: entry.uuid })
  }

  /** In a group the bubble shows at once, and gets its names when they are here. */
  async function wordLive(entry: ChatEntry | undefined): Promise<void> {
    if (entry?.type === 'envelope' && Number(entry.msg.type) === bagTypes.exclusive) {
      // The note is read before it is overwritten; otherwise the second wording would be put in
      // front of the first.
      const { note = '', to_uid = '' } = entry.msg
      entry.msg.note = `给${someMember}${note}`
      entry.msg.note = `给${(await nameOf(to_uid)) ?? someMember}${note}`
    }
    if (entry?.type === 'transfer' && isOn(entry.msg.type)) {
      // The texts are built twice from this untouched copy, since the first assignment overwrites
      // fields of the message.
      const bare = { ...entry.msg }
      Object.assign(entry.msg, groupTransferTexts(bare, me.id, someMember, someMember))
      // Both names are awaited together, and an undefined one falls back to the general word, so
      // one unknown person doesn't keep the other's name out.
      const [payer = someMember, payee = someMember] = await Promise.all([nameOf(bare.user_id), nameOf(bare.to_uid)])
      entry.msg.note = groupTransferTexts(bare, me.id, payer, payee).note
    }
  }

  conversation.onMoneyTap(tap)
  if (kind.isGroup) conversation.onLive((_, entry) => void wordLive(entry))

  // The reactive wrapper unwraps the refs: callers read `overlay` and `tiles` without `.value`,
  // but lose updates if they destructure them.
  return reactive({ tiles, overlay, opening, open, close, sendPacket, sendTransfer, settle })
}

export type Money = ReturnType<typeof useMoney>
