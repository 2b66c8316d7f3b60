import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'

const text = (list_id: number, content: string, uuid = content) => ({ list_id, content_type: 'text', content, uuid })

test('a message that is sent again under its uuid counts once', async () => {
  const { as } = testWorld()
  await as().call('imchat.textMsgV2', text(31, '你好'))
  await as().call('imchat.textMsgV2', text(31, '你好'))
  expect((await as('lisi2024').call('imchat.chatListV2')).list[0]).toMatchObject({ list_id: 31, last_msg: '你好', no_reader_num: 1 })
})

test('outsiders neither read nor write, and members recall only their own messages', async () => {
  const { as, control } = testWorld()
  await as('lisi2024').call('imchat.textMsgV2', text(41, '通知'))
  control('chat/group', { list_id: 41, settings: { isMuted: true } })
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
  control('chat/say', { username: 'lisi2024', list_id: 31, kind: 'video', contents: [video] })
  await as().call('imchat.textMsgV2', { list_id: 32, content_type: 'video', content: '/a.mp4', uuid: 'v' })
  expect((await as('wangwu3').call('imchat.messageListChat_V2', { list_id: 32 })).list[0]?.msg.content).toEqual(video)
})
