/*
 * Answers the withdrawal pages and the moves between a user's purses. Each withdrawal first
 * settles its source, by the account named or by the endpoint, then `withdraw` checks the
 * receiving account and the password and hands over to `payOut`. Moving share money takes the same
 * fee but skips the review, and moving shop income is a plain transfer. The page figures come from
 * the same `sources` that set the terms, so shown and charged terms agree.
 */
import Big from 'big.js'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { timeText } from '../time.ts'
import { readAccount, reviewsOf } from '../wallet/accounts.ts'
import { coinNamed, readAmount, readFineAmount } from '../wallet/coins.ts'
import { accountId, balanceOf, credit, recordsOf, transfer } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import type { World } from '../world.ts'
import { payOut, sources, takeWithFee, type Source } from './payouts.ts'
import { kinds, receivingAccount } from './receiving.ts'

const note = '提现申请提交后由平台审核，审核通过后 1-3 个工作日到账。手续费在提交时扣除，未通过的申请将连同手续费一并退回。'
/**
 * A status of -1 finds its text because a number used as a key becomes the string "-1".
 */
const statusTexts = { 0: '审核中', 1: '已到账', 2: '打款失败', '-1': '未通过' }

/** Account 0 is a shop's income. Who names none means what they can spend. */
function readSource(call: SignedInCall): Source {
  // Looks at the text first, so that a missing id isn't taken for account 0.
  if (!call.fields.text('account_id')) return sources.spending
  if (call.fields.number('account_id') === 0) return sources.income
  const { shortname } = readAccount(call, 'account_id')
  // The search leaves out income and share money: both are in VT too, and a VT account means the
  // spending balance.
  const source = [sources.spending, sources.ecology].find(({ coin }) => coin === shortname)
  if (!source) throw new Refused('该币种暂不支持提现')
  return source
}

function readMethod({ fields, world, user }: SignedInCall) {
  const type = kinds.findIndex(({ code }) => code === fields.text('type'))
  if (type < 0) throw new Refused('请选择提现方式')
  // The account is undefined while this kind isn't bound. `payeeOf` shows that as id 0, `withdraw`
  // refuses it.
  return { name: kinds[type]!.name, account: receivingAccount(world, user.id, type) }
}

function payeeOf(call: SignedInCall) {
  const { name, account } = readMethod(call)
  return { type_name: name, id: account?.id ?? 0, account: account?.bank_account, name: account?.real_name }
}

function figuresOf({ world, user }: SignedInCall, { coin, purse, feeCoin }: Source) {
  const { name, price } = coinNamed(world, feeCoin)
  return { balance: balanceOf(world, user.id, coin, purse), fee_coin_name: name, fee_coin_price: price }
}

function shareFigures(call: SignedInCall) {
  const { world, user } = call
  const figures = figuresOf(call, sources.share)
  // An empty purse is sent as the number 0, any other balance as it comes from the ledger.
  const balance = Big(figures.balance).eq(0) ? 0 : figures.balance
  return { ...figures, balance, vqcnum: balanceOf(world, user.id, 'VQC'), paypass_status: Number(Boolean(user.tradingPassword)) }
}

/** What the share money lacks of the least that can be withdrawn. */
export function shareMoneyMissing(world: World, userId: number): string {
  const { least, coin, purse } = sources.share
  // With 4 in the purse and a least of 10, 6.00 is missing; from 10 upwards the answer is "0".
  const missing = Big(least).minus(balanceOf(world, userId, coin, purse))
  return missing.gt(0) ? missing.toFixed(2) : '0'
}

function withdraw(call: SignedInCall, source: Source) {
  const { fields, world, user } = call
  const amount = readFineAmount(fields.text('amount'))
  const { name, account } = readMethod(call)
  if (!account) return refuse(`请先绑定${name}收款账户`)
  // The page sends the account it has shown. It must be the one bound now for this kind, or the
  // money could go elsewhere than the user saw.
  if (account.id !== fields.number('bank_id')) return refuse('收款账户与提现方式不符')
  checkTradingPassword(user, fields.text('paypass'))
  // Without a verdict the payout counts as paid after its minute. The least amount is checked in
  // there, before anything is taken.
  payOut(world, { userId: user.id, source, amount, note: `提现到${name}` }, account.bank_account)
  return ok(null, '申请成功')
}

const methods = signedIn(({ world, user }) =>
  ok({ list: kinds.map(({ code, name }, type) => ({ id: receivingAccount(world, user.id, type)?.id ?? 0, val: code, type: name })) }),
)

const incomeInfo = signedIn(({ world, user }) =>
  ok({ left_coin_name: '营业收入', right_coin_name: coinNamed(world, 'VT').name, shop_income: balanceOf(world, user.id, 'VT', 'store') }),
)

const moveIncome = signedIn(({ fields, world, user }) => {
  const amount = readFineAmount(fields.text('amount'))
  // Comes before the transfer, so a wrong password moves nothing.
  checkTradingPassword(user, fields.text('paypass'))
  const side = { userId: user.id, note: '营业收入划转' }
  // `to` names no purse, unlike `from`, which takes from the shop's income.
  transfer(world, { coin: 'VT', amount, kind: 'transfer', isFine: true, from: { ...side, purse: 'store' }, to: side })
  return ok(null, '划转成功')
})

export const withdrawalAnswers: Answers = {
  'money.walletRule': () => ok({ methods: kinds.map(({ code }) => code) }),
  'wallet.withdraw_bank_list': methods,
  'wallet.withdraw_bank_list2': methods,

  'wallet.withdraw_data': signedIn(call => {
    const { world, user } = call
    const source = readSource(call)
    const coin = coinNamed(world, source.coin)
    // Comparing the objects works because `readSource` hands out the entries of `sources`
    // themselves. The coin wouldn't do, since three sources share VT.
    const isIncome = source === sources.income
    return ok({
      ...payeeOf(call),
      ...figuresOf(call, source),
      coin_name: coin.name,
      fee: source.percent,
      fee_coin_balance: balanceOf(world, user.id, source.feeCoin),
      min_without: source.least,
      note,
      account_id: isIncome ? 0 : accountId(user.id, coin.id),
      transfer_status: Number(isIncome),
    })
  }),
  'money.withdraw_v2': signedIn(call => withdraw(call, readSource(call))),
  /** It names no account: only one of the ecology coins may be withdrawn. */
  'money.act_withdraw': signedIn(call => withdraw(call, sources.ecology)),

  'company.shop_income_transfer_data': incomeInfo,
  'company.shop_income_transfer_data_v2': incomeInfo,
  'company.shop_income_transfer': moveIncome,
  'company.shop_income_transfer_v2': moveIncome,

  'wallet.withdraw_data2': signedIn(call =>
    ok({ ...payeeOf(call), ...shareFigures(call), fee: sources.share.percent, min_without: sources.share.least, tips: note }),
  ),
  'money.withdraws2': signedIn(call => withdraw(call, sources.share)),

  'money.withdrawLog2': signedIn(({ fields, world, user }) => {
    // Refunds and transfers lie in the same purse under other kinds, and stay out of this log.
    const entries = recordsOf(world, user.id, 'VT', 'share').filter(({ kind }) => kind === 'withdrawal')
    const rows = entries.map(({ id, note, time, amount }) => {
      // An entry without a review counts as paid.
      const status = reviewsOf(world).get(id)?.status ?? 1
      // Debits carry a minus sign, which the page gets without: "-20.00" becomes "20.00".
      return { id, note, addtime: timeText(time), num: amount.replace('-', ''), status, status_txt: statusTexts[status] }
    })
    return ok(pageOf(rows, fields, 15))
  }),

  'wallet.share_money_transfer_info': signedIn(call => {
    const { name, icon } = coinNamed(call.world, 'VT')
    return ok({ ...shareFigures(call), fee_ratio: sources.share.percent, min_num: sources.share.least, out_coin_name: name, icon })
  }),
  'wallet.share_money_transfer': signedIn(({ fields, world, user }) => {
    // The kind replaces the default "withdrawal", which keeps this move out of the withdrawal log.
    const moved = { userId: user.id, amount: readAmount(fields.text('num')), note: '红包转出', kind: 'transfer' }
    checkTradingPassword(user, fields.text('paypass'))
    // Has to come before the credit: if the amount is too low or can't be covered, it throws and
    // nothing is paid in.
    takeWithFee(world, { ...moved, source: sources.share })
    // The full amount arrives, as the fee was taken in VQC. With no purse named, it doesn't go
    // back to the share money.
    credit(world, { ...moved, coin: 'VT', note: '红包转入' })
    return ok(null, '转出成功')
  }),
}
