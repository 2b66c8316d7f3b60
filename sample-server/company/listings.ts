/*
 * Keeps what a seller sees of a goods in a map beside the shop's record of it. Goods on sale stand
 * in the shop's `goods` list and others in `withdrawn`, so a change of state has to go through
 * moveGoods, which keeps list and state in step.
 */
import { sumBy } from '../amounts.ts'
import type { Goods } from '../shop/data/goods.ts'
import { piecesLeft, variantsOf } from '../shop/goods-records.ts'
import { shopOf } from '../shop/state.ts'
import { defineState, type World } from '../world.ts'
import { demand, firstShelfId, objectionTo, reviewTime, type Office } from './offices.ts'

export type GoodsState = 'onSale' | 'down' | 'review' | 'rejected' | 'deleted'

/** What only the seller sees of a goods. */
interface Listing {
  state: GoodsState
  shelfId: number
  templateId: number
}

const listingsOf = defineState(() => new Map<Goods, Listing>())

/**
 * Makes the entry at first asking, so goods from the shop's own table count as on sale without
 * being set up.
 */
export function listingOf(world: World, goods: Goods): Listing {
  const listings = listingsOf(world)
  // Dropping the last digit leads to the parent category: 123 in company 4 gives 12, hence shelf
  // 4000012.
  const shelfId = firstShelfId(goods.companyId, Math.floor(goods.categoryId / 10))
  if (!listings.has(goods)) listings.set(goods, { state: 'onSale', shelfId, templateId: 1 })
  return listings.get(goods)!
}

/** The newest first. */
export function goodsOf(world: World, { company }: Office, ...states: GoodsState[]): Goods[] {
  // Without any states asked for, everything but deleted goods fits.
  const fits = (state: GoodsState): boolean => (states.length ? states.includes(state) : state !== 'deleted')
  return [...shopOf(world).goods, ...shopOf(world).withdrawn]
    .filter(goods => goods.companyId === company.id && fits(listingOf(world, goods).state))
    .sort((one, other) => other.id - one.id)
}

/**
 * Another company's goods and deleted ones are refused just like an unknown id.
 */
export function ownGoods(world: World, office: Office, goodsId: number): Goods {
  const goods = goodsOf(world, office).find(({ id }) => id === goodsId)
  demand(goods, '商品不存在')
  return goods
}

/** Buyers find a goods only while it is on sale. */
export function moveGoods(world: World, goods: Goods, state: GoodsState): void {
  const shop = shopOf(world)
  // Taken out of both lists first, so that the goods ends up in exactly one of them, and once,
  // even if it is new or its state stays the same.
  shop.goods = shop.goods.filter(other => other !== goods)
  shop.withdrawn = shop.withdrawn.filter(other => other !== goods)
  shop[state === 'onSale' ? 'goods' : 'withdrawn'].push(goods)
  listingOf(world, goods).state = state
}

export function submitForReview(world: World, goods: Goods, seconds = reviewTime): void {
  moveGoods(world, goods, 'review')
  world.after(seconds, () => {
    // Looked at again when the time is up, since goods taken down or deleted meanwhile must stay
    // so.
    if (listingOf(world, goods).state === 'review') moveGoods(world, goods, objectionTo(goods.title) ? 'rejected' : 'onSale')
  })
}

export const stockOf = (goods: Goods): number => sumBy(variantsOf(goods), variant => piecesLeft(goods, variant))
