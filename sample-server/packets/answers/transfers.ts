/*
 * Handles transfers from one user to another: making them, showing them, taking or returning the
 * money, and reminding the receiver. Each answer about an existing transfer goes through
 * transferNamed with the parts that may use it: both sides may look, only the receiver settles and
 * only the sender reminds.
 */
import Big from 'big.js'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { nameFor } from '../../chat/friends.ts'
import { timeText } from '../../time.ts'
import { readAmount } from '../../wallet/coins.ts'
import { statusContent, transferContent } from '../contents.ts'
import { limits } from '../data/limits.ts'
import { accountRecord, costOf, readPayment, readReceiver } from '../paying.ts'
import { makeTransfer, remind, settle, transfersOf, transferStates, type Transfer } from '../transfers.ts'

/** Only for those who have one of these parts in it. */
function transferNamed({ world, fields, user }: SignedInCall, ...parts: ('senderId' | 'receiverId')[]): Transfer {
  const transfer = transfersOf(world).get(fields.number('log_id'))
  // Having none of the given parts is refused like an unknown id, so the answer doesn't tell
  // whether the transfer exists.
  if (!transfer || !parts.some(part => transfer[part] === user.id)) throw new Refused('转账不存在')
  return transfer
}

/**
 * Builds the answers for receiving and refusing, which differ in the target status and the closing
 * word.
 */
const settling = (status: number, word: string) =>
  signedIn(call => {
    const transfer = transferNamed(call, 'receiverId')
    // Must run before statusContent, which is built from the transfer after settling.
    settle(call.world, transfer, status)
    return ok(statusContent(transfer), word)
  })

export const transferAnswers: Answers = {
  'imchat.chat_transfer': signedIn(call => {
    const payment = readPayment(call)
    const money = readAmount(call.fields.text('total_money'), limits.transfer_decimal_count)
    // Both limits are compared with the entered money, before costOf works out the amount; a value
    // equal to either limit is accepted.
    if (Big(money).lt(limits.one_transfer_min_money)) return refuse(`最小转账金额：${limits.one_transfer_min_money}`)
    if (Big(money).gt(limits.one_transfer_max_money)) return refuse(`可转账的最大金额为${limits.one_transfer_max_money}`)
    const receiverId = readReceiver(call, payment.conversation)
    const transfer = makeTransfer(call.world, { ...payment, receiverId, money, amount: costOf(payment.coin, money) })
    return ok(transferContent(transfer), '转账成功')
  }),

  'imchat.transfer_detail': signedIn(call => {
    const { world, user } = call
    // The status is also the index into the notes below, so the states have to stay within 0 to 3
    // in that sequence: 1 picks the note for received money.
    const { status, amount, coin, senderId, receiverId, conversation, memo, time, endTime } = transferNamed(call, 'senderId', 'receiverId')
    // The receiver reads the notes addressed to themselves, the sender reads them with the
    // receiver's name.
    const payee = receiverId === user.id ? '你' : nameFor(world, user.id, receiverId, conversation)
    return ok({
      ...accountRecord(user.id, coin),
      status,
      status_note: [`待${payee}收款`, `${payee}已收款`, '超过24小时未收款，已退还', `${payee}已退还`][status]!,
      amount,
      send_user_id: senderId,
      transfer_note: memo,
      create_time: timeText(time),
      end_time: endTime ? timeText(endTime) : '',
    })
  }),

  'imchat.transfer_receive': settling(transferStates.received, '收款成功'),

  'imchat.transfer_refuse': settling(transferStates.returned, '已退还'),

  'imchat.transfer_remind': signedIn(call => {
    remind(call.world, transferNamed(call, 'senderId'))
    return ok(null, '已提醒')
  }),
}
