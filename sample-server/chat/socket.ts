import { randomUUID } from 'node:crypto'
import type { SocketService } from '../domain.ts'
import { userOfSession } from '../people/users.ts'
import { chatsOf } from './chats.ts'
import { gatewayOf, type Frame } from './gateway.ts'

const firstMessageAfter = 20

export const chatSocket: SocketService = {
  isAway: world => gatewayOf(world).isAway,
  connect(socket, world, query) {
    const answer = (frame: Frame): void => socket.send(JSON.stringify(frame))
    socket.on('message', text => {
      if (String(text).includes('"ping"')) answer({ code: 1, type: 'pong' })
    })
    const user = userOfSession(world, query.get('token') ?? '')
    if (!user) return
    gatewayOf(world).join(socket, user)
    answer({ code: 1, type: 'init', msg_type: 'chat_one', data: { session_id: query.get('session_id') || randomUUID() } })
    chatsOf(world).tellCounts(user.id)
    // Somebody writes while the app is open, so that a visitor sees and hears it.
    if (world.isLivedIn) socket.on('close', world.after(firstMessageAfter, () => chatsOf(world).greet(user.id)))
  },
}
