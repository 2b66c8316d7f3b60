/*
 * Checks who may change group 41, whom its member list shows to whom, and how join and friend
 * requests travel from the one who asks to the one who decides. Each test makes its own world with
 * testWorld, so changes don't carry over. `ask` is used where the code or message of a reply is
 * checked, `call` where the data counts or the step just has to happen.
 */
import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'

// In group 41 anran101 is the owner, lisi2024 (8) and 102 are administrators, and zhangsan1 (7) and wangwu3 (9) are members.
const list_id = 41

// An administrator may remove 9, but 102 is their equal, so the row with both expects the whole
// removal to be refused.
test.for([
  ['zhangsan1', 'imchat.removeChat', { users: [9] }],
  ['zhangsan1', 'imchat.groupIsMsg', { value: '1' }],
  ['zhangsan1', 'imchat.setGroupData', { type: 'notice', content: '假通知' }],
  ['zhangsan1', 'imchat.applyGroup', {}],
  ['lisi2024', 'imchat.removeChat', { users: [9, 102] }],
  ['lisi2024', 'imchat.setGroupAdmin', { users: [7] }],
  ['lisi2024', 'imchat.setGroupData', { type: 'name_edit_status', content: 1 }],
  ['lisi2024', 'imchat.transferGroupLeader', { user_id: 7 }],
  ['lisi2024', 'imchat.removeGroup', {}],
] as const)('%s may not use %s with %o', async ([username, key, fields]) => {
  const reply = await testWorld().as(username).ask(key, { list_id, ...fields })
  // Other refusals have code 0 too; the text ties this one to missing rights.
  expect(reply).toMatchObject({ code: 0, msg: expect.stringContaining('没有权限') })
})

test('the member filter tells administrators from those beneath the viewer', async () => {
  const { as } = testWorld()
  async function members(username: string, is_admin: number) {
    const { list } = await as(username).call('imchat.groupMember', { list_id, is_admin })
    return list.map(({ user_id }) => user_id)
  }
  expect(await members('zhangsan1', 2)).toHaveLength(12)
  expect(await members('zhangsan1', 1)).toEqual([8, 102])
  expect(await members('zhangsan1', 0)).toEqual([])
  // 12 seats less the owner and the two administrators leave 9; for the owner below, 12 less one
  // leaves 11.
  expect(await members('lisi2024', 0)).toHaveLength(9)
  expect(await members('anran101', 0)).toHaveLength(11)
})

test('a member’s invitation waits, once, and only somebody in charge decides it', async () => {
  const { as } = testWorld()
  await as().call('imchat.addChat', { list_id, users: [103] })
  // Repeated on purpose: just one request may be waiting afterwards.
  await as().call('imchat.addChat', { list_id, users: [103] })
  // Code 0 shows that the invitation alone gives no seat; the same question at the end gets code
  // 1.
  expect((await as('baoyu103').ask('imchat.getChatDetails', { list_id })).code).toBe(0)
  const requests = (await as('lisi2024').call('imchat.applyGroup', { list_id }))!
  expect(requests).toHaveLength(1)
  const { id } = requests[0]!
  expect((await as().ask('imchat.addGroupAllow', { id })).code).toBe(0)
  await as('lisi2024').call('imchat.addGroupAllow', { id })
  // Even the owner comes too late once an administrator has decided.
  expect((await as('anran101').ask('imchat.refuseGroupAllow', { id })).msg).toBe('该申请已处理')
  expect((await as('baoyu103').ask('imchat.getChatDetails', { list_id })).code).toBe(1)
})

test('only its receiver answers a friend request, and each side keeps its own remark', async () => {
  const { as } = testWorld()
  await as('wangwu3').call('imchat.friendAdd', { user_id: 106, content: '', remarks: '小曹' })
  const { data } = await as('caoyang106').call('imchat.applyFriend')
  const apply_id = data[0]!.id
  expect((await as('wangwu3').ask('imchat.friendAddAction', { apply_id })).code).toBe(0)
  await as('caoyang106').call('imchat.friendAddAction', { apply_id, ramarks: '老王' })
  async function names(username: string) {
    const book = await as(username).call('imchat.bookList')
    // The section's letter stands before the name, so 'X小曹' shows both that the remark is used as
    // the name and that it is filed under the remark's initial.
    return book.data.flatMap(({ letter, data: people }) => people.map(({ name }) => letter + name))
  }
  expect(await names('wangwu3')).toContain('X小曹')
  expect(await names('caoyang106')).toContain('L老王')
})
