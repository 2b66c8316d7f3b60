import type { TransferContent } from '@/records/message'
import { isOn } from '@/records/reply'
import { missingMemo } from '../red_bag/settlement'
import type { ChatEntry } from './entries'
import type { ConversationKind } from './kinds'

type Texts = Pick<TransferContent, 'note' | 'memo'>

/** Stands for a name until the server has told it. */
export const someMember = '群成员'

/** To those whom it concerns, a transfer always says how it stands. */
export function fillMemo(entry: ChatEntry, { isGroup }: ConversationKind, readerId: string): void {
  if (entry.type !== 'transfer' || entry.msg.memo) return
  if (!isGroup || entry.isMine || String(entry.msg.to_uid) === readerId) entry.msg.memo = missingMemo(entry.msg, entry.isMine)
}

export const collectedNote = ({ coin_amount = '' }: TransferContent, name: string): string => `来自${name}的转账${coin_amount}`

/** A live transfer in a group comes without names. This is what it says to one reader. */
export function groupTransferTexts(transfer: TransferContent, readerId: string, payer: string, payee: string): Texts {
  const { note = '', memo, is_valid, to_uid } = transfer
  if (String(to_uid) !== readerId) return { note: `${payer}向${payee}转账`, memo: '你无需收款' }
  return { note: isOn(is_valid) ? `向${payee}${note}` : collectedNote(transfer, payee), memo }
}
