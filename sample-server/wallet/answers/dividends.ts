/*
 * Reports what the caller's dividends have paid out, as a summary, as a log for one coin, and
 * beside them the caller's quotas. Payouts hang under their dividend, so the answers first pick
 * the caller's dividends and then flatten or filter the payouts. Money totals add up the worth
 * kept on the payouts and don't ask for the coin's price.
 */
import { exactSumBy } from '../../amounts.ts'
import { ok, pageOf, signedIn, type Answers } from '../../answer.ts'
import { startOfDay, timeText } from '../../time.ts'
import { quotaOf } from '../accounts.ts'
import { coinNamed, cutFine, readCoin, walletCoins } from '../coins.ts'
import { dividendsOf, memoOf, type Dividend, type Payout } from '../dividends.ts'
import { sumOf } from '../ledger.ts'

/**
 * Rounds once, after the exact sum: two payouts worth 0.004 give 0.01, where rounding them first
 * would give 0.00.
 */
const worthOf = (payouts: Payout[]): string => exactSumBy(payouts, ({ worth }) => worth).toFixed(2)
const remainderOf = (dividends: Dividend[]): string => exactSumBy(dividends, ({ remaining }) => remaining).toFixed(2)

export const dividendAnswers: Answers = {
  'imchat.consume_refund_list': signedIn(({ fields, world, user }) => {
    const dividends = dividendsOf(world).filter(({ userId }) => userId === user.id)
    const today = (payouts: Payout[]): Payout[] => payouts.filter(({ time }) => time >= startOfDay(world.now()))
    // One row per dividend; nothing here merges two dividends in the same coin.
    const rows = dividends.map(({ coin, payouts }) => {
      // Hastened payouts are a part of `payouts`, so the acc_ figures are contained in the release
      // figures and must not be added to them.
      const hastened = payouts.filter(({ isHastened }) => isHastened)
      return {
        coin,
        coin_name: coinNamed(world, coin).name,
        release_num: cutFine(sumOf(payouts)),
        release_val: worthOf(payouts),
        today_coin_release_val: worthOf(today(payouts)),
        acc_release_val: worthOf(hastened),
        acc_day_release_val: worthOf(today(hastened)),
      }
    })
    // Taken from the dividends and not from the page of rows, so the totals don't depend on the
    // page asked for.
    const all = dividends.flatMap(({ payouts }) => payouts)
    const { data: list, last_page } = pageOf(rows, fields)
    const totals = { releases_total: worthOf(all), today_release_val: worthOf(today(all)), surplus_total: remainderOf(dividends) }
    return ok({ ...totals, out_quota: '0.00', list, last_page })
  }),

  'imchat.consume_refund_log': signedIn(({ fields, world, user }) => {
    const { shortname, icon, name } = readCoin(world, fields.text('coin'), walletCoins(world))
    const dividends = dividendsOf(world).filter(({ userId, coin }) => userId === user.id && coin === shortname)
    // Keeps the order of the dividends and of their payouts; no sorting by time takes place here.
    const payouts = dividends.flatMap(dividend => dividend.payouts)
    const rows = payouts.map(one => ({ memo: memoOf(one), createtime: timeText(one.time), num: `+${one.amount}`, coin_val: one.worth }))
    const { data, last_page } = pageOf(rows, fields, 15)
    const coin_data = { coin_icon: icon, coin_name: name }
    return ok({ coin_data, released_val: worthOf(payouts), surplus_val: remainderOf(dividends), list: { data }, last_page })
  }),

  'wallet.user_limit_quota': signedIn(({ fields, world, user }) => {
    const [wallet, holding] = [quotaOf(world, user.id, 'wallet'), quotaOf(world, user.id, 'holding')]
    // The type chooses only whose changes are listed, with the wallet as the fallback. Both totals
    // are sent either way.
    const { changes } = fields.number('type') === 2 ? holding : wallet
    const rows = changes.map(({ memo, amount, time }) => ({ memo, num: `+${amount}`, create_time: timeText(time) }))
    return ok({ quota: wallet.total, quota_max: holding.total, list: pageOf(rows, fields, 15) })
  }),
}
