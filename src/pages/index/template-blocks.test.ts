/*
 * Runs one template through `drawnBlocks` for each of the three pages, then looks at
 * `categoryTabs` alone. The expected values pin down which blocks are left out, the banner heights
 * and the props of the `nav-list` block.
 */
import { expect, test } from 'vitest'
import type { TemplateBlock } from '@/records/template'
import { categoryTabs, drawnBlocks, type TemplatePage } from './template-blocks'

const list = [{ image: 'a.png', path: '/pages/user/set' }]
const banner = (id: number): TemplateBlock => ({ id, type: 'banner', content: { x: 1, y: 2, radius: 3, height: 400, list } })
/**
 * Block 6 has a type that is also an inherited member of plain objects, so a lookup that isn't
 * limited to the table's own keys would take it for a known block.
 */
const template: TemplateBlock[] = [
  banner(1),
  banner(2),
  { id: 3, type: 'goods-list-member', content: { ids: '1,2' } },
  { id: 4, type: 'groupon_shequ', content: { id: 9 } },
  { id: 5, type: 'nav-list', type_qu: 2, content: { list } },
  { id: 6, type: 'constructor', content: {} },
  { id: 7, type: 'goods-group', content: { ids: '3', style: 2, category_arr: [{ id: 8, name: '水果' }] } },
]

// On `home` the banner in place 0 is dropped and the other gets 280 instead of its own 400;
// `custom` keeps both at 400.
test.for<[TemplatePage, string[], unknown[], object]>([
  ['home', ['kvBanner 2', 'kvVipGoodsCard 3', 'kvCommunityGroupon 4', 'kvCell 5', 'kvHotGoods 7'], [280], { list, type: 2 }],
  ['custom', ['kvBanner 1', 'kvBanner 2', 'kvCell 5', 'kvHotGoods 7'], [400, 400], { list }],
  ['user', ['kvBanner 2', 'kvCell 5', 'kvHotGoods 7'], [400], { list }],
])('the %s page draws its own blocks', ([page, drawn, bannerHeights, links]) => {
  const blocks = drawnBlocks(template, page)
  // Keys begin with the block's id, so `parseInt` reads 7 out of `7_goods-group_…`.
  expect(blocks.map(({ component, key }) => `${component} ${Number.parseInt(key, 10)}`)).toEqual(drawn)
  expect(blocks.filter(({ component }) => component === 'kvBanner').map(({ props }) => props.height)).toEqual(bannerHeights)
  expect(blocks.find(({ component }) => component === 'kvCell')?.props).toEqual(links)
})

test('the last block brings the tabs of goods, if it has any', () => {
  expect(categoryTabs(template)).toEqual({ tabsList: [{ id: 8, name: '水果' }], styleType: 2 })
  expect([categoryTabs([]), categoryTabs([banner(1)])]).toEqual([undefined, undefined])
})
