/*
 * Checks messages that carry a red packet or a transfer when they are sent, and builds what each
 * reader sees of them. On sending, take looks up the record by the id in the content, refuses what
 * the caller may not announce, marks the record as announced and keeps little more than the id. On
 * reading, show looks the record up again, so an old message tells the present status. Live
 * messages get the plain content, while those from the history get notes worded for their reader.
 */
import type { EnvelopeContent, TransferContent } from '../../src/records/message.ts'
import { Fields, Refused, type SignedInCall } from '../answer.ts'
import { nameFor } from '../chat/friends.ts'
import type { Kind, Reading } from '../chat/kinds.ts'
import { bagTypes, claimOf, isEmptied, packetsOf, type Packet } from './packets.ts'
import { transfersOf, transferStates, type Transfer } from './transfers.ts'

/** A message keeps only which money it tells of. What a reader gets is made from the books, never from what a phone sent. */
interface Kept {
  packet_id?: number
  log_id?: number
  isStatus?: boolean
}

/**
 * Object() turns missing content into an empty object, so that reading the field has something to
 * work on.
 */
const idSent = ({ fields }: SignedInCall, name: string): number => new Fields(Object(fields.value('content'))).number(name)

/**
 * The status of 0 is only a start: envelopeKind.show replaces it with the reader's own.
 */
export const envelopeContent = (packet: Packet): EnvelopeContent => ({
  packet_id: packet.id,
  packet_memo: packet.memo,
  coin_name: packet.coin.name,
  status: 0,
  type: packet.type,
  note: packet.type === bagTypes.exclusive ? '的专属红包' : '',
  send_user_id: packet.senderId,
  to_uid: packet.receiverId,
})

export const transferContent = (transfer: Transfer): TransferContent => ({
  log_id: transfer.id,
  note: transfer.conversation.group ? `转账${transfer.amount}` : transfer.amount,
  memo: transfer.memo,
  coin_name: transfer.coin.name,
  coin_amount: transfer.amount,
  money: transfer.money,
  status: transfer.status,
  to_uid: transfer.receiverId,
  user_id: transfer.senderId,
  is_group: Number(Boolean(transfer.conversation.group)),
  type: transfer.conversation.group ? 1 : 2,
  is_valid: 1,
})

/**
 * The later fields override those of the spread. Any status other than received reads as money
 * given back.
 */
export const statusContent = (transfer: Transfer): TransferContent => ({
  ...transferContent(transfer),
  memo: transfer.status === transferStates.received ? '已收款' : '已退还',
  uuid: transfer.uuid,
  is_valid: 0,
})

/** The history has whole notes, in the words for its reader. */
function transferTexts({ world, readerId, conversation }: Reading, transfer: Transfer, isStatus: boolean): Partial<TransferContent> {
  const { senderId, receiverId, amount } = transfer
  const [payer, payee] = [senderId, receiverId].map(id => nameFor(world, readerId, id, conversation))
  // A bystander in a group gets both names and is told that there is nothing to collect.
  if (readerId !== senderId && readerId !== receiverId) return { note: `${payer}向${payee}转账`, memo: '你无需收款' }
  // In a group the payer's message says to whom the money goes, and the payee's status message
  // says from whom it came. Between two people the amount alone is enough.
  const note = conversation.group ? `${isStatus ? `来自${payer}的` : `向${payee}`}转账${amount}` : amount
  return { note }
}

export const envelopeKind: Omit<Kind, 'preview'> = {
  take(call, conversation): Kept {
    const packet = packetsOf(call.world).get(idSent(call, 'packet_id'))
    // Without a packet the left side is undefined and differs from the caller's id, so an unknown
    // packet and somebody else's get the same refusal, and packet is defined below.
    if (packet?.senderId !== call.user.id || packet.conversation !== conversation) throw new Refused('红包不存在')
    if (packet.isAnnounced) throw new Refused('该红包已发出')
    packet.isAnnounced = true
    return { packet_id: packet.id }
  },
  show({ world, conversation, message, readerId, isLive }) {
    const packet = packetsOf(world).get((message.content as Kept).packet_id ?? 0)
    if (!packet) return undefined
    const content = envelopeContent(packet)
    // Only an exclusive packet has a note, which is a bare suffix; the history puts the receiver's
    // name before it.
    if (content.note && !isLive) content.note = `给${nameFor(world, readerId, packet.receiverId!, conversation)}${content.note}`
    const isOver = packet.isExpired || isEmptied(packet)
    // The reader's own claim counts first: who has opened the packet sees 1 even when it is empty
    // or expired, others then see 2.
    return { ...content, status: claimOf(packet, readerId) ? 1 : isOver ? 2 : 0 }
  },
}

export const transferKind: Omit<Kind, 'preview'> = {
  take(call, conversation): Kept {
    const transfer = transfersOf(call.world).get(idSent(call, 'log_id'))
    if (transfer?.conversation !== conversation) throw new Refused('转账不存在')
    // The payee may speak only once the money is settled. While it waits, the payee falls under
    // the payer's rule below and is refused.
    const isStatus = call.user.id === transfer.receiverId && transfer.status !== transferStates.waiting
    // One message for each side: isAnswered bars a second from the payee, a uuid a second from the
    // payer.
    if (isStatus ? transfer.isAnswered : call.user.id !== transfer.senderId || transfer.uuid) throw new Refused('该转账消息不能发送')
    Object.assign(transfer, isStatus ? { isAnswered: true } : { uuid: call.fields.text('uuid') })
    return { log_id: transfer.id, isStatus }
  },
  show(reading) {
    const { log_id = 0, isStatus = false } = reading.message.content as Kept
    const transfer = transfersOf(reading.world).get(log_id)
    if (!transfer) return undefined
    const content = isStatus ? statusContent(transfer) : transferContent(transfer)
    // The texts are spread last so that they replace the plain note, and for a bystander the memo
    // too.
    return reading.isLive ? content : { ...content, ...transferTexts(reading, transfer, isStatus) }
  },
}
