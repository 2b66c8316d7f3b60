/*
 * Answers what a guest asks while looking for takeaway food: categories, ways to filter and sort,
 * the list of restaurants, and one restaurant's details, menu and reviews. Stored restaurants and
 * dishes are turned into the records the app reads, with shopFacts shared by the list and the
 * detail page. Categories and the list are open to everyone, while the answers about a single
 * restaurant need a signed-in user.
 */
import type { TakeawayDish } from '../../../src/records/takeaway.ts'
import { ok, pageOf, signedIn, type Answers } from '../../answer.ts'
import { distance } from '../../map/town.ts'
import type { World } from '../../world.ts'
import { categories, type Category } from '../data/categories.ts'
import type { Dish, Restaurant } from '../model.ts'
import { countsOf, deliveryCodes, dishesOnSale, menuOf, metresText, readPlace, readRestaurant, runningPromotions } from '../restaurants.ts'
import { gradeOf, reviewRecord, reviewsOf, summaryOf } from '../reviews.ts'
import { takeawayOf } from '../state.ts'

const categoryRecord = ({ id, name, drawing }: Category) => ({ id, name, icon: `/imgs/category/${drawing}.png` })

/**
 * The detail page sends these facts as they are, while the list turns the coupons and the
 * newcomer's reduction into text. Only the first tier of the first newcomer promotion is shown,
 * and without one the text is empty.
 */
function shopFacts(world: World, shop: Restaurant) {
  const welcome = runningPromotions(world, shop, 'newcomer')[0]?.tiers[0]
  return {
    id: shop.id,
    name: shop.name,
    logo: shop.logo,
    grade: gradeOf(reviewsOf(world, shop)),
    delivery_duration: shop.minutes,
    store: deliveryCodes[shop.delivery],
    min_expend: shop.minimum,
    delivery_fee: shop.delivery === 'none' ? '0' : shop.deliveryFee,
    coupons_arr: runningPromotions(world, shop, 'cash').flatMap(({ tiers }) => tiers),
    newcomer: welcome ? `立减${welcome.amount}元` : '',
  }
}

/**
 * A dish has no variants, so its id is also its sku_id. The count falls back to 0 for a dish that
 * the cart doesn't know.
 */
function dishRecord({ id, title, subtitle, image, tips, price, originalPrice, most, dividend }: Dish, cart_num = 0): TakeawayDish {
  const face = { title, subtitle, image, tips, price, original_price: originalPrice }
  return {
    id,
    sku_id: id,
    ...face,
    cart_num,
    max_buy_num: most ?? '',
    consume_refund_status: dividend ? 1 : 0,
    consume_refund_money: dividend?.money ?? '',
    consume_refund_coin: dividend?.coins ?? '',
    consume_release: dividend?.release ?? '',
  }
}

interface Found {
  shop: Restaurant
  metres: number
  grade: string
}

/** The lower the rank, the further up. */
const sorts: Record<string, { value: string; rank(found: Found): number }> = {
  default: { value: '综合排序', rank: ({ shop, metres }) => metres + (shop.delivery === 'none' ? 1000 : 0) },
  distance: { value: '距离最近', rank: ({ metres }) => metres },
  grade: { value: '评分最高', rank: ({ grade }) => -Number(grade) },
  speed: { value: '速度最快', rank: ({ shop }) => shop.minutes },
}

/** In kilometres. */
const reaches = [1, 2, 3, 5, 10]

export const browsingAnswers: Answers = {
  'take.shop_cate': () =>
    ok({
      main_cate: categories.filter(({ parentId }) => !parentId).map(categoryRecord),
      second_cate: categories.filter(({ parentId }) => parentId).map(categoryRecord),
    }),

  // A second category stands among its neighbours.
  'take.selection_cate': ({ fields }) => {
    const asked = categories.find(({ id }) => id === fields.number('id'))
    // A second category leads to its parent. A main one has no parent to find and stands for
    // itself, so both give the same list. An unknown id leaves main undefined, which gives the
    // general title.
    const main = categories.find(({ id }) => id === asked?.parentId) ?? asked
    return ok({ title: main?.name ?? '全部外卖', list: categories.filter(({ parentId }) => parentId === main?.id).map(categoryRecord) })
  },

  'take.screen_condition': () =>
    ok({
      screen: [...reaches.map(id => ({ id, value: `${id}km内` })), { id: 0, value: '不限' }],
      sort: Object.entries(sorts).map(([type, { value }]) => ({ type, value })),
    }),

  'take.shop_list': ({ fields, world }) => {
    // The reach comes in kilometres and is compared in metres: 3 becomes 3000. The choice with id
    // 0 stays 0 and sets no limit.
    const [categoryId, words, reach] = [fields.number('cate_id'), fields.text('shop_name'), fields.number('condition') * 1000]
    // Asking for a main category also takes in its second categories.
    const wanted = categories.filter(({ id, parentId }) => !categoryId || id === categoryId || parentId === categoryId)
    // Empty words are part of every name, so without a search each shop passes.
    const isNamed = (shop: Restaurant): boolean => shop.name.includes(words) || dishesOnSale(world, shop).some(({ title }) => title.includes(words))
    // A Map finds only the keys listed above, whereas indexing the object with a word like
    // constructor would find an inherited member. Unknown sorts fall back to the default.
    const { rank } = new Map(Object.entries(sorts)).get(fields.text('sort_type')) ?? sorts.default!
    // Open shops come before closed ones whatever the sort, and the rank decides only between
    // shops that are alike in this. By default a shop 500 metres away without delivery ranks 1500,
    // behind a delivering one at 1200.
    const cards = takeawayOf(world)
      .restaurants.filter(shop => wanted.some(({ id }) => shop.categoryIds.includes(id)) && isNamed(shop))
      .map(shop => ({ shop, metres: distance(readPlace(fields), shop), ...shopFacts(world, shop) }))
      .filter(({ metres }) => !reach || metres <= reach)
      .sort((one, other) => Number(other.shop.isOpen) - Number(one.shop.isOpen) || rank(one) - rank(other))
      .map(({ shop, metres, coupons_arr, newcomer, ...facts }) => ({
        ...facts,
        distance: metresText(metres),
        describe: shop.feature,
        coupons_info: coupons_arr.map(({ enough, amount }) => `${enough}减${amount}`).join(' | '),
        newcomer_info: newcomer && `新客${newcomer}`,
      }))
    // Pages are cut last, from the filtered and sorted list.
    return ok({ list: pageOf(cards, fields) })
  },

  'take.shop_detail': signedIn(call => {
    const shop = readRestaurant(call)
    const pictures = { backimages: shop.backgrounds, poster: shop.posters, images: shop.photos, license: shop.licences }
    return ok({
      lucky_bag_status: Number(shop.hasLuckyBags),
      shop: {
        ...shopFacts(call.world, shop),
        ...pictures,
        introduction: shop.introduction,
        address: shop.address,
        phone: shop.phone,
        openhours: shop.hours,
        open_status: Number(shop.isOpen),
        is_free_delivery: Number(shop.freeFrom !== undefined),
        free_delivery_start: shop.freeFrom ?? '0',
        service_radius: shop.radius,
      },
    })
  }),

  'take.takeaway_goods': signedIn(call => {
    const counts = countsOf(call.world, call.user.id)
    const menu = menuOf(call.world, readRestaurant(call))
    return ok({ list: menu.map(({ name, dishes }) => ({ name, icon: '', goods: dishes.map(dish => dishRecord(dish, counts.get(dish.id))) })) })
  }),

  'take.comment_list': signedIn(call => {
    // Any type other than selfetch means delivery. The summary below covers all reviews of that
    // way, not just the page sent.
    const way = call.fields.text('type') === 'selfetch' ? 'selfetch' : 'store'
    const reviews = reviewsOf(call.world, readRestaurant(call)).filter(review => review.way === way)
    return ok({ list: pageOf(reviews.map(review => reviewRecord(call.world, review)), call.fields), evaluate: summaryOf(reviews) })
  }),
}
