/*
 * Answers for the auction: the list of lots, locking, buying, the user's own things and their
 * auction points. The lots live in `./lots.ts`, and selling one again makes a new lot linked from
 * the old one's sale. An owned thing's state is therefore read along that chain and from the
 * clock, not stored. Locking and buying share one check, and seeding runs purchases at earlier
 * times.
 */
import Big from 'big.js'
import type { OwnedItem } from '../../src/records/rewards.ts'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { hideMobile } from '../people/users.ts'
import { dateText, day, hour, startOfDay, timeText } from '../time.ts'
import { isEarning, isIncome } from '../wallet/accounts.ts'
import { coinNamed } from '../wallet/coins.ts'
import { balanceOf, credit, recordsOf, sumOf } from '../wallet/ledger.ts'
import { checkTradingPassword } from '../wallet/trading-password.ts'
import { defineState, type World } from '../world.ts'
import {
  auctionCoin,
  holderOfLock,
  holdingTime,
  lockLot,
  lotsOf,
  offerAgain,
  resalePrice,
  saleWindow,
  sellLot,
  sellToRival,
  type Lot,
} from './lots.ts'

/** Things that become a user's own once two friends have bought through their link; by the user's id. */
const promisedOf = defineState(() => new Map<number, Lot[]>())

/**
 * The order number is the id filled up to eight digits: 5 becomes PM00000005.
 */
const lotRecord = ({ id, name, drawing, price }: Lot) => ({
  id,
  name,
  img: `/imgs/goods/${drawing}/${id}.png`,
  lot_order_sn: `PM${String(id).padStart(8, '0')}`,
  out_price: price,
})

/**
 * The status goes from -2, promised but not bought, through -1, still held, and 0, ready to be
 * offered, to 1, offered again, and 2, sold.
 */
function ownedRecord(world: World, lot: Lot): OwnedItem {
  // `income` is what a resale brings above the price paid.
  const record = { ...lotRecord(lot), income: Big(resalePrice(lot)).minus(lot.price).toFixed(2), sale_time: 0, left_date: '', right_date: '' }
  if (!lot.sale) return { ...record, status_v3: -2 }
  const { time, resale } = lot.sale
  const bought = `抢拍于 ${dateText(time)}`
  // Must be asked before the next line, since a thing that was sold on also has a resale.
  if (resale?.sale) return { ...record, status_v3: 2, left_date: bought, right_date: `售出于 ${dateText(resale.sale.time)}` }
  if (resale) return { ...record, status_v3: 1, left_date: bought, right_date: `上架于 ${dateText(resale.offeredAt)}` }
  // With a holding time of 86400 and 7200 gone by, 79200 remain and the status is -1. It turns 0
  // when nothing remains.
  const sale_time = Math.max(time + holdingTime - world.now(), 0)
  return { ...record, status_v3: sale_time > 0 ? -1 : 0, sale_time, right_date: bought }
}

/** The lot that the caller may have right now. */
function readFreeLot({ fields, world, user }: SignedInCall): Lot {
  const lot = lotsOf(world).find(({ id }) => id === fields.number('id'))
  if (!lot) throw new Refused('拍品不存在')
  // The first check that fails decides the message, so a sold lot is reported as sold even outside
  // the sale's hours.
  if (lot.sale) throw new Refused('该拍品已被拍下，请选择其他拍品哦~')
  if (!saleWindow(world).isOpen) throw new Refused('抢拍时间还未开始!')
  if (lot.sellerId === user.id) throw new Refused('不能抢拍自己出售的拍品')
  // Without a lock the caller stands in for the holder and passes. A lock keeps others out, but
  // buying does not require one.
  if ((holderOfLock(world, lot) ?? user.id) !== user.id) throw new Refused('该拍品已被他人抢先锁定，请选择其他拍品')
  return lot
}

/** One lot in each state that an owner can see. */
export function seedAuction(world: World, userId: number): void {
  const lot = (name: string, drawing: string, price: string): Lot => ({ id: world.newId(), name, drawing, price, offeredAt: world.now() })
  // Puts the lot among the others and sells it to the user `age` ago.
  const buy = (age: number, bought: Lot): Lot => {
    lotsOf(world).push(bought)
    world.ago(age, () => sellLot(world, bought, userId))
    return bought
  }
  // Dated before the oldest purchase, so the points are there when the 60, 40, 52 and 38 are
  // spent.
  world.ago(12 * day, () => credit(world, { userId, coin: auctionCoin, amount: '500', note: '拍卖积分充值', kind: 'recharge' }))
  const sold = buy(10 * day, lot('真丝刺绣靠枕', 'pillow', '60.00'))
  // `offerAgain` hands back the new lot, and that one goes to the rival; `sold` then shows status
  // 2.
  world.ago(8 * day, () => sellToRival(world, offerAgain(world, sold)))
  const offered = buy(5 * day, lot('油纸伞', 'umbrella', '40.00'))
  world.ago(2 * day, () => offerAgain(world, offered))
  buy(3 * day, lot('纯钛保温杯', 'flask', '52.00'))
  buy(2 * hour, lot('手冲咖啡礼盒', 'coffee', '38.00'))
  // Not among the lots, so it appears in the user's promised things and never in the sale.
  promisedOf(world).set(userId, [lot('头戴式降噪耳机', 'headphones', '299.00')])
}

export const auctionAnswers: Answers = {
  'user.sale_list': signedIn(({ fields, world, user }) => {
    const { isOpen, remaining } = saleWindow(world)
    // Own lots are left out. Sold ones stay for an hour with status 2: one sold 30 minutes ago is
    // listed, one sold 61 minutes ago is not.
    const lots = lotsOf(world).filter(({ sale, sellerId }) => sellerId !== user.id && (!sale || sale.time > world.now() - hour))
    const items = lots.map(lot => ({
      ...lotRecord(lot),
      pay_coin_name: coinNamed(world, auctionCoin).name,
      // Who holds the lock may go on.
      is_lock: Number((holderOfLock(world, lot) ?? user.id) !== user.id),
      status: lot.sale ? 2 : Number(isOpen),
      is_start: Number(isOpen),
    }))
    return ok({ status: Number(isOpen), remain_time: remaining, balance: balanceOf(world, user.id, auctionCoin), list: pageOf(items, fields) })
  }),

  'user.reward_lock': signedIn(call => {
    // The holder passes the check too, and so can renew the lock.
    lockLot(call.world, readFreeLot(call), call.user.id)
    return ok(null)
  }),

  'user.purchase_lot_reward': signedIn(call => {
    const lot = readFreeLot(call)
    // The result is not used, so a wrong password has to throw to stop the sale below.
    checkTradingPassword(call.user, call.fields.text('paypass'))
    sellLot(call.world, lot, call.user.id)
    return ok(null, '抢拍成功')
  }),

  'user.beat_order': signedIn(({ fields, world, user }) => {
    const bought = lotsOf(world).filter(({ sale }) => sale?.buyerId === user.id)
    // Sorts the array that `filter` has just made, not the shared lots.
    bought.sort((one, other) => other.sale!.time - one.sale!.time)
    const isSold = ({ sale }: Lot): boolean => Boolean(sale?.resale?.sale)
    // The type is a place in this list: 0 promised, 1 bought and not sold on, 2 sold on. Other
    // types, and a user with nothing promised, get an empty page.
    const lots = [promisedOf(world).get(user.id), bought.filter(lot => !isSold(lot)), bought.filter(isSold)][fields.number('type')] ?? []
    return ok(pageOf(lots.map(lot => ownedRecord(world, lot)), fields))
  }),

  'user.purchase_lot_on': signedIn(({ fields, world, user }) => {
    const lot = lotsOf(world).find(({ id, sale }) => id === fields.number('id') && sale?.buyerId === user.id)
    // Uses the status that the owner sees, so a thing can be offered exactly when it shows 0:
    // after the holding time and once.
    if (!lot || ownedRecord(world, lot).status_v3 !== 0) return refuse('该拍品暂不可出售')
    offerAgain(world, lot)
    return ok(null, '已上架至抢拍专区')
  }),

  'wallet.auction_point_pool_list': signedIn(({ fields, world, user }) => {
    const entries = recordsOf(world, user.id, auctionCoin)
    // Incoming points count when they come from the auction or are earnings by `isEarning`; other
    // income is in the list but not in the sums.
    const takings = entries.filter(entry => isIncome(entry) && (entry.kind === 'auction' || isEarning(entry)))
    // The sums above the list cover all takings, not this page. An amount loses its minus sign in
    // the rows, as `is_add` tells the direction.
    const { data, last_page } = pageOf(entries, fields, 15)
    return ok({
      account: balanceOf(world, user.id, auctionCoin),
      dayact: sumOf(takings.filter(({ time }) => time >= startOfDay(world.now()))).toFixed(2),
      totleact: sumOf(takings).toFixed(2),
      list: data.map(entry => ({
        iphone: hideMobile(user.mobile),
        memo: entry.note,
        is_add: Number(isIncome(entry)),
        price: entry.amount.replace('-', ''),
        createtime: timeText(entry.time),
      })),
      last_page,
    })
  }),
}
