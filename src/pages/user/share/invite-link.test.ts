/*
 * Pins down which link a newcomer gets, how a place is written into its spm and read back, and how
 * an inviter's name is shortened.
 */
import { expect, test } from 'vitest'
import { getPositionParams } from '@/kavero/utils/spm'
import { appendPositionParams, chooseLink, maskName } from './invite-link'

const own = { copyLink: 'https://shop.test/?spm=7.0..4', query: 'spm=7.0..4' }

test.each([
  ['', own.copyLink],
  ['https://go.test/i?a=1&spm=7.0..1', 'https://go.test/i?a=1&spm=7.0..1'],
  ['https://go.test/i?nospm=7', 'https://shop.test/pages/user/share/down?spm=7.0..4'],
])("whatever the server's link is (%s), the newcomer's names the inviter", (inviteUrl, link) => {
  // In the last row nospm=7 doesn't count, as spm has to follow a ? or &, so the landing page
  // takes over.
  expect(chooseLink(own, 'https://shop.test/', inviteUrl)).toBe(link)
})

test.each([
  ['7.0..4', 'TV9', 0, '7.0..4.TV9.0'],
  ['7.0..4', '1234', 1, '7.0..4...1234.1'],
  ['7.0..1.1.', '1234', 0, '7.0..1.1..1234.0'],
])('the place in a link is read as it was written: %s with %s', (spm, inviteCode, position, extended) => {
  // Counted between the dots, TV9 becomes the fifth piece, while 1234 is the seventh in both of
  // its rows, whatever stood before it.
  expect(appendPositionParams(`/?spm=${spm}&a=1#b`, { inviteCode, position })).toBe(`/?spm=${extended}&a=1#b`)
  expect(getPositionParams(extended)).toEqual({ invite_code: inviteCode, position: String(position) })
})

test('a link without a place stays as it is', () => {
  expect([undefined, {}].map(selected => appendPositionParams(own.copyLink, selected))).toEqual([own.copyLink, own.copyLink])
})

test.each([
  [{ nickname: '一二三四五六七' }, '一二三...五六七(昵称)'],
  [{ nickname: '小鱼👨‍👩‍👧和小猫👍🏽' }, '小鱼👨‍👩‍👧...小猫👍🏽(昵称)'],
  [{ nickname: '🐟🐟🐟🐟🐟🐟' }, '🐟🐟🐟🐟🐟🐟(昵称)'],
  [{ nickname: '', username: 'lisi24' }, 'lisi24(昵称)'],
  [{}, '--'],
])('the inviter can be told by their name: %o', (user, name) => {
  // Seven characters are cut to three and three, six stay whole, and a joined emoji counts as one.
  expect(maskName(user)).toBe(name)
})
