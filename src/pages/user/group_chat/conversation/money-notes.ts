import type { TransferContent } from '@/records/message'
import { isOn } from '@/records/reply'

type Texts = Pick<TransferContent, 'note' | 'memo'>

/** Stands for a name until the server has told it. */
export const someMember = '群成员'

/** A live transfer in a group comes without names. This is what it says to one reader. */
export function groupTransferTexts(transfer: TransferContent, readerId: string, payer: string, payee: string): Texts {
  const { note, memo, coin_amount = '', is_valid, to_uid, user_id } = transfer
  if (String(to_uid) === readerId) return { note: isOn(is_valid) ? `向${payee}${note}` : `来自${payee}的转账${coin_amount}`, memo }
  // The payer wants to read whether it was accepted or returned.
  const isAnswerToReader = String(user_id) === readerId && !isOn(is_valid)
  return { note: `${payer}向${payee}转账`, memo: isAnswerToReader ? memo : '你无需收款' }
}
