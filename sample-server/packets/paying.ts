import Big from 'big.js'
import { Refused, type SignedInCall } from '../answer.ts'
import { peerOf, seatedIn } from '../chat/conversations.ts'
import { checkMayWrite } from '../chat/messages.ts'
import type { Conversation } from '../chat/state.ts'
import { readCoin } from '../wallet/coins.ts'
import type { Coin } from '../wallet/data/coins.ts'
import { accountId } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'

/** What red packets and transfers have in common. */
export interface Gift {
  conversation: Conversation
  senderId: number
  coin: Coin
  /** In the coin. */
  amount: string
  memo: string
}

/** Cut, as the composers show it. */
export const costOf = (coin: Coin, yuan: Big.BigSource): string => Big(yuan).div(coin.price).toFixed(coin.decimals, Big.roundDown)

/** Nobody pays for a message that they couldn't send afterwards. */
export function readPayment(call: SignedInCall): Omit<Gift, 'amount'> {
  const { world, fields, user } = call
  const { conversation, seat } = seatedIn(call)
  checkMayWrite(world, conversation, seat)
  checkTradingPassword(user, fields.text('paypass'))
  return { conversation, senderId: user.id, coin: readCoin(world, fields.text('coin_id')), memo: fields.text('memo').slice(0, 60) }
}

export function checkReceiver(id: number, { user }: SignedInCall, conversation: Conversation): number {
  if (id === user.id || !conversation.seats.has(id)) throw new Refused('收款人不在该会话中')
  return id
}

/** Whom the payer was shown is who gets it. Between two people, the payer's own id stands for nobody. */
export function readReceiver(call: SignedInCall, conversation: Conversation): number {
  const id = call.fields.number('to_user_id')
  const isNamed = Boolean(conversation.group) || (id !== 0 && id !== call.user.id)
  return checkReceiver(isNamed ? id : peerOf(conversation, call.user.id), call, conversation)
}

export const accountRecord = (userId: number, coin: Coin) => ({
  coin: coin.shortname,
  coin_name: coin.name,
  account_id: accountId(userId, coin.id),
})
