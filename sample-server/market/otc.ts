/*
 * Answers the calls for trading between users: the daily chart, the list of open buy orders, the
 * settings of the trade form, placing, listing and cancelling. Only buy orders wait in the book; a
 * sale names one of them and fills it at once. The answers read and check the request, then leave
 * the movement of points to the order book. Calls that move points check the trading password
 * first.
 */
import Big from 'big.js'
import type { OtcTradeSettings } from '../../src/records/market.ts'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { faceOf, findUser } from '../people/users.ts'
import { dateText } from '../time.ts'
import { coinNamed, cutFine, fineDecimals, readAmount } from '../wallet/coins.ts'
import type { Coin } from '../wallet/data/coins.ts'
import { balanceOf } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import { closeOrder, feeCoinPrice, otcOrdersOf, placeBuyOrder, restOf, saleFee, sellInto, type Order } from './order-book.ts'
import { candlesOf, changeOf, dailyPeriod, readTradedCoin, tradedCoins } from './prices.ts'

const leastAmount = '10'
const mostAmount = '5000'
const states = { open: [0, '委托中'], done: [1, '已完成'], cancelled: [2, '已撤销'] } as const

/**
 * Buyers may go a tenth below or above the current price: at 3 that is 2.70 to 3.30, both ends
 * included.
 */
const priceRange = ({ price }: Coin) => ({ least: Big(price).times(0.9).toFixed(2), most: Big(price).times(1.1).toFixed(2) })

const figuresOf = (order: Order) => ({
  id: order.id,
  price: order.price,
  buy_num: cutFine(order.quantity),
  deal_num: cutFine(order.filled),
  last_num: restOf(order),
})

function readOpenOrder({ fields, world }: SignedInCall, fits: (order: Order) => boolean): Order {
  const order = otcOrdersOf(world).find(({ id }) => id === fields.number('order_id'))
  // An order that exists but doesn't fit, such as the user's own in a sale or another's in a
  // cancellation, gets the same answer as a missing one.
  if (!order || !fits(order)) throw new Refused('订单不存在')
  // The functions of the order book rely on this check, since they would fill or close an order in
  // any state.
  if (order.state !== 'open') throw new Refused('该订单已成交或已撤销')
  return order
}

const readOthersOrder = (call: SignedInCall): Order => readOpenOrder(call, ({ userId }) => userId !== call.user.id)

function settingsFor({ world, user }: SignedInCall, coin: Coin, order?: Order): OtcTradeSettings {
  const { least, most } = priceRange(coin)
  const balance = balanceOf(world, user.id, coin.shortname)
  // The fee is charged in VQC, so selling VQC itself needs 1.05 times the quantity: a balance of
  // 100 allows 95.23. For another coin the fee comes from a different balance, and the whole
  // holding counts here.
  const sellable = Big(balance).div(coin.shortname === 'VQC' ? Big(saleFee).plus(1) : 1)
  // Without an order there is nothing to sell into, so the largest quantity on sale becomes 0.
  const rest = order ? restOf(order) : '0'
  return {
    buy_coin_name: coin.name,
    buy_coin_icon: coin.icon,
    buy_coin_price: Big(coin.price).toFixed(2),
    price_float: '10%',
    buy_coin_price_min: least,
    buy_coin_price_max: most,
    buy_coin_money_min: leastAmount,
    buy_coin_money_max: mostAmount,
    pay_coin_name: coinNamed(world, 'VT').name,
    pay_balance: balanceOf(world, user.id, 'VT'),
    sell_coin_name: coin.name,
    sell_coin_price: order?.price ?? coin.price,
    last_num: rest,
    sell_max_num: sellable.lt(rest) ? sellable.toFixed(2, Big.roundDown) : Big(rest).toFixed(),
    sell_balance: balance,
    otc_fee: saleFee,
    otc_fee_title: `${Big(saleFee).times(100).toFixed()}%`,
    fee_coin: 'VQC',
    fee_coin_name: coinNamed(world, 'VQC').name,
    fee_coin_price: order ? feeCoinPrice(world, order) : coinNamed(world, 'VQC').price,
    otc_timeout: 60,
  }
}

function buy({ fields, world, user }: SignedInCall, num: string): void {
  const coin = readTradedCoin(world, fields.text('shortname'))
  const price = readAmount(fields.text('price'))
  const { least, most } = priceRange(coin)
  if (Big(price).lt(least) || Big(price).gt(most)) throw new Refused(`价格须在${least}至${most}之间`)
  const isByAmount = fields.number('buy_type') === 1
  // With buy_type 1 the number is the amount to spend, otherwise the quantity wanted: 4 pieces at
  // 2.9 cost 11.6.
  const amount = isByAmount ? num : cutFine(Big(num).times(price))
  if (Big(amount).lt(leastAmount) || Big(amount).gt(mostAmount)) throw new Refused(`购买金额须在${leastAmount}至${mostAmount}之间`)
  // A quantity derived from an amount is rounded down, so that it never costs more than is held:
  // 10 at 2.9 buys 3.44, worth 9.976. The remaining 0.024 returns when the order closes.
  placeBuyOrder(world, { userId: user.id, coin, price, amount, quantity: isByAmount ? Big(num).div(price).toFixed(2, Big.roundDown) : num })
}

export const otcAnswers: Answers = {
  'wallet.transaction_coin': ({ world }) => ok(tradedCoins(world).map(({ id, shortname, name }) => ({ id, shortname, coin_name: name }))),

  'wallet.otc_kline': ({ fields, world }) => {
    const coin = readTradedCoin(world, fields.text('coin_id'))
    const createlist = candlesOf(world, coin, dailyPeriod)
    // Candles carry milliseconds, while dateText takes seconds.
    const datelist = createlist.map(({ timestamp }) => dateText(timestamp / 1000))
    return ok({ info: { price_now: cutFine(coin.price), bili: changeOf(world, coin) }, datelist, createlist })
  },

  'wallet.otc_order_list2': signedIn(({ fields, world, user }) => {
    const wanted = readTradedCoin(world, fields.text('coin_id'))
    // Coins are compared as objects, so an order must keep the very coin that readTradedCoin
    // returns. The user's own orders are left out, as nobody can sell into them.
    const orders = otcOrdersOf(world).filter(({ state, coin, userId }) => state === 'open' && coin === wanted && userId !== user.id)
    // The best price for a seller comes first, and among equal prices the latest, because sorting
    // keeps their order. The filter has made a new array, so the world's own list isn't
    // rearranged.
    const { data, last_page } = pageOf(orders.sort((one, other) => Big(other.price).cmp(one.price)), fields)
    const list = data.map(order => {
      const buyer = findUser(world, order.userId)!
      return { ...figuresOf(order), avatar: faceOf(buyer), username: buyer.nickname }
    })
    return ok({ list, last_page })
  }),

  'wallet.place_order_set2': signedIn(call => {
    // For a sale the order decides on coin and price; for anything else the coin comes from the
    // request.
    const order = call.fields.text('type') === 'sell' ? readOthersOrder(call) : undefined
    return ok(settingsFor(call, order?.coin ?? readTradedCoin(call.world, call.fields.text('shortname')), order))
  }),

  'wallet.place_order2': signedIn(call => {
    const { fields, world, user } = call
    checkTradingPassword(user, fields.text('paypass'))
    const num = readAmount(fields.text('num'), fineDecimals)
    // From the check of the order to its filling nothing is awaited, so of two sellers who come at
    // once the second finds the order already done.
    if (fields.text('type') === 'sell') sellInto(world, readOthersOrder(call), user.id, num)
    else if (fields.text('type') === 'buy') buy(call, num)
    else return refuse('交易类型不正确')
    return ok(null, '操作成功')
  }),

  'wallet.my_list': signedIn(({ fields, world, user }) => {
    // Any other type, such as an empty one, gives undefined; each state is then compared with
    // itself, and cancelled orders show up as well.
    const wanted = { on: 'open', ok: 'done' }[fields.text('type')]
    const orders = otcOrdersOf(world).filter(({ userId, state }) => userId === user.id && state === (wanted ?? state))
    const { data, last_page } = pageOf(orders, fields)
    const list = data.map(order => {
      const [status, status_text] = states[order.state]
      const about = { type: order.side === 'buy' ? 1 : 2, coin_name: order.coin.name, order_no: order.number, addtime: order.time }
      return { ...figuresOf(order), ...about, status, status_text, amount: cutFine(order.amount) }
    })
    return ok({ list, last_page })
  }),

  'wallet.cancel_order': signedIn(call => {
    checkTradingPassword(call.user, call.fields.text('paypass'))
    // Sales made so far stay valid and only the hold returns: of 29 held for 10 pieces at 2.9, a
    // sale of 4 has used 11.6, and 17.4 comes back.
    closeOrder(call.world, readOpenOrder(call, ({ userId }) => userId === call.user.id), 'cancelled')
    return ok(null, '操作成功')
  }),
}
