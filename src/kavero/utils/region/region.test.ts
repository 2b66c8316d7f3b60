/*
 * Checks how a written address becomes a region, over one small region tree that is built once.
 * extractRegion cuts the region text out of an address, findAreaIds looks such a text up in the
 * tree, and readRegion does both for a whole address. The ids that come back are turned into names
 * again before they are compared, so the tables stay readable.
 */
import { expect, test } from 'vitest'
import type { AreaNode } from '@/records/address'
import { extractRegion } from './extract-region'
import { findAreaIds } from './find-area-ids'
import { readRegion } from './read-region'

let lastId = 0
/**
 * Children are arguments and so get their ids before their parent: 东城区 is 1, 朝阳区 2, 市辖区 3, 北京市 4.
 * Counting starts at 1 because readRegion takes an empty or zero id for nothing found.
 */
const node = (label: string, children?: AreaNode[]): AreaNode => ({ label, value: ++lastId, children })

/**
 * Rows below depend on these places: 市中区 lies in two cities, 天门市 hangs below a level that
 * addresses leave out, and 石岐街道 stands where other cities have districts.
 */
const tree = [
  node('北京市', [node('市辖区', [node('东城区'), node('朝阳区')])]),
  node('湖北省', [node('武汉市', [node('武昌区')]), node('省直辖县级行政区划', [node('天门市'), node('潜江市')])]),
  node('广东省', [node('深圳市', [node('福田区'), node('南山区')]), node('广州市', [node('天河区')]), node('中山市', [node('石岐街道')])]),
  node('浙江省', [node('金华市', [node('婺城区'), node('义乌市')])]),
  node('内蒙古自治区', [node('锡林郭勒盟', [node('正蓝旗')])]),
  node('山东省', [node('济南市', [node('市中区')]), node('青岛市', [node('市南区')]), node('枣庄市', [node('市中区')])]),
  node('河北省', [node('唐山市', [node('路南区')])]),
  node('云南省', [node('红河哈尼族彝族自治州', [node('红河县'), node('蒙自市'), node('河口瑶族自治县')])]),
]

/**
 * Each id is looked up only below the parent found before it, so a district paired with the wrong
 * city shows as an empty part.
 */
function namesOf({ province_id, city_id, area_id }: ReturnType<typeof findAreaIds>): string {
  const province = tree.find(({ value }) => value === province_id)
  const city = province?.children?.find(({ value }) => value === city_id)
  const district = city?.children?.find(({ value }) => value === area_id)
  return [province, city, district].map(found => found?.label ?? '').join('/')
}

// No tree is passed here, so the wording alone decides. A missing province keeps its place empty,
// as in -深圳市-南山区.
test.each([
  ['湖北省天门市竟陵街道人民大道1号', '湖北省-天门市'],
  ['广东深圳市南山区科技园2栋', '广东-深圳市-南山区'],
  ['广东省 深圳市　南山区', '广东省-深圳市-南山区'],
  ['深圳市南山区', '-深圳市-南山区'],
  ['内蒙古自治区锡林郭勒盟正蓝旗上都镇', '内蒙古自治区-锡林郭勒盟-正蓝旗'],
  ['广东省深圳市科技园', '广东省-深圳市'],
  // A short name counts only as a word of its own.
  ['广东2栋', ''],
  ['北京市市辖区朝阳区', '北京市'],
  ['好又多超市深圳市南山区', '-好又多超市-深圳市南山区'],
  ['Baker Street 221B', ''],
])('%s is read as “%s”', (address, region) => {
  expect(extractRegion(address)).toBe(region)
})

// The tree supplies the level that people leave out: 北京市朝阳区 gains 市辖区 in the middle.
test.each([
  ['北京市朝阳区建国路88号', '北京市-市辖区-朝阳区'],
  ['北京市朝阳区建国路88号现代城小区', '北京市-市辖区-朝阳区'],
  ['广东深圳南山区科技园小区', '广东-深圳市-南山区'],
  ['北京国贸大厦', '北京-北京'],
  ['北京市国贸大厦', '北京市'],
])('with the tree at hand, %s is read as “%s”', (address, region) => {
  expect(extractRegion(address, tree)).toBe(region)
})

// The ids stop where the tree does: 东莞市 is not in it, so only 广东省 is found and the text stays as
// written.
test.each([
  ['广东-深圳市-南山区', '广东省/深圳市/南山区', '广东省-深圳市-南山区'],
  ['-深圳市-南山区', '广东省/深圳市/南山区', '广东省-深圳市-南山区'],
  ['湖北省-天门市', '湖北省/省直辖县级行政区划/天门市', '湖北省-天门市'],
  ['湖北省-湖北省-天门市', '湖北省/省直辖县级行政区划/天门市', '湖北省-天门市'],
  ['-潜江市', '湖北省/省直辖县级行政区划/潜江市', '湖北省-潜江市'],
  ['北京市-北京市-朝阳区', '北京市/市辖区/朝阳区', '北京市-市辖区-朝阳区'],
  ['广东省-深圳市', '广东省/深圳市/', '广东省-深圳市'],
  ['广东省-东莞市-南城街道', '广东省//', '广东省-东莞市-南城街道'],
  ['', '//', ''],
])('“%s” stands in the region tree as %s', (text, place, areaText) => {
  const match = findAreaIds(text, tree)
  expect([namesOf(match), match.area_text]).toEqual([place, areaText])
})

test('without a tree nothing is found and the region text stays as it was', () => {
  expect(findAreaIds('广东省-深圳市-南山区', [])).toEqual({ province_id: '', city_id: '', area_id: '', area_text: '广东省-深圳市-南山区' })
})

// After 浙江省, 义乌市 stands at 0 and 金华市 at 3, so the leftmost name wins. 市中区 matches in two cities at
// the same place, so the walk stops at 山东省. 天河区 belongs to 广州市 and gets no id under 深圳市.
test.each([
  ['北京市朝阳区建国路6号超市旁', '北京市/市辖区/朝阳区', '北京市-市辖区-朝阳区'],
  ['北京朝阳区万达城市广场', '北京市/市辖区/朝阳区', '北京市-市辖区-朝阳区'],
  ['浙江省金华市义乌市稠城街道幸福小区', '浙江省/金华市/义乌市', '浙江省-金华市-义乌市'],
  ['浙江省义乌市金华市场', '浙江省/金华市/义乌市', '浙江省-金华市-义乌市'],
  ['好又多超市深圳市南山区', '广东省/深圳市/南山区', '广东省-深圳市-南山区'],
  ['湖北省天门市竟陵街道', '湖北省/省直辖县级行政区划/天门市', '湖北省-天门市'],
  ['北京市建国路6号超市旁', '北京市//', '北京市'],
  // Neither a street nor the district of another city stands in for the one that is missing.
  ['广东省深圳市福田路1号', '广东省/深圳市/', '广东省-深圳市'],
  ['广东省深圳市天河区', '广东省/深圳市/', '广东省-深圳市-天河区'],
  ['武汉路5号', '//', ''],
  ['朝阳路5号2栋301', '//', ''],
  ['北京朝阳路5号', '北京市//', '北京'],
  ['北京朝阳一路5号', '北京市//', '北京'],
  ['武汉朝阳路5号', '//', ''],
  ['武汉路5号武昌区', '//', ''],
  ['山东青岛中山路3号', '山东省/青岛市/', '山东-青岛市'],
  ['6号超市朝阳区', '//', '-号超市-朝阳区'],
  ['广东省深圳石岐街道3号', '广东省/深圳市/', '广东省-深圳市'],
  // A name that two cities have says nothing without its city.
  ['山东省市中区光明路1号', '山东省//', '山东省'],
  // Right after the province a name counts as people write it.
  ['广东南山科技园2栋', '广东省/深圳市/南山区', '广东省-深圳市-南山区'],
  ['云南红河蒙自天马路1号', '云南省/红河哈尼族彝族自治州/蒙自市', '云南省-红河哈尼族彝族自治州-蒙自市'],
  ['云南红河州河口县人民路1号', '云南省/红河哈尼族彝族自治州/河口瑶族自治县', '云南省-红河哈尼族彝族自治州-河口瑶族自治县'],
  ['唐山路南区新华道1号', '河北省/唐山市/路南区', '河北省-唐山市-路南区'],
  ['英国伦敦市贝克街', '//', '-英国伦敦市'],
])('a parcel for %s goes to %s', (address, place, areaText) => {
  const match = readRegion(address, tree)
  expect([namesOf(match), match.area_text]).toEqual([place, areaText])
})
