/*
 * Shows companies to buyers: the categories, the list by trade, a company's own page and the goods
 * on its shelves. `officeIn` finds the office that a request names, and `cardOf` gives the list
 * and the company's page the same summary. The home page groups goods by the office's top shelves,
 * while the claim at the end narrows the shop's goods list to one shelf. Opening a company's page
 * also records a visit.
 */
import { ok, pageOf, signedIn, type Answers, type Call, type Claims } from '../../answer.ts'
import { categoryRecord } from '../../shop/answers/category.ts'
import { findGoods } from '../../shop/answers/goods.ts'
import { categories } from '../../shop/data/categories.ts'
import { logoOf } from '../../shop/data/companies.ts'
import { goodsRow } from '../../shop/goods-records.ts'
import type { World } from '../../world.ts'
import { trades } from '../data/offices.ts'
import { goodsOf, listingOf } from '../listings.ts'
import { demand, findOffice, officesOf, shelvesBelow, type Office } from '../offices.ts'

const goodsInSection = 8

function officeIn({ fields, world }: Call): Office {
  const office = findOffice(world, fields.number('id'))
  demand(office, '店铺不存在')
  return office
}

const cardOf = (world: World, office: Office) => ({
  id: office.company.id,
  name: office.company.name,
  logo: logoOf(office.company),
  grade: office.company.logisticsGrade,
  logistics_grade: office.company.logisticsGrade,
  describe: office.describe,
  goods_count: goodsOf(world, office, 'onSale').length,
})

/**
 * `third_level_cate` takes, for each top category, the first child of its second child. Each top
 * category therefore needs at least two children, the second with a child of its own, or the
 * answer throws.
 */
export const buyerAnswers: Answers = {
  'company.company_cate': () =>
    ok({
      main_goods_cate: categories.map(categoryRecord),
      third_level_cate: categories.map(first => categoryRecord(first.children[1]!.children[0]!)),
      main_company_cate: trades,
    }),

  'company.all_cate': () => ok({ children: categories.map(categoryRecord) }),

  'company.company_list': ({ fields, world }) =>
    ok(pageOf(officesOf(world).filter(({ tradeId }) => tradeId === fields.number('cate_id')).map(office => cardOf(world, office)), fields)),

  'company.company_info': signedIn(call => {
    const office = officeIn(call)
    const card = cardOf(call.world, office)
    // Each opening adds an entry, so somebody who comes twice is in the list twice. The entry
    // needs a user id, hence `signedIn` around this answer.
    office.visits.push({ userId: call.user.id, time: call.world.now() })
    const lucky_bag_status = office.hasLuckyBags ? 1 : 0
    return ok({ company: { ...card, introduction: office.introduction }, goods_count: card.goods_count, lucky_bag_status })
  }),

  'company.home_goods_list': call => {
    const { world } = call
    const office = officeIn(call)
    const onSale = goodsOf(world, office, 'onSale')
    const sections = shelvesBelow(office, 0).map(({ id, name }) => {
      // A goods points to a single shelf, which may lie below the section's own, so it is matched
      // against the shelves below the section.
      const own = onSale.filter(goods => shelvesBelow(office, id).some(shelf => shelf.id === listingOf(world, goods).shelfId))
      // A section with 12 goods shows its first 8.
      return { id, name, goods: own.slice(0, goodsInSection).map(goods => ({ ...goodsRow(goods, world), cart_status: 0 })) }
    })
    // To the goods list, no ids at all would mean every goods.
    const full_reduce_ids = onSale.filter(({ reduction }) => reduction).map(({ id }) => id).join(',') || '0'
    // Sections are emptied of goods that aren't on sale, and those left with nothing are dropped
    // here. The reduction ids still cover everything on sale, beyond the 8 goods of a section.
    return ok({ list: sections.filter(({ goods }) => goods.length), full_reduce_ids })
  },
}

/** The shop's own goods list serves the companies too; only their shelves it doesn't know. */
export const buyerClaims: Claims = {
  'company.goods_list': ({ fields, world }) => {
    const shelfId = fields.number('store_goods_category_id')
    // Without a shelf in the request there is nothing to claim, and undefined leaves the call to
    // the shop's own answer.
    if (!shelfId) return undefined
    // The shelf must match exactly; shelves below it aren't included as on the home page.
    // Filtering before paging keeps the pages full.
    const found = findGoods(world, fields).filter(goods => listingOf(world, goods).shelfId === shelfId)
    return ok(pageOf(found.map(goods => goodsRow(goods, world)), fields))
  },
}
