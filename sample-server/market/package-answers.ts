/*
 * Answers the calls about points packages and the income they bring: the overview, activation, the
 * income log, the bonus list and the packages themselves. Sums are worked out anew on each call
 * from the ledger and the package list, so there is no running total to keep in step. Only
 * activation changes anything, and it leaves the charge and the releases to activate. Bonuses are
 * made up once, when the module loads, and are the same for all worlds.
 */
import Big from 'big.js'
import type { MillOrder } from '../../src/records/earnings.ts'
import { adIncomeOf } from '../ads/views.ts'
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { cast } from '../people/data/cast.ts'
import { day, startOfDay } from '../time.ts'
import { earningsOf } from '../wallet/accounts.ts'
import { coinNamed, cutFine } from '../wallet/coins.ts'
import { balanceOf, recordsOf, sumOf, type LedgerEntry } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import type { World } from '../world.ts'
import { activate, packagesOf, releaseDays, unreleased, type Package } from './packages.ts'
import { chance } from './prices.ts'

const picture = '/imgs/package/gift.png'
const incomeTypes = { 0: '全部', 1: '储存池收益', 2: '分红奖励', 5: '广告收益' }
/**
 * Type 0 is missing on purpose of the filter below: without a kind, all income passes.
 */
const kindOfType: Record<number, string> = { 1: 'release', 2: 'dividend', 5: 'advert' }
const ranks = ['合伙人', '股东', '董事']

/** Last week's bonuses. */
const bonuses = cast.slice(0, 18).map(({ nickname }, place) => {
  // The first two places get rank 3, the next five rank 2 and the rest rank 1.
  const rank = place < 2 ? 3 : place < 7 ? 2 : 1
  // The square sets the ranks well apart, with a base of 40, 160 or 360, to which chance adds a
  // varying part.
  return { rank, username: nickname, amount: cutFine(rank ** 2 * 40 + chance(place, 5) * 30) }
})

const total = (entries: { amount: string }[]): string => cutFine(sumOf(entries))
const ownPackages = ({ world, user }: SignedInCall): Package[] => packagesOf(world).filter(({ userId }) => userId === user.id)

/** A tenth of all activations goes into the pool. */
const bonusPool = (world: World): string =>
  cutFine(sumOf(packagesOf(world).flatMap(({ activatedAt, total: amount }) => (activatedAt ? { amount } : []))).div(10).plus(1280))

function millOrder(world: World, mill: Package): MillOrder {
  const coin = coinNamed(world, mill.coin)
  // The end is tested before the activation, because an ended package still has its activatedAt: 0
  // is waiting, 1 releasing, 2 ended.
  return {
    id: mill.id,
    status: mill.endedAt ? 2 : mill.activatedAt ? 1 : 0,
    mill_info: { name: mill.name, icon_main: picture },
    giving_money: mill.worth,
    need_release_num: mill.total,
    last_release_num: unreleased(mill),
    active_coin_name: coin.name,
    active_coin_shortname: coin.shortname,
    active_coin_balance: balanceOf(world, mill.userId, mill.coin),
    tips: `<p>激活将扣除 <b>${mill.worth}</b> ${coin.name}，激活后不可撤销。</p><p>收益自次日起分 ${releaseDays} 天释放到生态积分账户。</p>`,
    active_time: mill.activatedAt ?? 0,
    endtime: mill.endedAt ?? 0,
  }
}

export const packageAnswers: Answers = {
  'wallet.vq_index': signedIn(call => {
    const { fields, world, user } = call
    const coin = coinNamed(world, 'VQC')
    // Entries from the very start of the day count as today's.
    const today = (entries: LedgerEntry[]): string => total(entries.filter(({ time }) => time >= startOfDay(world.now())))
    const [income, gold] = [earningsOf(world, user.id, 'VQC'), earningsOf(world, user.id, 'GOLD')]
    const { settled, waiting } = adIncomeOf(world, user.id)
    const { data, last_page } = pageOf(ownPackages(call), fields)
    return ok({
      profit_coin_name: coin.name,
      today_income: today(income),
      income_total: total(income),
      today_income_ptg: cutFine(Big(today(income)).times(coin.price)),
      found_info: { num: bonusPool(world) },
      today_income_jin: today(gold),
      income_total_jin: total(gold),
      mill_ad_profit: { surplus: waiting, get: settled },
      my_mill_list: data.map(mill => millOrder(world, mill)),
      last_page,
    })
  }),

  'wallet.active_mill': signedIn(call => {
    checkTradingPassword(call.user, call.fields.text('paypass'))
    // The search covers the user's own packages alone, so the id of somebody else's is answered as
    // unknown.
    const mill = ownPackages(call).find(({ id }) => id === call.fields.number('mill_order_id'))
    if (!mill) return refuse('积分包不存在')
    // Without this check a second call would charge the worth again and start a second chain of
    // releases on the same package.
    if (mill.activatedAt) return refuse('积分包已激活')
    activate(call.world, mill)
    return ok(null, '激活成功')
  }),

  'wallet.release_log': signedIn(call => {
    const { fields, world, user } = call
    const income = earningsOf(world, user.id, 'VQC')
    // Leaving out the kind compares each entry with itself and so keeps them all.
    const ofKind = (wanted: string | undefined): LedgerEntry[] => income.filter(({ kind }) => kind === (wanted ?? kind))
    // A package id takes precedence over the type, and an id that the user doesn't own gives an
    // empty log instead of a refusal.
    const entries = fields.has('mill_id')
      ? (ownPackages(call).find(({ id }) => id === fields.number('mill_id'))?.releases ?? [])
      : ofKind(kindOfType[fields.number('type')])
    const { data, last_page } = pageOf(entries, fields, 15)
    // The sums cover the whole income, whatever type, package or page the log shows.
    return ok({
      balance_info: { balance_keyong: total(income) },
      pool_info: {
        coin_name: coinNamed(world, 'VQC').name,
        pool_release_balance_title: total(ofKind('release')),
        pool_fund_balance_title: total(ofKind('dividend')),
        reward_balance_title: total(recordsOf(world, user.id, 'VT').filter(({ kind }) => kind === 'reward')),
      },
      types: incomeTypes,
      log_list: data.map(({ note, amount, time }) => ({ memo: note, ex_uid_title: '', money: `+${amount}`, create_time: time })),
      last_page,
    })
  }),

  'wallet.fund_log': ({ fields, world }) => {
    // Type 0 falls back to the bonus's own rank, so every bonus passes.
    const { data, last_page } = pageOf(bonuses.filter(({ rank }) => rank === (fields.number('type') || rank)), fields, 15)
    const create_time = startOfDay(world.now()) - 3 * day
    // Ranks count from 1 and the list of titles from 0, so rank 3 reads the last title.
    const log_list = data.map(({ username, rank, amount }) => ({ username, level_name: ranks[rank - 1]!, money: amount, create_time }))
    // The pool is 1280 plus a tenth of all activated totals: with 400 points activated it shows
    // 1320. The sum of bonuses ignores the chosen rank.
    return ok({ fund_info: { num: bonusPool(world), total_num: total(bonuses) }, log_list, last_page })
  },

  'wallet.vq_mill_list': signedIn(call => {
    const { data, last_page } = pageOf(ownPackages(call), call.fields)
    // Packages that haven't been activated are listed too, with the time at which they were
    // granted.
    const list = data.map(({ name, worth, grantedAt }) => ({
      mill_info: { title: name, icon_main: picture, price_title: worth },
      addtime: grantedAt,
    }))
    return ok({ list, last_page })
  }),
}
