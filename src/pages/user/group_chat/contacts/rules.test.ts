/*
 * Checks two pure rules without opening the app: where the arrow of a stranger's profile leads,
 * and until which day a group's code is said to hold.
 */
import { expect, test } from 'vitest'
import { writeAddress } from '@/runtime/stack/address'
import { expiryLine } from '../group/expiry'
import { pageBehindStranger } from './links'

const pages = '/pages/user/group_chat'

// An empty back_id falls back to the profile's own user_id, hence 106 in the third row.
test.for([
  [{ back: 'group', list_id: '41' }, `${pages}/group/group_message?from=detail&list_id=41`],
  [{ back: 'geren', list_id: '31', back_id: '8' }, `${pages}/message?from=detail&list_id=31&user_id=8`],
  [{ back: 'geren', list_id: '31', back_id: '' }, `${pages}/message?from=detail&list_id=31&user_id=106`],
  [{ back: 'index', to: 'index' }, '/pages/index/chat'],
  [{ back: 'book' }, `${pages}/search?from=add&back=book`],
] as const)('the arrow of a stranger’s profile leads back from %o', ([query, address]) => {
  expect(writeAddress(pageBehindStranger({ user_id: '106', ...query }))).toBe(address)
})

// The end is seven days on, across a month, a year and a leap day.
test.for([
  ['2027-03-25', '4月1日'],
  ['2026-12-28', '1月4日'],
  ['2028-02-25', '3月3日'],
])('a group’s code of %s holds until %s', ([day, end]) => {
  expect(expiryLine(new Date(`${day}T23:30`))).toContain(`(${end}前)`)
})
