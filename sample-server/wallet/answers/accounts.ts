/*
 * Answers requests about the caller's coin accounts: the list of them, which ones it shows, the
 * figures of one, and their records. coinAccount turns a coin and the caller's balance into a row,
 * and the list and the single account both build on it. Hiding changes only the list, its sum and
 * the status flag; no balance is touched. Records come from the ledger purse by purse, with the
 * review of an entry joined on by entry id.
 */
import Big from 'big.js'
import type { CoinAccount } from '../../../src/records/wallet.ts'
import { exactSumBy } from '../../amounts.ts'
import { ok, pageOf, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { startOfDay, timeText } from '../../time.ts'
import { defineState } from '../../world.ts'
import { earningsOf, isEarning, isIncome, quotaOf, readAccount, reviewsOf } from '../accounts.ts'
import { amountText, coinNamed, readCoin, walletCoins, worthOf } from '../coins.ts'
import type { Coin } from '../data/coins.ts'
import { accountId, balanceOf, recordsOf, sumOf, type LedgerEntry, type Purse } from '../ledger.ts'

/**
 * Holds hidden accounts, so an account is shown until its owner hides it. Account ids are made
 * from user and coin, which lets one set serve all users of a world.
 */
const hiddenAccountsOf = defineState(() => new Set<number>())

const isShown = ({ world, user }: SignedInCall, coin: Coin): boolean => !hiddenAccountsOf(world).has(accountId(user.id, coin.id))
const priceText = ({ price, decimals }: Coin): string => Big(price).toFixed(decimals)

/**
 * The worth in `dollar` is cut, not rounded, to two decimals: 100 VQC at a price of 3 gives
 * 300.00.
 */
export function coinAccount({ world, user }: SignedInCall, coin: Coin): CoinAccount {
  const balance = balanceOf(world, user.id, coin.shortname)
  return {
    id: accountId(user.id, coin.id),
    coin_name: coin.name,
    shortname: coin.shortname,
    coin_icon: coin.icon,
    coin_type: coin.shortname === 'VT' ? '2' : '1',
    balance,
    coin_price_real: priceText(coin),
    dollar: worthOf(coin, balance),
  }
}

/**
 * Adds a sign to income only; any other amount goes out just as the entry holds it.
 */
const signed = (entry: LedgerEntry): string => (isIncome(entry) ? `+${entry.amount}` : entry.amount)

/**
 * Keyed by the `ex_type` of the request. 1 and 2 split the entries between them, while 3 to 5 pick
 * by kind and may overlap with either.
 */
const filters: Record<string, { label: string; fits(entry: LedgerEntry): boolean }> = {
  1: { label: '收入', fits: isIncome },
  2: { label: '支出', fits: entry => !isIncome(entry) },
  3: { label: '消费', fits: ({ kind }) => kind === 'payment' },
  4: { label: '转账', fits: ({ kind }) => kind === 'transfer' },
  5: { label: '收益', fits: isEarning },
}
const statusTexts = { 0: '待审核', 1: '成功', 2: '失败', '-1': '未通过' }

const recordsIn = (purse: Purse) =>
  signedIn(call => {
    const { fields, world, user } = call
    const filter = filters[fields.number('ex_type')]
    // A number without a filter leaves `filter` undefined, and then the whole purse is listed.
    const entries = recordsOf(world, user.id, readAccount(call, 'id').shortname, purse).filter(entry => filter?.fits(entry) ?? true)
    const { data, last_page } = pageOf(entries, fields, 15)
    const list = data.map(entry => {
      // Only some entries have a review. The rest count as succeeded, with no note, fee or
      // address; `as const` keeps the 1 narrow enough to index statusTexts.
      const { status, note = '', fee = '0.0000', address = '' } = reviewsOf(world).get(entry.id) ?? { status: 1 as const }
      const review = { status, status_text: statusTexts[status], review_note: note, poundage: fee, out_address: address }
      return { note: entry.note, num: signed(entry), addtime: timeText(entry.time), ...review }
    })
    return ok({ list, last_page, category: Object.fromEntries(Object.entries(filters).map(([value, { label }]) => [value, label])) })
  })

export const accountAnswers: Answers = {
  'wallet.asset_index': signedIn(call => {
    const { fields, world, user } = call
    const accounts = walletCoins(world).flatMap(coin => (isShown(call, coin) ? coinAccount(call, coin) : []))
    // Only the list is paged. The sum below runs over all shown accounts, so it stays the same
    // from page to page.
    const { data: list, last_page } = pageOf(accounts, fields)
    // Read apart from the list, so the VT figures are there even when that account is hidden.
    const { id, coin_name } = coinAccount(call, coinNamed(world, 'VT'))
    // Adds worths that are already cut to two decimals, so the sum matches the rows: 100 VT, 100
    // VQC and 80 GOLD give 100.00 + 300.00 + 40.00 = 440.00.
    const sum = exactSumBy(accounts, ({ dollar }) => dollar).toFixed(2)
    const purse = (name: Purse): string => balanceOf(world, user.id, 'VT', name)
    return ok({ list, last_page, wallert: { sum, id, coin_name, profit_balance: purse('profit'), store_income: purse('store') } })
  }),

  'newadd.shop_coin_list': signedIn(call => {
    // Short names are in capitals, hence the upper case. An empty search matches every coin.
    const wanted = call.fields.text('coin_name').toUpperCase()
    const coins = walletCoins(call.world).filter(({ name, shortname }) => name.includes(wanted) || shortname.includes(wanted))
    return ok(
      coins.map(coin => ({
        id: coin.id,
        coin_icon: coin.icon,
        coin_name: coin.name,
        coin_price_now: priceText(coin),
        status: Number(isShown(call, coin)),
      })),
    )
  }),

  'newadd.coin_show': signedIn(({ fields, world, user }) => {
    // Passing walletCoins widens the default choice of readCoin, so GOLD can be hidden too, while
    // SCORE is refused.
    const account = accountId(user.id, readCoin(world, fields.text('coin_id'), walletCoins(world)).id)
    const shows = fields.number('show_status') === 1
    // Adding or deleting twice changes nothing more, so a repeated request is harmless.
    hiddenAccountsOf(world)[shows ? 'delete' : 'add'](account)
    return ok(null, shows ? '已添加到钱包' : '已从钱包隐藏')
  }),

  'wallet.account_info': signedIn(call => {
    const { world, user } = call
    const coin = readAccount(call, 'id')
    const { shortname } = coin
    const { coin_name, balance, dollar } = coinAccount(call, coin)
    const total = (entries: LedgerEntry[]): string => amountText(coin, sumOf(entries))
    const earnings = earningsOf(world, user.id, shortname)
    // Counts income only, so spending from the store purse lowers its balance but not this total.
    const takings = total(recordsOf(world, user.id, shortname, 'store').filter(isIncome))
    return ok({
      wallet_info: {
        coin_id: coin.id,
        coin_name,
        shortname,
        balance,
        to_ptb: dollar,
        shop_coin_type: shortname === 'VT' ? '1' : '0',
        profit_balance: balanceOf(world, user.id, shortname, 'profit'),
        out_max_amount: quotaOf(world, user.id, 'wallet').total,
        token_max_amount: quotaOf(world, user.id, 'holding').total,
        withdraw: Number(shortname === 'VQC'),
        switch_internal: 1,
        send_outside: Number(shortname !== 'VT'),
        stock_right_out: Number(shortname === 'VQC'),
      },
      profit: {
        today_profit: total(earnings.filter(({ time }) => time >= startOfDay(world.now()))),
        total_profit: total(earnings),
        store_profit: takings,
      },
      store_get: { balance: balanceOf(world, user.id, shortname, 'store'), total_get: takings },
    })
  }),

  'wallet.transfer_record': recordsIn('balance'),
  'take.shop_income_log': recordsIn('store'),

  'money.walletLog': signedIn(({ fields, world, user }) => {
    const type = fields.text('type')
    // Compares with the type that would leave the entry out: 'reduce' drops income, 'add' drops
    // the rest, and any other text keeps both.
    const entries = recordsOf(world, user.id, 'SCORE').filter(entry => type !== (isIncome(entry) ? 'reduce' : 'add'))
    return ok(pageOf(entries.map(entry => ({ id: entry.id, memo: entry.note, createtime: entry.time, wallet: signed(entry) })), fields, 15))
  }),
}
