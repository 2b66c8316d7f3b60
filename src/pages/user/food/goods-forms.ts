/*
 * Keeps the blank goods, the readers of stored details and the checks for the forms of dishes and
 * set meals. A form starts from newDish or newSetMeal, or takes its values from a detail, and
 * goodsProblem then names the first thing that is missing. The goods_type, 1 for a dish and 2 for
 * a set meal, decides which checks follow the common ones.
 */
import { $accMul, $mul } from '@/kavero/utils/decimal'
import { firstProblem } from '@/kavero/utils/validation'
import type { DishForm, LocalGoodsDetail, LocalGoodsForm, PackedDish, SetMealForm, UsageTexts } from '@/records/local-shop'
import type { Stocked } from '@/records/nearby'
import { isOn } from '@/records/reply'

/**
 * Both blanks share this one images array, so a form must replace it or work on a copy; a push
 * would show in the other blank too.
 */
const basics = { title: '', subtitle: '', price: '', is_stock: 0 as const, stock: '', images: [] }

export const newDish: DishForm = { id: '', goods_type: 1, ...basics, company: '份', minnum: 1 }

export const newSetMeal: SetMealForm = {
  id: 0,
  goods_type: 2,
  ...basics,
  package: [],
  in_price: '',
  service_tag: [],
  acti_op: '',
  ent_op: '',
  validactiontime: '',
  validendtime: '',
  reminder: '无需预约，消费高峰期可能需要等位；',
  private: '不可使用包间；',
  canteen: '堂食外带均可，可以打包，打包费详情 咨询商家；',
  reminders:
    '团购用户不可同时享受商家的其他优惠； 如部分商品因时令或其他不可抗因素导 致无法提供，商家会用等价商品替换， ' +
    '具体事宜请与商家协商； 使用优惠券购买团单，有效期以优惠券 规则为准；',
  merchant_services: '商家提供免费WiFi；',
  parking_space: '按照附近收费标准',
}

export const usageLabels: Record<keyof UsageTexts, string> = {
  reminder: '预约提醒：',
  private: '包间：',
  canteen: '堂食外带：',
  reminders: '温馨提示：',
  merchant_services: '商家服务：',
  parking_space: '停车位：',
}

/**
 * The detail may write is_stock in several ways, while the forms know only 1 and 0. Pictures come
 * as rows and leave as plain addresses.
 */
const valuesOf = (detail: LocalGoodsDetail) => ({
  ...detail,
  is_stock: isOn(detail.is_stock) ? (1 as const) : (0 as const),
  images: detail.imagesarr.map(({ image }) => image),
})

/** A form takes from these the fields that it has. */
export const dishValuesOf = (detail: LocalGoodsDetail): Partial<DishForm> => ({ ...valuesOf(detail), goods_type: 1, minnum: detail.min_num })

export const setMealValuesOf = (detail: LocalGoodsDetail): Partial<SetMealForm> => ({
  ...valuesOf(detail),
  goods_type: 2,
  package: detail.packagelist,
  service_tag: detail.service_tag.map(Number),
})

/** Other dishes make another offer: its prices, its picture and its tags are asked for again. */
export function withDishes(unsaved: SetMealForm | undefined, dishes: unknown): SetMealForm {
  const anew = { price: '', in_price: '', images: [], service_tag: [] }
  const picked = Array.isArray(dishes) ? (dishes.filter(Boolean) as PackedDish[]) : []
  // The order matters: blanks first, the owner's values over them, the emptied fields last. A
  // saved id such as 7 stays, while 0 or none becomes an empty text.
  return { ...newSetMeal, ...unsaved, ...anew, id: unsaved?.id || '', package: picked }
}

/**
 * Each step goes through the decimal helpers, so 3 at 0.1 and 1 at 0.2 give "0.5". No dishes give
 * "0".
 */
export const subtotalOf = (dishes: PackedDish[]): string => dishes.reduce((sum, { num, price }) => $accMul(sum, $mul(num, price) ?? 0), '0')

/**
 * Only a counted stock below 999 is shown as it is: 998 reads "998", 999 reads "999+". A stock
 * that isn't a number also ends at "999+", as its comparison fails.
 */
export function stockText({ is_stock, stock }: Stocked, word: '库存' | '可售'): string {
  if (Number(is_stock) === 0) return '无限库存'
  return isOn(is_stock) && Number(stock) < 999 ? `${word}${stock}` : `${word}999+`
}

const dishProblem = (dish: DishForm): string =>
  firstProblem([!dish.price, '请填写商品价格'], [!dish.company, '请选择商品单位'], [!dish.images.length, '请上传商品图片'])

const setMealProblem = (meal: SetMealForm): string =>
  firstProblem(
    [!meal.package.length, '请添加套餐内的商品'],
    [!meal.price, '请填写商品售价'],
    [!meal.in_price, '请填写商品成本价'],
    [!meal.images.length, '请上传商品主图'],
    [!meal.acti_op || !meal.ent_op, '请选择营业时间'],
    [!meal.service_tag.length, '请选择服务标签'],
    [!meal.validactiontime || !meal.validendtime, '请选择有效期'],
    // With two digits for each part, the texts stand in the order of their times.
    [meal.validendtime <= meal.validactiontime, '请选择有效时间'],
  )

/**
 * The common texts come first, and the checks of the type run only once both are filled in.
 */
export const goodsProblem = (goods: LocalGoodsForm): string =>
  firstProblem([!goods.title.trim(), '请填写商品名称'], [!goods.subtitle.trim(), '请填写商品特色']) ||
  (goods.goods_type === 1 ? dishProblem(goods) : setMealProblem(goods))
