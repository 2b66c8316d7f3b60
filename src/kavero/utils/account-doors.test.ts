/*
 * Sends a table of taps through `doorOfEntry` and compares the whole door, so the wording of a
 * refusal counts as much as a path.
 */
import { expect, test } from 'vitest'
import { doorOfEntry } from './account-doors'

/**
 * The flag is text here and a number below: both forms have to be read alike.
 */
const member = { is_supplier: '0', mobile: '13800138000' }
/**
 * Without a mobile, too: its refusal at '/pages/user/share' shows that the role is checked before
 * the mobile.
 */
const supplier = { is_supplier: 1, mobile: '' }

test.for([
  ['a supplier enters the supplier page', '/pages/user/gong', supplier, { path: '/pages/user/gong' }],
  ['nobody else does', '/pages/user/gong', member, { refusal: '您还不是供货商' }],
  ['a supplier sees no team', '/pages/app/commission/team', supplier, { refusal: '供货商身份暂不支持查看' }],
  ['a supplier invites nobody', '/pages/user/share', supplier, { refusal: '供货商身份暂不支持查看' }],
  ['who invites has a mobile', '/pages/user/share', { ...member, mobile: '' }, { path: '/pages/public/profit' }],
  ['and then gets the invitation', '/pages/user/share', member, { path: '/pages/user/share' }],
  ['a team needs no mobile', '/pages/app/commission/team', { ...member, mobile: '' }, { path: '/pages/app/commission/team' }],
] as const)('%s', ([, path, user, door]) => {
  expect(doorOfEntry(path, user)).toEqual(door)
})
