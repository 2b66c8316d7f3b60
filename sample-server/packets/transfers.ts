/*
 * Holds money on its way from one person to another until it is received or goes back.
 * makeTransfer debits the payer at once and sets a timer for a day; settle ends the wait by
 * crediting one of the two sides. A transfer leaves the waiting state only once, which checkWaits
 * guards for settling and reminding alike.
 */
import { Refused } from '../answer.ts'
import { nameIn } from '../chat/friends.ts'
import { postMessage } from '../chat/messages.ts'
import { day } from '../time.ts'
import { credit, debit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import type { Gift } from './paying.ts'

/**
 * settle credits the payee for received and the payer for any other status.
 */
export const transferStates = { waiting: 0, received: 1, refunded: 2, returned: 3 }

type TransferOrder = Gift & { receiverId: number; /** In yuan. */ money: string }

export interface Transfer extends TransferOrder {
  id: number
  status: number
  time: number
  endTime?: number
  /** That of its message, once it stands in the conversation. */
  uuid?: string
  /** The payee's status message stands there too. */
  isAnswered?: boolean
}

export const transfersOf = defineState(() => new Map<number, Transfer>())

function checkWaits({ status }: Transfer): void {
  // Every end other than received is reported as returned.
  if (status !== transferStates.waiting) throw new Refused(status === transferStates.received ? '该转账已被接收' : '该转账已退还')
}

export function settle(world: World, transfer: Transfer, status: number): void {
  // Must come before the credit, or a second call would pay the same money again.
  checkWaits(transfer)
  const { senderId, receiverId, conversation, amount, coin } = transfer
  const side =
    status === transferStates.received
      ? { userId: receiverId, note: `来自${nameIn(world, senderId, conversation)}的转账`, kind: 'chat_transfer' }
      : { userId: senderId, note: '转账退款', kind: 'refund' }
  credit(world, { ...side, coin: coin.shortname, amount })
  Object.assign(transfer, { status, endTime: world.now() })
}

export function makeTransfer(world: World, order: TransferOrder): Transfer {
  const { senderId, receiverId, conversation, amount, coin } = order
  const note = `转账给${nameIn(world, receiverId, conversation)}`
  // The ledger entry lends the transfer its id and time. The debit comes first, so if it throws,
  // no transfer is recorded.
  const { id, time } = debit(world, { userId: senderId, coin: coin.shortname, amount, note, kind: 'chat_transfer' })
  const transfer: Transfer = { ...order, id, time, status: transferStates.waiting }
  transfersOf(world).set(id, transfer)
  // A transfer settled within the day is skipped, since settle would throw on it.
  world.after(day, () => transfer.status === transferStates.waiting && settle(world, transfer, transferStates.refunded))
  return transfer
}

export function remind(world: World, transfer: Transfer): void {
  // Only a waiting transfer can be called to mind; a settled one is refused with the reason.
  checkWaits(transfer)
  const { id, senderId, receiverId, conversation, uuid } = transfer
  const [send_user_name, get_user_name] = [senderId, receiverId].map(userId => nameIn(world, userId, conversation))
  const notice = { type: 'transfer', send_user: senderId, get_user: receiverId, send_user_name, get_user_name }
  postMessage(world, conversation, { senderId: 0, kind: 'system_v2', content: { ...notice, log_id: id, transfer_uuid: uuid } })
}
