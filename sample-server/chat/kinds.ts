import type { ContentKind, FileContent, VideoContent, VoiceContent } from '../../src/records/message.ts'
import { Fields, Refused, type SignedInCall } from '../answer.ts'
import { faceOf, findUser } from '../people/users.ts'
import { sizeText, uploadsOf, type ChatFile } from '../uploads/uploads.ts'
import type { World } from '../world.ts'
import { areFriends } from './friends.ts'
import { chatsOf, type Conversation, type Message } from './state.ts'

export interface Reading {
  world: World
  conversation: Conversation
  message: Message
  readerId: number
  isLive: boolean
}

/** How the server treats one kind of message. */
export interface Kind {
  /** Stands for it in the conversation list. */
  preview: string
  /** Makes what is kept of the request's `content`, or throws `Refused`. Without it, nobody can send this kind. */
  take?(call: SignedInCall, conversation: Conversation): unknown
  /** What one reader gets; without it, what is kept. */
  show?(reading: Reading): unknown
  /** For what is sent empty: the content, once its upload is there. */
  fill?(file: ChatFile): unknown
}

function record({ fields }: SignedInCall): Record<string, unknown> {
  const content = fields.value('content')
  if (typeof content !== 'object' || content === null) throw new Refused('消息内容有误')
  return content as Record<string, unknown>
}

/** A forwarded video or file comes as its address alone: the rest stands in the message that it came from. */
function sentBefore<Content>(world: World, kind: ContentKind, address: string): Content | undefined {
  const messages = [...chatsOf(world).conversations.values()].flatMap(conversation => conversation.messages)
  return messages.find(message => message.kind === kind && (message.content as VideoContent).content === address)?.content as Content | undefined
}

const asTextWhenLive = ({ message, isLive }: Reading): unknown => (isLive ? JSON.stringify(message.content) : message.content)

/** The domain that moves the money gives "envelope" and "transfer" their `take` and `show`. */
export const kinds: Record<ContentKind, Kind> = {
  text: {
    preview: '',
    take({ fields }) {
      if (!fields.text('content')) throw new Refused('不能发送空白消息')
      return String(fields.value('content'))
    },
  },
  image: { preview: '[图片]', take: ({ fields }) => fields.text('content'), fill: file => file.fullurl },
  voice: {
    preview: '[语音]',
    take: () => '',
    fill: file => ({ url: file.fullurl, length: file.voice_time }),
    show: ({ message, readerId }) => ({
      ...(message.content as VoiceContent),
      is_voice_read: message.senderId === readerId || message.heardBy?.has(readerId) ? 1 : 0,
    }),
  },
  video: {
    preview: '[视频]',
    take(call) {
      const address = typeof call.fields.value('content') === 'object' ? new Fields(record(call)).text('content') : call.fields.text('content')
      return address && (sentBefore<VideoContent>(call.world, 'video', address) ?? { content: address, width: 640, height: 360 })
    },
    fill: ({ fullurl, width, height }) => ({ content: fullurl, width, height }),
  },
  file: {
    preview: '[文件]',
    take({ world, fields, origin }) {
      const content = fields.text('content')
      const upload = uploadsOf(world).find(content.replace(origin, ''))
      if (upload) return { content, title: upload.name ?? '文件', size: sizeText(upload.bytes.length) }
      const file = sentBefore<FileContent>(world, 'file', content)
      if (!file) throw new Refused('文件不存在')
      return file
    },
  },
  card: {
    preview: '[名片]',
    take({ world, fields }) {
      if (!findUser(world, fields.number('content'))) throw new Refused('用户不存在')
      return fields.number('content')
    },
    show({ world, message, readerId }) {
      const user = findUser(world, message.content as number)
      return user && { id: user.id, avatar: faceOf(user), nickname: user.nickname, is_friend: Number(areFriends(world, readerId, user.id)) }
    },
  },
  goods: { preview: '[商品]', take: record, show: asTextWhenLive },
  shop: { preview: '[商家]', take: record, show: asTextWhenLive },
  position: { preview: '[位置]', take: record, show: ({ message }) => JSON.stringify(message.content) },
  envelope: { preview: '[红包]' },
  transfer: { preview: '[转账]' },
  system: { preview: '' },
  system_v2: { preview: '[通知]' },
}
