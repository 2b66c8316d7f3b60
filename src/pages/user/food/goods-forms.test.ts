/*
 * Tests the rules of the goods forms as plain functions: the first missing field, the subtotal,
 * the change of dishes and the stock text. Most cases start from a blank or a complete goods and
 * spoil a field or two.
 */
import { expect, test } from 'vitest'
import type { SetMealForm } from '@/records/local-shop'
import { goodsProblem, newDish, newSetMeal, stockText, subtotalOf, withDishes } from './goods-forms'

const portion = (num: number, price: string) => ({ title: '虾饺', image: '', company: '份', num, price })
const named = { title: '早茶', subtitle: '现蒸', price: '9', images: ['/a.png'] }
/**
 * The hours run from Friday over the weekend to Tuesday, and the validity ends at an earlier hour
 * on a later day. Both must pass.
 */
const times = { acti_op: '周五', ent_op: '周二', validactiontime: '2026/09/30  09:00', validendtime: '2026/10/01  08:00' }
const meal: SetMealForm = { ...newSetMeal, ...named, ...times, package: [portion(1, '9')], in_price: '8', service_tag: [1] }

// Where two fields are missing, the row pins down which one is named first. A price of "0" counts
// as filled in, since only an empty text is missing.
test.for([
  [newDish, '请填写商品名称'],
  [{ ...newDish, ...named, subtitle: ' ' }, '请填写商品特色'],
  [{ ...newDish, ...named, price: newDish.price, company: '' }, '请填写商品价格'],
  [{ ...newDish, ...named, price: '0' }, ''],
  [{ ...newDish, ...named, images: [] }, '请上传商品图片'],
  [meal, ''],
  [{ ...meal, package: [], price: '' }, '请添加套餐内的商品'],
  [{ ...meal, in_price: '', images: [] }, '请填写商品成本价'],
  [{ ...meal, ent_op: '', service_tag: [] }, '请选择营业时间'],
  [{ ...meal, validendtime: '' }, '请选择有效期'],
  [{ ...meal, validendtime: meal.validactiontime }, '请选择有效时间'],
])('the owner hears of the first thing that is missing: %#', ([goods, problem]) => {
  expect(goodsProblem(goods as SetMealForm)).toBe(problem)
})

test('the subtotal is exact', () => {
  expect(subtotalOf([portion(3, '0.1'), portion(1, '0.2')])).toBe('0.5')
})

test('other dishes leave the owner their own texts, and ask for prices, picture and tags again', () => {
  const dishes = [portion(2, '5')]
  const own = { ...meal, id: 7, private: '包间需预订' }
  expect(withDishes(own, dishes)).toEqual({ ...own, package: dishes, price: '', in_price: '', images: [], service_tag: [] })
  // Neither an unsaved meal nor a list of dishes is given: the result is a blank meal with an
  // empty package.
  expect(withDishes(undefined, 'nonsense')).toEqual({ ...newSetMeal, id: '' })
})

test.for([
  ['0', 5, '无限库存'],
  [1, '998', '可售998'],
  ['1', 999, '可售999+'],
] as const)('stock %s, %s reads %s', ([is_stock, stock, text]) => {
  expect(stockText({ is_stock, stock }, '可售')).toBe(text)
})
