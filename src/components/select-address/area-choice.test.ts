/*
 * Plays taps through chooseArea and checks the titles and the lists left open. Each tap works on
 * the choice the one before it returned, and a name that isn't on its level makes the test fail.
 */
import { expect, test } from 'vitest'
import { barPosition, chooseArea, nothingChosen, titlesOf, type AreaChoice } from './area-choice'

/**
 * Cities come as an object keyed by number or as an array, and listOf has to read both. 东莞市 has no
 * area, so choosing it completes the choice.
 */
const table = [
  { name: '广东省', city: { 4403: { name: '深圳市', area: [{ name: '南山区' }, { name: '福田区' }] }, 4419: { name: '东莞市' } } },
  { name: '江苏省', city: [{ name: '南京市', area: [{ name: '玄武区' }] }] },
]

/** Taps names one after another, each on its level. */
function choose(...taps: [level: number, name: string][]): AreaChoice {
  return taps.reduce(
    (choice, [level, name]) => chooseArea(choice, level, choice.levels[level]!.find(area => area.name === name)!),
    nothingChosen(table),
  )
}

test.each<[what: string, taps: [number, string][], titles: string[], levels: string[][]]>([
  ['down to the district', [[0, '广东省'], [1, '深圳市'], [2, '福田区']], ['广东省', '深圳市', '福田区'], [['广东省', '江苏省'], ['深圳市', '东莞市'], ['南山区', '福田区']]],
  ['a city without districts', [[0, '广东省'], [1, '东莞市']], ['广东省', '东莞市'], [['广东省', '江苏省'], ['深圳市', '东莞市']]],
  ['another province after a full choice', [[0, '广东省'], [1, '深圳市'], [2, '南山区'], [0, '江苏省']], ['江苏省', '请选择'], [['广东省', '江苏省'], ['南京市']]],
])('an area is chosen level by level: %s', (_what, taps, titles, levels) => {
  const choice = choose(...taps)
  expect(titlesOf(choice)).toEqual(titles)
  expect(choice.levels.map(areas => areas.map(({ name }) => name))).toEqual(levels)
})

test('the bar stands under the middle of its title, also under one that is cut', () => {
  // 10 + 42 / 2 - 15 is 16, and 90 + 70 / 2 - 15 is 110.
  expect([barPosition(10, 42), barPosition(90, 70)]).toEqual([16, 110])
})
