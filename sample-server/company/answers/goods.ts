/*
 * Lets sellers list, publish, edit, restock, take down and delete their goods. A goods holds what
 * buyers see, while its listing holds the state, the shelf and the freight template; `rowOf` and
 * `company.detail` join the two for the form. On the way back `readGoods` checks the whole form
 * and returns plain values, and only then does `company.goods` write them to both. Spec groups
 * pass through `readGroups`, whether they are to be stored or just combined into a preview.
 */
import { ok, pageOf, type Answers, type Fields } from '../../answer.ts'
import { leaves } from '../../shop/data/categories.ts'
import type { Goods, Variant } from '../../shop/data/goods.ts'
import { combinationsOf, goodsPicture, piecesLeft, variantsOf } from '../../shop/goods-records.ts'
import type { World } from '../../world.ts'
import { openCampaignOf } from '../campaigns.ts'
import { templates } from '../data/offices.ts'
import { goodsOf, listingOf, moveGoods, ownGoods, stockOf, submitForReview, type GoodsState } from '../listings.ts'
import { demand, demandRight, forSeller, objectionTo, type SellerCall } from '../offices.ts'
import { readPrice, readVariant, readVariants, setVariants } from '../terms.ts'

/**
 * The key order is the order of the tabs in the answer. Goods in the state `deleted` belong to no
 * tab and so drop out of the lists.
 */
const tabs: Record<string, GoodsState[]> = { onSale: ['onSale'], down: ['down'], saleOut: ['review', 'rejected'] }

function rowOf(world: World, goods: Goods) {
  const { state } = listingOf(world, goods)
  // Sales are the starting figure plus the counts in `sold`: 10 with counts of 2 and 3 gives 15.
  // Goods that are on sale or down both have `verify_status` 1. The objection is worked out from
  // the current title each time and isn't stored.
  return {
    id: goods.id,
    image: goodsPicture(goods),
    title: goods.title,
    price: goods.price,
    stock: stockOf(goods),
    sales: Object.values(goods.sold).reduce((sum, count) => sum + count, goods.sales),
    is_sku: goods.specs ? 1 : 0,
    verify_status: state === 'review' ? 0 : state === 'rejected' ? 2 : 1,
    forrejection: state === 'rejected' ? objectionTo(goods.title) : '',
  }
}

const priceRow = (goods: Goods, variant: Variant) => ({
  id: variant.id,
  image: variant.image ?? goodsPicture(goods),
  name: variant.choices.join(' '),
  goods_sku_text: variant.choices,
  price: variant.price,
  in_price: variant.supplyPrice,
  stock: piecesLeft(goods, variant),
})

/**
 * Rebuilds the form's spec groups from the stored names and choices, making up ids by position.
 * The first group gets the ids 100, 101 and so on, the second 200, 201; they stay distinct while a
 * group has at most 100 choices.
 */
function groupsOf(goods: Goods) {
  // Pictures are stored with variants, not with choices, so a choice borrows that of the first
  // variant that starts with it. This works for the first group alone, which is why the others get
  // no image.
  const pictureOf = (choice: string) => variantsOf(goods).find(({ choices }) => choices[0] === choice)?.image ?? goodsPicture(goods)
  return Object.entries(goods.specs ?? {}).map(([name, choices], place) => ({
    id: place + 1,
    temp_id: place,
    name,
    children: choices.map((choice, index) => {
      const id = (place + 1) * 100 + index
      return { id, temp_id: id, name: choice, ...(place === 0 && { image: pictureOf(choice) }) }
    }),
  }))
}

/** The spec groups of a request. Values without a name don't count, nor do groups without values. */
function readGroups(fields: Fields) {
  const groups = fields.records('listData').flatMap((group, place) => {
    const values = group.records('children').filter(value => value.text('name'))
    // `place` counts the groups as sent, dropped ones included: an unnamed second group becomes
    // 规格2 even if the first had no values.
    return values.length ? { name: group.text('name') || `规格${place + 1}`, values, choices: values.map(value => value.text('name')) } : []
  })
  demand(groups.every(({ choices }) => new Set(choices).size === choices.length), '规格值不能重复')
  // `company.detail` sends a variant's choices as one text joined by commas, where a comma inside
  // a choice would look like two choices.
  demand(groups.every(({ choices }) => !choices.join('').includes(',')), '规格值不能包含逗号')
  return groups
}

/** Without groups in the request, a goods keeps those that it has. */
function readSpecs(fields: Fields, stored?: Goods): Goods['specs'] {
  // Undefined means a goods without specs, which has a single variant with no choices.
  if (!fields.number('is_sku')) return undefined
  const groups = readGroups(fields)
  const specs = groups.length ? Object.fromEntries(groups.map(({ name, choices }) => [name, choices])) : stored?.specs
  demand(specs, '请设置商品规格')
  // An object merges equal names and moves whole-number keys to the front. Comparing positions
  // catches both: 颜色 twice leaves no second key, and 颜色 followed by 1 comes back as 1, 颜色. With no
  // groups in the request the check passes and the stored specs stay.
  demand(groups.every(({ name }, place) => Object.keys(specs)[place] === name), '规格名称不能重复，也不能是数字')
  return specs
}

/**
 * Reads and checks the form without changing anything, so a failed demand leaves a stored goods as
 * it was. The order of the demands decides which objection the seller sees first.
 */
function readGoods({ fields, world, office }: SellerCall, stored?: Goods) {
  const title = fields.text('title')
  const images = fields.list('images').map(String)
  const descriptionImages = fields.list('contentimages').map(String)
  const leaf = leaves.find(({ id }) => id === fields.number('category_ids'))
  // The shelf must have a parent: one at the top level, with `pid` 0, is refused.
  const shelf = office.shelves.find(({ id, pid }) => pid && id === fields.number('company_region_business_id'))
  const template = templates.find(({ id }) => id === fields.number('dispatch_ids'))
  demand(images.length, '请上传商品主图')
  demand(title && title.length <= 60, '请填写商品标题，不超过60个字')
  // Also what keeps a second "publish" after a lost answer from making a twin.
  demand(goodsOf(world, office, 'onSale', 'down', 'review').every(other => other === stored || other.title !== title), '该商品已发布，请勿重复提交')
  demand(leaf, '请选择类目')
  demand(shelf, '请选择店铺内类目')
  const specs = readSpecs(fields, stored)
  // The texts also differ when groups or choices merely change their order, so that counts as a
  // change too. Two goods without specs compare as equal, since both sides are undefined.
  demand(!stored || !openCampaignOf(world, stored) || JSON.stringify(specs) === JSON.stringify(stored.specs), '活动中的商品不能修改规格')
  const variants = specs ? readVariants(world, fields, specs, stored) : [readVariant(world, fields, [], stored)]
  // The original price is optional: an empty text stays empty and isn't read as a price.
  const originalPrice = fields.text('original_price') && readPrice(fields.text('original_price'), '正确的原价')
  demand(template, '请选择运费模板')
  demand(descriptionImages.length, '请上传图文描述')
  const params = fields.records('params').filter(row => row.text('title')).map(row => [row.text('title'), row.text('content')] as const)
  // The first variant's price becomes the price of the goods, so there must be at least one
  // variant. Of several params with the same title the last one wins. Any dispatch type other than
  // 1 means 48 hours.
  const typed = {
    title,
    images,
    descriptionImages,
    category: leaf.name,
    categoryId: leaf.id,
    drawing: leaf.drawing,
    specs,
    variants,
    price: variants[0]!.price,
    originalPrice,
    params: Object.fromEntries(params),
    hoursToSend: fields.number('dispatch_time_type') === 1 ? (24 as const) : (48 as const),
    delivery: template,
  }
  // The shelf and the template are returned apart from `typed` because they belong to the listing
  // and not to the goods.
  return { typed, shelfId: shelf.id, templateId: template.id }
}

export const goodsAnswers: Answers = {
  'company.shop_goods2': forSeller({ names: 'shop_id', right: 'goods' }, ({ fields, world, office }) => {
    // All tabs are collected whichever is asked for, since the answer carries the count of each.
    // An unknown status gets an empty list.
    const lists = new Map(Object.entries(tabs).map(([tab, states]) => [tab, goodsOf(world, office, ...states)]))
    return ok({
      status_list: [...lists].map(([val, goods]) => ({ val, count: goods.length })),
      goods_list: pageOf((lists.get(fields.text('status')) ?? []).map(goods => rowOf(world, goods)), fields),
    })
  }),

  'company.shop_goods': forSeller({ names: 'store_id', right: 'activity' }, ({ fields, world, office }) => {
    // An empty keyword is part of every title, so it finds everything on sale.
    const found = goodsOf(world, office, 'onSale').filter(({ title }) => title.includes(fields.text('keyword')))
    return ok(pageOf(found.map(goods => rowOf(world, goods)), fields))
  }),

  'company.detail': forSeller({ right: 'goods' }, ({ fields, world, office }) => {
    const goods = ownGoods(world, office, fields.number('id'))
    const { shelfId, templateId } = listingOf(world, goods)
    // Goods without uploaded pictures fall back on drawn views, so the form has images to show. In
    // `sku_price` the later `goods_sku_text` replaces the array from `priceRow` with a text joined
    // by commas.
    return ok({
      ...rowOf(world, goods),
      images: goods.images ?? ['', '-2', '-3'].map(view => goodsPicture(goods, view)),
      contentimages: goods.descriptionImages ?? [goodsPicture(goods, '-4')],
      original_price: goods.originalPrice,
      dispatch_time_type: goods.hoursToSend === 24 ? 1 : 2,
      dispatch_ids: templateId,
      category_ids: goods.categoryId,
      company_region_business_id: shelfId,
      params: Object.entries(goods.params).map(([title, content]) => ({ title, content })),
      sku: groupsOf(goods),
      sku_price: variantsOf(goods).map(variant => ({ ...priceRow(goods, variant), goods_sku_text: variant.choices.join(',') })),
    })
  }),

  'company.goods_edit_detail_sku': forSeller({ right: 'goods' }, ({ fields, world, office }) => {
    const goods = ownGoods(world, office, fields.number('id'))
    return ok({ listData: groupsOf(goods), priceData: goods.specs ? variantsOf(goods).map(variant => priceRow(goods, variant)) : [] })
  }),

  'company.goods_sku': forSeller({ right: 'goods' }, ({ fields }) => {
    const groups = readGroups(fields)
    // This is called for existing combinations only, so there is a first group by then, and the
    // choice passed in must come from it.
    const pictureOf = (choice?: string) => groups[0]!.values.find(value => value.text('name') === choice)!.text('image')
    const combinations = groups.length ? combinationsOf(groups.map(({ choices }) => choices)) : []
    const unpriced = { id: 0, price: 0, in_price: 0, stock: 0 }
    // Nothing is stored here: the rows are a preview with id 0 and zeros for the seller to fill
    // in.
    return ok(combinations.map(choices => ({ ...unpriced, image: pictureOf(choices[0]), name: choices.join(' '), goods_sku_text: choices })))
  }),

  'company.goods': forSeller({ names: 'company_id' }, call => {
    const { fields, world, office } = call
    // The right depends on whether an id was sent, so `forSeller` can't be given it above. It is
    // demanded before the goods is looked up.
    demandRight(call, fields.number('id') ? 'goods_edit' : 'goods_add')
    const stored = fields.number('id') ? ownGoods(world, office, fields.number('id')) : undefined
    const { typed, ...place } = readGoods(call, stored)
    // A stored goods is changed in place and keeps its id and sales. `typed` has a `specs` key
    // even when that is undefined, so switching the specs off clears the old ones.
    const goods = Object.assign(stored ?? { id: world.newId(), companyId: office.company.id, subtitle: '', sales: 0, stock: 0, sold: {} }, typed)
    const { state } = Object.assign(listingOf(world, goods), place)
    // An edit of goods that are on sale, down or still in review leaves their state alone. New
    // goods and rejected ones go on to the review.
    if (stored && state !== 'rejected') return ok(null, '保存成功')
    submitForReview(world, goods)
    return ok(null, '发布成功，请等待审核')
  }),

  'company.goods_save_kucun': forSeller({ right: 'goods_edit' }, ({ fields, world, office }) => {
    const goods = ownGoods(world, office, fields.number('id'))
    // The combinations follow from the stored specs, whatever groups the request holds, so this
    // changes variants but not specs.
    setVariants(goods, goods.specs ? readVariants(world, fields, goods.specs, goods) : [readVariant(world, fields, [], goods)])
    return ok(null, '修改成功')
  }),

  'company.goods_down': forSeller({ names: 'shop_id', right: 'goods_edit' }, ({ fields, world, office }) => {
    const goods = ownGoods(world, office, fields.number('goods_id'))
    const { state } = listingOf(world, goods)
    demand(state === 'onSale' || state === 'down', '商品尚未通过审核')
    // One endpoint switches both ways. `state` was read before the move, so the message below
    // still tells which way it went.
    moveGoods(world, goods, state === 'onSale' ? 'down' : 'onSale')
    return ok(null, state === 'onSale' ? '下架成功' : '上架成功')
  }),

  'company.goods_del': forSeller({ names: 'shop_id', right: 'goods_del' }, ({ fields, world, office }) => {
    const goods = ownGoods(world, office, fields.number('goods_id'))
    demand(!openCampaignOf(world, goods), '活动中的商品不能删除')
    // Deleting is a move to another state, refused above while a campaign with the goods is open.
    moveGoods(world, goods, 'deleted')
    return ok(null, '删除成功')
  }),
}
