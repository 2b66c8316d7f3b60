import type { ChatTransferDetail } from '@/records/chat-money'
import type { TransferContent } from '@/records/message'
import { isOn, type ServerNumber } from '@/records/reply'
import { transferKind } from './transfer-rules'

export const transferStates = { waiting: 0, received: 1, returned: 3 } as const

/** What a payee can make of a transfer. */
export type Outcome = typeof transferStates.received | typeof transferStates.returned

/** The second lines of the transfer's own bubble and of the payee's answer to it. */
export const settledMemos = {
  [transferStates.received]: { transfer: '已被接收', answer: '已收款' },
  [transferStates.returned]: { transfer: '已被退还', answer: '已退还' },
}

const memosFor = (status: ServerNumber) => settledMemos[isOn(status) ? transferStates.received : transferStates.returned]

/** What a transfer's own bubble says once it is settled. */
export const settledAs = (status: ServerNumber): Pick<TransferContent, 'status' | 'memo'> => ({ status, memo: memosFor(status).transfer })

/** The second line of a transfer that the server sends without one. */
export function missingMemo({ status, uuid }: TransferContent, isMine: boolean): string {
  // Only the payee's answer names another message.
  if (Number(status)) return memosFor(status)[uuid ? 'answer' : 'transfer']
  return isMine ? '你发起一笔转账' : '请收款'
}

interface Settled {
  log_id: ServerNumber
  /** Of the transfer's message. */
  uuid: string
  status: Outcome
  to_uid: ServerNumber
}

/** The content of the status message, for when the server's own hasn't arrived. */
export const statusContent = ({ amount, coin_name, send_user_id }: ChatTransferDetail, settled: Settled, isGroup: boolean): TransferContent => ({
  ...settled,
  ...transferKind(isGroup),
  note: String(amount),
  memo: settledMemos[settled.status].answer,
  coin_name,
  coin_amount: amount,
  user_id: send_user_id,
  is_valid: 0,
})
