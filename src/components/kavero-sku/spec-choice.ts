import type { GoodsInfo, SkuGroup, SkuPrice } from '@/records/goods'
import type { ServerNumber } from '@/records/reply'

/** Chosen answers by group. */
export type Choice = Record<string, ServerNumber | undefined>

const answersOf = ({ goods_sku_ids }: SkuPrice): string[] => String(goods_sku_ids ?? '').split(',').filter(Boolean)

/** Where the server names no groups, the specs themselves answer one question. One without a text goes by its price. */
export function withGroups(goods: GoodsInfo): GoodsInfo {
  const { sku = [], sku_price = [] } = goods
  if (sku.length || sku_price.length < 2) return goods
  const specs = sku_price.map(spec => ({ ...spec, goods_sku_ids: String(spec.id), goods_sku_text: specText(spec) || String(spec.price) }))
  const children = specs.map(({ id, goods_sku_text: name }) => ({ id, name }))
  return { ...goods, sku: [{ id: 0, name: '规格', children }], sku_price: specs }
}

function matches(spec: SkuPrice, groups: SkuGroup[], choice: Choice): boolean {
  const answers = answersOf(spec)
  return groups.every(({ id }) => choice[id] === undefined || answers.includes(String(choice[id])))
}

/** The spec that the choice leads to; undefined while a group is open. */
export function chosenSpec({ sku = [], sku_price = [] }: GoodsInfo, choice: Choice): SkuPrice | undefined {
  if (sku.some(({ id }) => choice[id] === undefined)) return undefined
  return sku_price.find(spec => matches(spec, sku, choice))
}

/** Whether an answer still leads to something in stock, next to what is chosen in the other groups. */
export function isInStock({ sku = [], sku_price = [] }: GoodsInfo, choice: Choice, group: SkuGroup, answer: ServerNumber): boolean {
  const wanted = { ...choice, [group.id]: answer }
  return sku_price.some(spec => Number(spec.stock) > 0 && matches(spec, sku, wanted))
}

/** The answers of the spec with this text, if there is just one. Groups with a single answer need no tap. */
export function firstChoice({ sku = [], sku_price = [] }: GoodsInfo, text = ''): Choice {
  const [spec, other] = sku_price.filter(one => text && specText(one) === text)
  const answers = spec && !other ? answersOf(spec) : []
  const firstAnswer = ({ children }: SkuGroup) => children.find(({ id }) => children.length === 1 || answers.includes(String(id)))
  return Object.fromEntries(sku.map(group => [group.id, firstAnswer(group)?.id]))
}

export const openGroup = ({ sku = [] }: GoodsInfo, choice: Choice): SkuGroup | undefined =>
  sku.find(({ id }) => choice[id] === undefined)

export const specText = (spec: Pick<SkuPrice, 'goods_sku_text'> | null | undefined): string =>
  [spec?.goods_sku_text || ''].flat().join(' ')
