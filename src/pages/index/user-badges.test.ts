/*
 * Feeds users of different ranks to `badgesOf` and compares the texts in the order of display.
 */
import { expect, test } from 'vitest'
import { badgesOf } from './user-badges'

// A `fund_level` of '3' gives S3 and shuts out V2, although `level` is 2. The province's eight
// characters are cut to four plus dots.
test.for([
  ['a member', { level: 2, fund_level: '0', goods_agent_level: 0 }, {}, ['V2']],
  ['an investor', { level: 2, fund_level: '3', same_level: 1 }, {}, ['S3', '同级1']],
  [
    'an agent',
    { level: 0, fund_level: 0, server_center_status: '1', goods_agent_level: '3', agent_level: 1, province_level_name: '新疆维吾尔自治区' },
    { national_agent: '1' },
    ['服务中心', '全国总代理', '平台代理3级', '新疆维吾...代理'],
  ],
  ['an unknown rank', { level: 0, fund_level: 0, goods_agent_level: 4, agent_level: 0 }, {}, []],
] as const)('%s wears the right badges', ([, user, data, texts]) => {
  expect(badgesOf(user, data, true).map(({ text }) => text)).toEqual(texts)
})

test('visitors wear none', () => {
  expect(badgesOf({}, {}, false)).toEqual([])
})
