/*
 * Works out what set meals cost and save, how many can be bought, and whether an order matches
 * given lines. Prices stay in the decimal helpers and leave the sums as texts, so that no float
 * errors add up.
 */
import { $accMul, $floatDiv, $mul, $sub, compare } from '@/kavero/utils/decimal'
import type { SetMealOffer, Stocked } from '@/records/nearby'
import { isOn, type ServerNumber } from '@/records/reply'
import type { MealLine, MealQuote, VoucherOrder } from '@/records/voucher'

type Priced = Pick<SetMealOffer, 'price' | 'original_price'>
type Ordered = Pick<VoucherOrder, 'status_code' | 'item'>

/** 59 instead of 88 is "6.7". Undefined where nothing is saved. */
export function discountOf({ price, original_price }: Priced): string | undefined {
  if (!compare(price, '<', original_price)) return undefined
  // 59 of 88 is 67.04 hundredths, rounded to 67 and read as 6.7. The bounds below keep a tiny
  // price from becoming 0 and 99.9 of 100 from becoming 10.
  const tenths = Math.round(Number($floatDiv($mul(price, 100), original_price)))
  return String(Math.min(Math.max(tenths, 1), 99) / 10)
}

/** How many can be bought at once. */
export const mostOf = ({ is_stock, stock }: Stocked): number => (isOn(is_stock) ? Number(stock) || 0 : 999)

export function totalsOf(lines: (Priced & Pick<MealLine, 'goods_num'>)[]) {
  // Every total weighs its amount by the line's count, so an amount of 1 gives the number of
  // pieces: 3 and "1" make 4.
  const sum = (amountOf: (line: Priced) => ServerNumber): string =>
    lines.reduce((total, line) => $accMul(total, $mul(amountOf(line), line.goods_num)), '0')
  return {
    price: sum(({ price }) => price),
    saving: sum(({ price, original_price }) => (compare(price, '<', original_price) ? $sub(original_price, price) : 0)),
    count: Number(sum(() => 1)),
  }
}

/** What so many cost, whatever number the quote was made for. */
export const quotedPrice = ({ total_par, goods_num, price }: Pick<MealQuote, 'total_par' | 'goods_num' | 'price'>, count: number) =>
  total_par && Number(goods_num) > 0 ? $floatDiv($mul(total_par, count), goods_num) : $mul(price, count)

/** An unpaid order of just these lines. */
export function isOrderOf(lines: Pick<MealLine, 'title' | 'goods_num'>[], { status_code, item = [] }: Partial<Ordered>): boolean {
  // Sorting both sides makes the order of the lines irrelevant. Titles and counts must agree in
  // full, so an extra line or another count is no match.
  const asked = lines.map(({ title, goods_num }) => `${title}×${goods_num}`)
  const ordered = item.map(({ goods_title, goods_num }) => `${goods_title}×${goods_num}`)
  return status_code === 'nopay' && asked.sort().join() === ordered.sort().join()
}
