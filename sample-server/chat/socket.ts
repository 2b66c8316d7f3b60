/*
 * Takes up connections to the gateway's port and routes what they send. A socket without
 * `identify` is handed on as an event. On the others, pings and history requests are answered
 * here, and a signed-in user's remaining frames go out through `frameArrived`. A user found by the
 * token joins the gateway and then gets the `init` frame and the counts.
 */
import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import { Fields } from '../answer.ts'
import type { SocketService } from '../domain.ts'
import { userOfSession, type User } from '../people/users.ts'
import { defineEvent, type World } from '../world.ts'
import { tellCounts } from './conversation-list.ts'
import { findConversation } from './conversations.ts'
import { gatewayOf, type Frame } from './gateway.ts'
import { historyPage } from './records.ts'
import { greetSoon } from './small-talk.ts'

/** A signed-in phone has sent the gateway a frame. */
export const frameArrived = defineEvent<{ user: User; frame: Fields }>()

/** A client that isn't the app's chat has connected to the gateway's port: it names no `identify`. */
export const guestConnected = defineEvent<{ socket: WebSocket; query: URLSearchParams }>()

export function readFrame(text: string): Fields {
  try {
    // Spreading turns a parsed `null` or number into an empty object, so `Fields` gets an object
    // for any valid JSON. Text that doesn't parse gives empty fields instead of an exception in
    // the socket's listener.
    return new Fields({ ...JSON.parse(text) })
  } catch {
    return new Fields()
  }
}

function historyFrame(world: World, user: User, request: Fields): Frame {
  const conversation = findConversation(world, request.number('list_id'))
  const seat = conversation?.seats.get(user.id)
  // Without a seat in the conversation the user gets the same empty page as for an unknown
  // `list_id`.
  const message_list = conversation && seat ? historyPage(world, conversation, seat, request.number('last_id')) : { list: [], last_page: 1 }
  return { code: 1, type: 'message_list', msg_type: conversation?.group ? 'chat_group' : 'chat_one', data: { message_list } }
}

export const chatSocket: SocketService = {
  isAway: world => gatewayOf(world).isAway,
  connect(socket, world, query) {
    if (!query.has('identify')) return guestConnected.emit(world, { socket, query })
    const answer = (frame: Frame): void => socket.send(JSON.stringify(frame))
    const user = userOfSession(world, query.get('token') ?? '')
    socket.on('message', text => {
      const frame = readFrame(String(text))
      // Pings come before the check for a user, so a connection with an unknown token gets its
      // `pong` too.
      if (frame.text('type') === 'ping') return answer({ code: 1, type: 'pong' })
      if (!user) return
      if (frame.text('type') === 'message_list') answer(historyFrame(world, user, new Fields({ ...(frame.value('data') as object) })))
      else frameArrived.emit(world, { user, frame })
    })
    // With an unknown token the socket stays open but doesn't join the gateway, and its listener
    // answers nothing but pings.
    if (!user) return
    gatewayOf(world).join(socket, user)
    answer({ code: 1, type: 'init', msg_type: 'chat_one', data: { session_id: query.get('session_id') || randomUUID() } })
    tellCounts(world, user.id)
    // `greetSoon` runs now and starts the delay; what it returns is the cancellation, which
    // becomes the `close` listener. A visitor who leaves early is therefore not written to.
    if (world.isLivedIn) socket.on('close', greetSoon(world, user.id))
  },
}
