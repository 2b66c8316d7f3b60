/*
 * Holds the form of a dish: its blank state, its values taken from a stored dish, and the check
 * that names the first thing missing. The form keeps pictures as a list, while the stored dish has
 * a single one.
 */
import { firstProblem } from '@/kavero/utils/validation'
import { isOn, type ServerNumber } from '@/records/reply'
import type { TakeGoodsDetail } from '@/records/restaurant'

export type TakeGoodsForm = Omit<TakeGoodsDetail, 'image'> & { id: ServerNumber; image: string[] }

export const newDish: TakeGoodsForm = {
  id: '',
  sku_id: '',
  title: '',
  keyword: '',
  category_ids: '',
  company: '份',
  // Only an existing dish has it.
  is_stock: undefined,
  stock_status: 0,
  stock: '',
  unit: '',
  price: '',
  original_price: '',
  in_price: '',
  pack_fee: '',
  min_num: '1',
  is_limit_max: 0,
  max_num: '',
  image: [],
  weigh: '',
}

/**
 * A missing minimum becomes '1', an empty image no picture at all, and both switches 0 or 1.
 */
export const dishValuesOf = (goods: TakeGoodsDetail): Omit<TakeGoodsForm, 'id'> => ({
  ...goods,
  image: goods.image ? [goods.image] : [],
  min_num: goods.min_num || newDish.min_num,
  stock_status: Number(isOn(goods.stock_status)),
  is_limit_max: Number(isOn(goods.is_limit_max)),
})

/**
 * Amounts are compared as text: '0' is truthy and passes, '' doesn't.
 */
export const dishProblem = (dish: TakeGoodsForm): string =>
  firstProblem(
    [!dish.title.trim(), '请填写名称'],
    [!dish.keyword.trim(), '请填写特色'],
    [!dish.price, '请填写价格'],
    [!dish.unit.trim(), '请选择单位'],
    [!dish.image.length, '请上传图片'],
    [!dish.category_ids, '请选择分类'],
    [!dish.original_price, '请填写原价'],
    [!dish.in_price, '请填写进货价'],
    [!dish.pack_fee, '请填写打包费'],
    [!dish.weigh, '请填写排序'],
  )
