/*
 * Plays requests against a fresh world in each test and checks what other people then see. `ask`
 * gives the whole answer, so a refusal shows as code 0, while `call` gives the data itself.
 */
import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'
import { uploadsOf } from '../uploads/uploads.ts'

/**
 * The uuid defaults to the content, so equal texts share one and a text can be named by its words
 * later.
 */
const text = (list_id: number, content: string, uuid = content) => ({ list_id, content_type: 'text', content, uuid })

test('a message that is sent again under its uuid stands there twice', async () => {
  const { as } = testWorld()
  await as().call('imchat.textMsgV2', text(31, '你好'))
  await as().call('imchat.textMsgV2', text(31, '你好'))
  expect((await as('lisi2024').call('imchat.chatListV2')).list[0]).toMatchObject({ list_id: 31, last_msg: '你好', no_reader_num: 2 })
})

// The first announcement finds no message and is refused. Posting doesn't look back for it, so the
// picture stays empty until the second one fills it.
test('a file that comes before its message is refused, and is not kept for it', async () => {
  const { as, world } = testWorld()
  uploadsOf(world).keep('/storage/a.png', { bytes: new Uint8Array(1), type: 'image/png' })
  const announce = () => as().ask('imchat.Preload', { uuid: 'p', url: 'a.png', fullurl: '/a.png' })
  const picture = async () => (await as().call('imchat.messageListChat_V2', { list_id: 31 })).list[0]?.msg.content
  expect((await announce()).code).toBe(0)
  await as().call('imchat.textMsgV2', { list_id: 31, content_type: 'image', content: '', uuid: 'p' })
  expect(await picture()).toBe('')
  await announce()
  expect(await picture()).toBe('/a.png')
})

test('outsiders neither read nor write, and members recall only their own messages', async () => {
  const { as, control } = testWorld()
  // Written before the group is muted, so that there is somebody else's message for the fourth
  // request to recall.
  await as('lisi2024').call('imchat.textMsgV2', text(41, '通知'))
  control('chat/group', { list_id: 41, settings: { isMuted: true } })
  // In order: no seat in 31, no seat in 42, a muted group, another's message, and a kind without
  // `take`.
  const refused = [
    await as('wangwu3').ask('imchat.messageListChat_V2', { list_id: 31 }),
    await as('wangwu3').ask('imchat.textMsgV2', text(42, '插嘴')),
    await as().ask('imchat.textMsgV2', text(41, '禁言中')),
    await as().ask('imchat.withdraw', { list_id: 41, uuid: '通知' }),
    await as().ask('imchat.textMsgV2', { ...text(31, '假的'), content_type: 'system' }),
  ]
  expect(refused.map(({ code }) => code)).toEqual([0, 0, 0, 0, 0])
})

test('a video that is forwarded as its address alone gets its whole record', async () => {
  const { as, control } = testWorld()
  const video = { content: '/a.mp4', width: 9, height: 16 }
  // The record is kept in 31 and forwarded to 32, as the search covers all conversations. Without
  // a match the size would be 640 by 360.
  control('chat/say', { username: 'lisi2024', list_id: 31, kind: 'video', contents: [video] })
  await as().call('imchat.textMsgV2', { list_id: 32, content_type: 'video', content: '/a.mp4', uuid: 'v' })
  expect((await as('wangwu3').call('imchat.messageListChat_V2', { list_id: 32 })).list[0]?.msg.content).toEqual(video)
})
