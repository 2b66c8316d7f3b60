import { inCents, inYuan } from '../amounts.ts'
import type { Fields } from '../answer.ts'
import type { Goods, Variant } from '../shop/data/goods.ts'
import { combinationsOf, variantsOf } from '../shop/goods-records.ts'
import type { World } from '../world.ts'
import { demand } from './offices.ts'

export function readPrice(text: string, name: string): string {
  demand(/^\d{1,7}(\.\d{0,2})?$/.test(text) && inCents(text) > 0, `请填写${name}`)
  return inYuan(inCents(text))
}

export function readCount(text: string, name: string, least = 0): number {
  demand(/^\d{1,7}$/.test(text), `请填写${name}`)
  demand(Number(text) >= least, `${name}不能小于${least}`)
  return Number(text)
}

/** Apart from the ids that the shop's own goods have. */
const specIdBase = 1_000_000

/** A spec as a seller has typed it. One that the goods has already keeps its id, so that carts and orders still find it. */
export function readVariant(world: World, row: Fields, choices: string[], goods?: Goods): Variant {
  const known = goods && variantsOf(goods).find(variant => variant.choices.join() === choices.join())
  const of = choices.length ? `“${choices.join('/')}”的` : ''
  const id = known?.id ?? specIdBase + world.newId()
  const price = readPrice(row.text('price'), `${of}售价`)
  const supplyPrice = row.has('in_price') || !known ? readPrice(row.text('in_price'), `${of}供货价`) : known.supplyPrice
  demand(inCents(supplyPrice) <= inCents(price), `${of}售价不能低于供货价${supplyPrice}元`)
  const stock = readCount(row.text('stock'), `${of}库存`) + (goods?.sold[id] ?? 0)
  return { id, choices, price, supplyPrice, stock, image: row.text('image') || known?.image }
}

/** One spec for each combination of the groups, from the rows of `priceData`. */
export function readVariants(world: World, fields: Fields, specs: Record<string, string[]>, goods?: Goods): Variant[] {
  const rows = fields.records('priceData')
  return combinationsOf(Object.values(specs)).map(choices => {
    const row = rows.find(one => one.list('goods_sku_text').join() === choices.join())
    demand(row, '规格已变化，请重新设置价格库存')
    return readVariant(world, row, choices, goods)
  })
}

export function setVariants(goods: Goods, variants: Variant[]): void {
  goods.variants = variants
  goods.price = variants[0]!.price
}
