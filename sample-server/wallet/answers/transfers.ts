/*
 * Moves coins from the caller to another user or to an outside address. Both of these go through
 * send, which checks the password and the amount, takes amount and fee, and files a review under
 * the ledger entry; the caller of send then credits the payee or puts the review on hold. SCORE
 * goes its own way, without a fee but with an SMS code. Payee and address are checked before any
 * coins move.
 */
import Big from 'big.js'
import type { TransferInfo } from '../../../src/records/transfer.ts'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { smsOf } from '../../people/sms.ts'
import { faceOf, findUser, hideMobile, uidTitle, usersOf, type User } from '../../people/users.ts'
import { minute } from '../../time.ts'
import { readAccount, reviewsOf, type Review } from '../accounts.ts'
import { coinNamed, cutFine, fineDecimals, readAmount, readFineAmount, readCoin, walletCoins } from '../coins.ts'
import type { Coin } from '../data/coins.ts'
import { accountId, balanceOf, credit, debitWithFee, transfer } from '../ledger.ts'
import { checkTradingPassword } from '../trading-password.ts'

const inAppPercent = '1'
const outsidePercent = '2'
const leastCoins = '0.1'
const leastPoints = '10'
const timeToReview = minute

function findPayee({ fields, world, user }: SignedInCall): User | undefined {
  // Gives undefined only for an empty name. A name that matches nobody, or the sender, throws in
  // checkPayee.
  const text = fields.text('username')
  if (!text) return undefined
  return checkPayee(user, usersOf(world).find(one => [one.username, one.mobile, uidTitle(one)].includes(text)))
}

function checkPayee(sender: User, payee: User | undefined): User {
  if (!payee) throw new Refused('用户不存在')
  if (payee.id === sender.id) throw new Refused('不能转给自己')
  return payee
}

/** Every fee is paid in ecology points. The shop's points travel for nothing. */
function transferInfo({ world, user }: SignedInCall, coin: Coin, payee?: User): TransferInfo {
  const feeCoin = coinNamed(world, 'VQC')
  const isPoints = coin.shortname === 'SCORE'
  return {
    user: payee && { id: payee.id, avatar: faceOf(payee), username: payee.username, hide_mobile: hideMobile(payee.mobile) },
    account_id: accountId(user.id, coin.id),
    balance: balanceOf(world, user.id, coin.shortname),
    small_num: isPoints ? leastPoints : leastCoins,
    coin_name: coin.name,
    shortname: coin.shortname,
    fee_ratio: isPoints ? '0' : inAppPercent,
    poundage: outsidePercent,
    info_coin_price: coin.price,
    fee_coin_price: feeCoin.price,
    fee_coin_name: feeCoin.name,
    fee_coin_shortname: feeCoin.shortname,
    fee_balance: balanceOf(world, user.id, feeCoin.shortname),
    self_mobile: user.mobile,
    self_hide_mobile: hideMobile(user.mobile),
  }
}

/** Takes the amount and its fee out of the account that the request names. */
function send(call: SignedInCall, percent: string, note: string) {
  const { fields, world, user } = call
  checkTradingPassword(user, fields.text('paypass'))
  const coin = readAccount(call, 'account_id')
  // Takes up to eight decimals, so that a balance with a fine remainder can be sent whole.
  const amount = readFineAmount(fields.text('num'))
  if (Big(amount).lt(leastCoins)) throw new Refused('转出数量过低')

  // Worth of the amount, times the percentage, turned into VQC: 20 VT at 1 percent are worth 0.2,
  // and at a VQC price of 3 that is 0.0666…, rounded to 0.0667 or cut to 0.0666.
  const exactFee = Big(amount).times(coin.price).times(percent).div(100).div(coinNamed(world, 'VQC').price)
  const rounded = exactFee.toFixed(fineDecimals)
  // Who sends all they have pays the fee that still fits: cut, not rounded.
  const left = Big(balanceOf(world, user.id, 'VQC')).minus(coin.shortname === 'VQC' ? amount : 0)
  // Sending VQC shrinks what is left for the fee. Of 100 VQC, sending 99.00995 leaves 0.99005; the
  // rounded fee of 0.9901 wouldn't fit, but the cut one of 0.9900 does.
  const isAll = left.lt(rounded) || Big(amount).eq(balanceOf(world, user.id, coin.shortname))
  const fee = isAll ? cutFine(exactFee) : rounded

  const movement = { coin: coin.shortname, amount, kind: 'transfer', isFine: true }
  const entry = debitWithFee(world, { ...movement, userId: user.id, note }, { coin: 'VQC', amount: fee, note: '转账手续费' })
  const review: Review = { status: 1, fee }
  // The map and the returned value share one object, so a later change to the review shows up in
  // the account's records.
  reviewsOf(world).set(entry.id, review)
  return { movement, review }
}

export const transferAnswers: Answers = {
  'wallet.transfer_info': signedIn(call => {
    const { fields, world } = call
    const coin = readCoin(world, fields.text('coin_id'), walletCoins(world))
    // Type 2 asks for no payee, so a name in the request isn't looked up.
    return ok(transferInfo(call, coin, fields.number('type') === 2 ? undefined : findPayee(call)))
  }),

  'wallet.score_transfer_info': signedIn(call => ok(transferInfo(call, coinNamed(call.world, 'SCORE'), findPayee(call)))),

  'wallet.transfer_in': signedIn(call => {
    const { fields, world, user } = call
    const payee = checkPayee(user, findUser(world, fields.number('to_uid')))
    const { movement } = send(call, inAppPercent, `转账给${payee.nickname}`)
    // The movement brings the same coin and amount, so the payee gets the full amount and the fee
    // falls on the sender alone.
    credit(world, { ...movement, userId: payee.id, note: `来自${user.nickname}的转账` })
    return ok(null, '转出成功')
  }),

  'wallet.transfer_out': signedIn(call => {
    const address = call.fields.text('address')
    if (!/^[\da-z]{16,128}$/i.test(address)) return refuse('钱包地址不正确')
    // Has to come before send, which already takes the coins.
    if (readAccount(call, 'account_id').shortname === 'VT') return refuse('该币种不支持站外转账')
    const { review } = send(call, outsidePercent, '站外转账')
    // send files the review as succeeded; this sets it to pending and adds the address. The timer
    // below later changes the same object to succeeded.
    Object.assign(review, { status: 0, address })
    call.world.after(timeToReview, () => (review.status = 1))
    return ok(null, '转出成功')
  }),

  'wallet.score_transfer_in': signedIn(({ fields, world, user }) => {
    const payee = checkPayee(user, findUser(world, fields.number('user_id')))
    checkTradingPassword(user, fields.text('paypass'))
    // Whole points only: '10.0' passes and becomes '10', while '10.5' is refused.
    const amount = readAmount(fields.text('num'), 0)
    if (Big(amount).lt(leastPoints)) return refuse('转出数量过低')
    if (Big(amount).gt(balanceOf(world, user.id, 'SCORE'))) return refuse('余额不足')
    // Comes after the other checks, so a code is handed in only when the rest of the request
    // holds.
    if (!smsOf(world).accept(user.mobile, 'score_transfer_in', fields.text('code'))) return refuse('验证码不正确')
    const from = { userId: user.id, note: `转账给${payee.nickname}` }
    // Files no review, so nothing here sets a fee or a pending state for this entry.
    transfer(world, { coin: 'SCORE', amount, kind: 'transfer', from, to: { userId: payee.id, note: `来自${user.nickname}的转账` } })
    return ok(null, '转出成功')
  }),
}
