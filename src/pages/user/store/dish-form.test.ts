/*
 * Fills a blank dish one field at a time; each round reads the problem before answering it, so the
 * entries must stand in the order of the checks.
 */
import { expect, test } from 'vitest'
import { dishProblem, newDish } from './dish-form'

test('what a dish lacks is told in order, and a typed 0 is an answer', () => {
  const answers = { title: '面', keyword: '香', price: '0', unit: '碗', image: ['a.png'], category_ids: 3 }
  const dish = { ...newDish }
  const told = Object.entries({ ...answers, original_price: '0', in_price: '0', pack_fee: '0', weigh: '0' }).map(([field, value]) => {
    const problem = dishProblem(dish)
    Object.assign(dish, { [field]: value })
    // Drops the three characters of 请填写, 请选择 or 请上传.
    return problem.slice(3)
  })
  expect(told).toEqual(['名称', '特色', '价格', '单位', '图片', '分类', '原价', '进货价', '打包费', '排序'])
  expect(dishProblem(dish)).toBe('')
})
