/*
 * Checks what the layouts put into the drawing list: the link of the code, the prices and the
 * place of a name. The links and prices in the shared content all differ, so a layout that reads
 * the wrong field is noticed.
 */
import { expect, test } from 'vitest'
import { getPosterFormatter, leadsSomewhere, type PosterContent } from './poster-layouts'

const content: PosterContent = {
  backgrounds: { card: 'card' },
  userInfo: {},
  shareDetail: { path: 'path', copyLink: 'copyLink', url: 'url' },
  posterInfo: { price: '10', groupon_price: '8', currentprice: '7' },
  linkShare: 'given',
  shop: {},
}

test.each([
  ['chatCode', 'url', []],
  ['chumShare', 'given', []],
  ['transfer', 'given', []],
  ['userShare', 'path', []],
  ['user', 'path', []],
  ['chat', 'copyLink', []],
  ['goods', 'copyLink', ['￥10']],
  ['groupon', 'path', ['￥8']],
  ['groupon_shequ', 'path', ['￥7']],
  ['seckill', 'path', ['￥10']],
])('the %s poster carries the right link and price', (type, link, prices) => {
  const { drawArray = [] } = getPosterFormatter(type, content)
  // The whole list is compared, so a second code would fail as well as a wrong one.
  expect(drawArray.filter(item => item.type === 'qrcode').map(({ text }) => text)).toEqual([link])
  expect(drawArray.flatMap(item => (item.type === 'text' && item.text.startsWith('￥') ? [item.text] : []))).toEqual(prices)
})

test('there is no poster without a layout or without a link', () => {
  expect(leadsSomewhere(getPosterFormatter('goods', content))).toBe(true)
  expect(leadsSomewhere(getPosterFormatter('score', content))).toBe(false)
  // Without copyLink the code is still in the list, but with an empty text, and that doesn't count
  // as a link.
  expect(leadsSomewhere(getPosterFormatter('goods', { ...content, shareDetail: {} }))).toBe(false)
})

// Up to nine characters the start is 300 - 13 * length, so 2 gives 274 and 9 gives 183; from ten
// on it stays at 140.
test.each([
  [2, 274],
  [9, 183],
  [10, 140],
  [16, 140],
])('a name of %i characters begins at %i on its card', (length, dx) => {
  const { drawArray } = getPosterFormatter('chatCode', { ...content, shareDetail: { title: '名'.repeat(length) } })
  // The face comes first in the list, the name second.
  expect(drawArray![1]).toMatchObject({ type: 'text', dx })
})
