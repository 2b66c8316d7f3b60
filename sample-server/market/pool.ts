/*
 * Answers the calls of the coin pool, where users mint a coin with consumption points or smash it
 * to get points back. Each trade is settled at the current price, and book then moves that price
 * and records the trade, so the next one meets a new price. The charts and sums read the same
 * history. Trades from before the world began are computed on demand and never stored.
 */
import Big from 'big.js'
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { minute, startOfDay, timeText } from '../time.ts'
import { coinNamed, cutFine, fineDecimals, readFineAmount } from '../wallet/coins.ts'
import type { Coin } from '../wallet/data/coins.ts'
import { balanceOf, credit, debit, sumOf } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import type { World } from '../world.ts'
import {
  candlesOf,
  chance,
  changeOf,
  destroyed,
  historyOf,
  lastDayOf,
  minted,
  priceAt,
  readTradedCoin,
  smashed,
  tradedCoins,
  type Trade,
} from './prices.ts'

const fee_info = { buy_fee_ratio: '2', sell_fee_ratio: '5' }
const max_ecological_points = '1000'
/**
 * A percentage of the user's balance for a single sale: who holds 200 can smash 100 at once.
 */
const max_bottom_pool_sales = '50'
/** The consumption points in each pool when a world begins. A trade moves the price by its share of them. */
const depth = 200_000

/** The latest first. */
function tradesOf(world: World, coin: Coin): Trade[] {
  const { since, trades } = historyOf(world)
  const earlier = Array.from({ length: 120 }, (_, place) => {
    // Each place lies about seven minutes further back than the one before, and the final 1 keeps
    // even the newest before the world's beginning.
    const time = since - Math.ceil((place + chance(place, 1)) * 7 * minute) - 1
    const price = priceAt(world, coin, time).toFixed(4)
    // Of the six equally likely entries three are minted, two smashed and one destroyed.
    const type = [minted, smashed, minted, destroyed, minted, smashed][Math.floor(chance(place, coin.id) * 6)]!
    // The added 0.5 keeps an amount from being zero.
    return { coinId: coin.id, type, amount: cutFine(chance(place, 2) * (type === destroyed ? 6 : 150) + 0.5), price, priceAfter: price, time }
  })
  // Recorded trades are appended, so they are turned round to put the latest first. The filter
  // returns a new array, and the history itself keeps its order.
  return [...trades.filter(({ coinId }) => coinId === coin.id).reverse(), ...earlier]
}

function book(world: World, coin: Coin, type: number, amount: string, yuan: Big): void {
  // The old price must be read before the coin changes, because the record shows both the price of
  // the deal and the one after it.
  const { price } = coin
  // The sign of yuan gives the direction: 1000 paid in is 0.5% of the depth and lifts a price of 3
  // to 3.015.
  const moved = Big(price).times(yuan.div(depth).plus(1))
  // Rounding follows the direction of the trade, so even a tiny one moves the price instead of
  // vanishing in the last decimal.
  coin.price = moved.toFixed(fineDecimals, type === minted ? Big.roundUp : Big.roundDown)
  historyOf(world).trades.push({ coinId: coin.id, type, amount, price, priceAfter: coin.price, time: world.now() })
}

const afterFee = (amount: string, percent: string): Big => Big(amount).times(Big(100).minus(percent)).div(100)

function poolCoin({ world, user }: SignedInCall, { shortname, name, icon, price }: Coin) {
  return { shortname, coin_name: name, icon, balance: balanceOf(world, user.id, shortname), coin_price: price }
}

export const poolAnswers: Answers = {
  'wallet.pool_data_center': ({ fields, world }) => {
    const coin = readTradedCoin(world, fields.text('coin_id'))
    const today = tradesOf(world, coin).filter(({ time }) => time >= startOfDay(world.now()))
    const amountOf = (kind: number): string => cutFine(sumOf(today.filter(({ type }) => type === kind)))
    // Only recorded trades count here, since the depth is already what the pool held when the
    // world began. Minting adds points, and the other types take them out.
    const flow = historyOf(world)
      .trades.filter(({ coinId }) => coinId === coin.id)
      .map(({ type, amount, price }) => ({ amount: Big(amount).times(price).times(type === minted ? 1 : -1).toFixed() }))
    const { high, low, volume } = lastDayOf(world, coin)
    return ok({
      score_coin: tradedCoins(world).map(({ id, name }) => ({ id, coin_name: name })),
      coin: { coin_name: coin.name, price: cutFine(coin.price), coin_price_change: changeOf(world, coin) },
      pool: {
        ptb_coin_name: coinNamed(world, 'VT').name,
        ptb_amount: sumOf(flow).plus(depth).toFixed(2),
        day_destroy_amount: amountOf(destroyed),
        day_cast_amount: amountOf(minted),
        day_smash_amount: amountOf(smashed),
      },
      trade: { max_price: cutFine(high), min_price: cutFine(low), trade_amount: volume.toFixed(2) },
    })
  },

  /** The id of a candle is the second in which it began. */
  'wallet.trade_kline': ({ fields, world }) => {
    const createlist = candlesOf(world, readTradedCoin(world, fields.text('coin_id')), fields.number('type'), fields.number('id'))
    // The last candle is still running, so the one before it becomes max_id, and the next call
    // gets the running one again. With fewer than two candles the caller's own id goes back.
    const lastFinished = createlist.at(-2)
    return ok({ createlist, max_id: lastFinished ? lastFinished.timestamp / 1000 : fields.number('id') })
  },

  'wallet.pool_trade_log': ({ fields, world }) => {
    const trades = tradesOf(world, readTradedCoin(world, fields.text('coin_id')))
    const rows = trades.map(({ type, price, amount, time }) => ({
      type,
      price: cutFine(price),
      pool_total_amount: amount,
      add_time: timeText(time).slice(5, 16),
    }))
    return ok(pageOf(rows, fields, 15))
  },

  'newadd.pool_coin_list': ({ world }) =>
    ok({
      score_coin: tradedCoins(world).map(coin => ({
        coin_name: coin.name,
        coin_price_now: cutFine(coin.price),
        coin_price_change: changeOf(world, coin),
        in_coin: coin.shortname,
        out_coin: 'VT',
      })),
    }),

  'newadd.pool_trade_data_v2': signedIn(call => {
    const { fields, world } = call
    const isSale = fields.text('type') === 'sell'
    // The traded coin goes out in a sale and comes in otherwise, so its field in the request
    // changes with the type.
    const coin = poolCoin(call, readTradedCoin(world, fields.text(isSale ? 'out_coin' : 'in_coin')))
    const money = poolCoin(call, coinNamed(world, 'VT'))
    const pair = isSale ? { out_coin: coin, in_coin: money } : { out_coin: money, in_coin: coin }
    return ok({ trade_status: 1, ...pair, fee_info, max_ecological_points, max_bottom_pool_sales })
  }),

  'newadd.pool_buy_v2': signedIn(({ fields, world, user }) => {
    checkTradingPassword(user, fields.text('paypass'))
    const coin = readTradedCoin(world, fields.text('in_coin'))
    const paid = readFineAmount(fields.text('buy_money'))
    if (Big(paid).gt(max_ecological_points)) return refuse(`最多铸造${max_ecological_points}`)
    // The fee comes off before the conversion: 300 paid leaves 294, which at a price of 3 gives 98
    // coins.
    const amount = cutFine(afterFee(paid, fee_info.buy_fee_ratio).div(coin.price))
    // Too small a payment would be cut to zero coins; it is refused before anything is charged.
    if (Big(amount).eq(0)) return refuse('铸造数量过低')
    const movement = { userId: user.id, note: `铸造${coin.name}`, kind: 'trade', isFine: true }
    debit(world, { ...movement, coin: 'VT', amount: paid })
    credit(world, { ...movement, coin: coin.shortname, amount })
    // The price moves after the deal, and by the full payment including the fee: 300 lifts 3 to
    // 3.0045.
    book(world, coin, minted, amount, Big(paid))
    return ok(null, '铸造成功')
  }),

  'newadd.pool_sell_v2': signedIn(({ fields, world, user }) => {
    checkTradingPassword(user, fields.text('paypass'))
    const coin = readTradedCoin(world, fields.text('out_coin'))
    const amount = readFineAmount(fields.text('sell_num'))
    const most = Big(balanceOf(world, user.id, coin.shortname)).times(max_bottom_pool_sales).div(100)
    // Exactly half the balance is still allowed.
    if (most.lt(amount)) return refuse(`单次最多打碎${cutFine(most)}`)
    // Smashing 10 coins at a price of 3 pays for 9.5 of them, which is 28.5 points.
    const received = cutFine(afterFee(amount, fee_info.sell_fee_ratio).times(coin.price))
    if (Big(received).eq(0)) return refuse('打碎数量过低')
    const movement = { userId: user.id, note: `打碎${coin.name}`, kind: 'trade', isFine: true }
    debit(world, { ...movement, coin: coin.shortname, amount })
    credit(world, { ...movement, coin: 'VT', amount: received })
    // What the pool pays out counts as negative, which lowers the price; the fee stays out of this
    // sum, unlike in minting.
    book(world, coin, smashed, amount, Big(received).neg())
    return ok(null, '打碎成功')
  }),
}
