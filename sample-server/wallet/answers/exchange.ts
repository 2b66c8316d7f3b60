/*
 * Trades one wallet coin for another at the ratio of their prices, with a fee of one percent paid
 * in VQC. The quote and the trade both go through readPair, so they reckon the rate in the same
 * way, but the trade reads the prices afresh and may differ from an earlier quote.
 */
import Big from 'big.js'
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { readAccount } from '../accounts.ts'
import { coinNamed, cutFine, fineDecimals, readAmount, walletCoins } from '../coins.ts'
import type { Coin } from '../data/coins.ts'
import { balanceOf, credit, debitWithFee } from '../ledger.ts'
import { checkTradingPassword } from '../trading-password.ts'
import { coinAccount } from './accounts.ts'

const percent = '1'

/**
 * How many right coins one left coin buys, cut to four decimals: VT at 1 to VQC at 3 gives 0.3333,
 * and the other way 3.0000.
 */
const rateOf = (left: Coin, right: Coin): string => cutFine(Big(left.price).div(right.price))

function readPair(call: SignedInCall) {
  const [left, right] = [readAccount(call, 'left_wid'), readAccount(call, 'right_wid')]
  // Compares objects, not ids, so readAccount has to return the same object for the same coin.
  if (left === right) throw new Refused('请选择不同的币种')
  return { left, right, rate: rateOf(left, right), feeCoin: coinNamed(call.world, 'VQC') }
}

const coins = signedIn(call => ok(walletCoins(call.world).map(coin => coinAccount(call, coin))))

const quote = signedIn(call => {
  const { left, right, rate, feeCoin } = readPair(call)
  const balance = ({ shortname }: Coin): string => balanceOf(call.world, call.user.id, shortname)
  return ok({
    exchange_rate: rate,
    left: { balance: balance(left), shortname: left.shortname },
    right: { balance: balance(right), coin_price: right.price },
    fee_coin_price: feeCoin.price,
    fee_coin_name: feeCoin.name,
    fee_coin_shortname: feeCoin.shortname,
    feebalance: balance(feeCoin),
    exchange_fee: percent,
    exchange_fee_title: `${percent}%`,
  })
})

const exchange = signedIn(call => {
  const { fields, world, user } = call
  checkTradingPassword(user, fields.text('paypass'))
  const { left, right, rate, feeCoin } = readPair(call)
  const amount = readAmount(fields.text('out_money'), fineDecimals)
  // Uses the cut rate, so 100 VT bring 33.33 VQC and not 33.3333.
  const received = Big(amount).times(rate)
  // Stops a trade that would take coins and give none: 0.0001 VT at 0.3333 is cut to zero.
  if (Big(cutFine(received)).eq(0)) return refuse('兑换数量过低')
  // The fee follows the worth of what is received: 33.33 VQC at 3 is 99.99, one percent of it
  // 0.9999, and divided by the VQC price of 3 that makes 0.3333.
  const fee = cutFine(received.times(right.price).times(percent).div(100).div(feeCoin.price))
  const movement = { userId: user.id, note: `${left.name}兑换${right.name}`, kind: 'exchange', isFine: true }
  // The debit comes before the credit, so if it throws, nothing has been credited.
  debitWithFee(world, { ...movement, coin: left.shortname, amount }, { coin: feeCoin.shortname, amount: fee, note: '兑换手续费' })
  credit(world, { ...movement, coin: right.shortname, amount: cutFine(received) })
  return ok(null, '兑换成功')
})

export const exchangeAnswers: Answers = {
  'wallet.wallet_info': signedIn(call => {
    const [left, right] = [coinNamed(call.world, 'VQC'), coinNamed(call.world, 'VT')]
    return ok({ ex_left: coinAccount(call, left), ex_right: coinAccount(call, right), change: rateOf(left, right) })
  }),
  'wallet.wallet_list2': coins,
  'wallet.wallet_list3': coins,
  'wallet.change_finish': quote,
  'wallet.change_finish_v2': quote,
  'wallet.exchange': exchange,
  'wallet.exchange_v2': exchange,
}
