import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { chatAnswers } from './answers/chats.ts'
import { chatsOf } from './chats.ts'
import { gatewayOf, type Frame } from './gateway.ts'
import { chatSocket } from './socket.ts'

export const chat: Domain = {
  answers: [chatAnswers],
  additions: { 'user.userData': ({ world, user }) => ({ chat_num: chatsOf(world).listOf(user.id).total_no_read_num }) },
  sockets: { '/': chatSocket },
  controls: {
    gateway({ fields, world }) {
      const gateway = gatewayOf(world)
      if (fields.has('away')) gateway.isAway = fields.value('away') === true
      return ok({ connected: gateway.connectedUsers(), opened: gateway.opened })
    },
    push: forUser(({ fields, world, user }) => {
      gatewayOf(world).push(user.id, fields.value('frame') as Frame)
      return ok(null)
    }),
  },
}
