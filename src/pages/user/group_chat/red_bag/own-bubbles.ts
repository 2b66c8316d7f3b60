import type { EnvelopeContent, TransferContent } from '@/records/message'
import type { ServerNumber } from '@/records/reply'
import { someMember } from '../conversation/money-notes'
import { bagTypes } from './packet-rules'

export interface PaidPacket {
  /** As the server made it. */
  content: EnvelopeContent
  to_user_id: ServerNumber
  /** For whom an exclusive one is. */
  get_user_nickname?: string
}

export interface PaidTransfer {
  content: TransferContent
  isGroup: boolean
  to_user_id: ServerNumber
  payeeName: string
  cost: string
  explanation: string
}

/** What the sender's own bubble shows of a red packet … */
export const ownPacket = ({ content, get_user_nickname }: PaidPacket, myId: ServerNumber): EnvelopeContent => ({
  ...content,
  send_user_id: myId,
  note: Number(content.type) === bagTypes.exclusive ? `给${get_user_nickname || someMember}的专属红包` : content.note,
})

/** … and of a transfer. */
export const ownTransfer = ({ content, isGroup, payeeName, cost, explanation }: PaidTransfer, myId: ServerNumber): TransferContent => ({
  ...content,
  user_id: myId,
  note: isGroup ? `向${payeeName}转账${cost}` : cost,
  memo: (content.note && explanation) || '你发起一笔转账',
})
