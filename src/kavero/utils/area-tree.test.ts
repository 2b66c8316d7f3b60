/*
 * Answers 'address.area' with the same areas in different forms, builds the tree from each reply
 * and expects the same cities with the same districts every time.
 */
import { expect, test } from 'vitest'
import { $http } from '@/kavero/request'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { areaName, buildAreaTree } from './area-tree'

const named = (...labels: string[]) => labels.map(label => ({ label }))
const provinceData = named('海南省', '广东省')
const cityData = [named('海口市', '儋州市'), named('广州市', '东莞市', '潮州市')]
/**
 * 东莞市 gets no districts although it stands between two cities that have some: if its gap closed
 * up, 湘桥区 would slide from 潮州市 to it.
 */
const [haikou, guangzhou, chaozhou] = [named('秀英区'), named('荔湾区'), named('湘桥区')]

// `{ 0: guangzhou, 2: chaozhou }` holds two values for three cities, so `beneath` keeps the
// numbers, and 2 still finds 潮州市.
test.each([
  ['lists', { provinceData, cityData, areaData: [[haikou, []], [guangzhou, null, chaozhou]] }],
  ['records with a number left out', { provinceData, cityData, areaData: [{ 0: haikou }, { 0: guangzhou, 2: chaozhou }] }],
  ['records with all numbers', { provinceData, cityData: { ...cityData }, areaData: { 0: [haikou], 1: { 0: guangzhou, 1: [], 2: chaozhou } } }],
  [
    'records whose provinces have gaps themselves',
    {
      provinceData: { 3: provinceData[0], 5: provinceData[1] },
      cityData: { 3: cityData[0], 5: cityData[1] },
      areaData: { 3: { 0: haikou }, 5: { 0: guangzhou, 2: chaozhou } },
    },
  ],
])('a parcel for 潮州 goes there, and not to 东莞, which has no districts: %s', async (_form, data) => {
  silentPhone({ 'address.area': { code: 1, data } })
  const tree = buildAreaTree((await $http('address.area')).data)
  // A city without districts comes out as its bare name, which makes a misplaced district visible.
  const cities = tree.flatMap(({ children = [] }) => children).map(city => [city, ...city.children!].map(areaName).join())
  expect(cities).toEqual(['海口市,秀英区', '儋州市', '广州市,荔湾区', '东莞市', '潮州市,湘桥区'])
})
