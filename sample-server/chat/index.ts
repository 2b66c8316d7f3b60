/*
 * Joins the parts of the chat into one `Domain`: answers, fields for other domains' answers, the
 * socket, files, pictures, the seed and the controls. Loading the module also subscribes
 * `answerSoon` to delivered messages. The controls act on the world directly: 'chat/say' goes
 * straight to `postMessage`, past the checks of `checkMayWrite` and the `take` of each kind.
 */
import type { ContentKind } from '../../src/records/message.ts'
import { ok, Refused, type Fields } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { readRestaurant } from '../takeaway/restaurants.ts'
import type { World } from '../world.ts'
import { conversationAnswers } from './answers/conversations.ts'
import { messageAnswers } from './answers/messages.ts'
import { unreadOf } from './conversation-list.ts'
import { findConversation } from './conversations.ts'
import { answerChatFiles } from './files.ts'
import { gatewayOf, type Frame } from './gateway.ts'
import { chatAtLength, seedChats } from './history.ts'
import { messageDelivered, postMessage } from './messages.ts'
import { drawGroup, drawSnapshot } from './pictures.ts'
import { answerSoon } from './small-talk.ts'
import { chatSocket } from './socket.ts'
import { chatsOf, type Conversation } from './state.ts'
import { noteView, shopTypes } from './viewed-shops.ts'

// Media without their upload don't set this off until they are filled, because `deliver` emits the
// event only then.
messageDelivered.on(answerSoon)

/**
 * Asks for no seat, unlike `seatedIn`, since controls such as 'chat/history' have no user.
 */
function conversationNamed(world: World, fields: Fields): Conversation {
  const conversation = findConversation(world, fields.number('list_id'))
  if (!conversation) throw new Refused('会话不存在')
  return conversation
}

export const chat: Domain = {
  answers: [conversationAnswers, messageAnswers],
  additions: {
    'user.userData': ({ world, user }) => ({ chat_num: unreadOf(world, user.id), ...chatsOf(world).scales.get(user.id) }),
    'user.online_info': call => noteView(call, shopTypes.inStore, call.fields.number('id')),
    'take.shop_detail': call => noteView(call, shopTypes.takeaway, readRestaurant(call).id),
  },
  sockets: { '/': chatSocket },
  routes: { '/chat-files/': answerChatFiles },
  pictures: { group: drawGroup, snapshot: drawSnapshot },
  seed: seedChats,
  controls: {
    gateway({ fields, world }) {
      const gateway = gatewayOf(world)
      // Without `away` the call only reports. Anything but a real `true` brings the gateway back.
      // Sockets that are ended leave `connected` on their 'close' event, not at once.
      if (fields.has('away')) gateway.isAway = fields.value('away') === true
      return ok({ connected: gateway.connectedUsers(), opened: gateway.opened })
    },
    push: forUser(({ fields, world, user }) => {
      gatewayOf(world).push(user.id, fields.value('frame') as Frame)
      return ok(null)
    }),
    /** The user says each of `contents`, unchecked. */
    'chat/say': forUser(({ fields, world, user }) => {
      // The presence of `forAdmins` decides, whatever its value.
      const draft = { senderId: user.id, kind: (fields.text('kind') || 'text') as ContentKind, isForAdmins: fields.has('forAdmins') }
      return ok(fields.list('contents').map(content => postMessage(world, conversationNamed(world, fields), { ...draft, content }).uuid))
    }),
    'chat/history'({ fields, world }) {
      chatAtLength(world, conversationNamed(world, fields), fields.number('count'))
      return ok(null)
    },
    /** Changes the `settings` of a group. */
    'chat/group': ({ fields, world }) => ok(Object.assign(conversationNamed(world, fields).group ?? {}, fields.value('settings'))),
  },
}
