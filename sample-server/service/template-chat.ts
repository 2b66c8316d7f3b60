/*
 * Holds one service conversation per user and serves it over web sockets. A socket's message frame
 * goes to `take`, which stores it and gets a reply at once or after the typing delay. Message and
 * reply both pass through `post`, which appends to the user's list and sends the entry to that
 * user's open screens. `entriesOf` owns these lists, and history pages are cut from them.
 */
import { randomUUID } from 'node:crypto'
import type { WebSocket } from 'ws'
import type { ServiceChatEntry, ServiceContent, ServiceFrame } from '../../src/records/service.ts'
import { Fields } from '../answer.ts'
import { readFrame } from '../chat/socket.ts'
import { userOfSession, type User } from '../people/users.ts'
import { defineState, type World } from '../world.ts'
import { agent, answerTo, greeting, notice, questions, type Request } from './agent.ts'
import { connectLine, deskOf, pageSize, pastMessages, tell, typingTime } from './desk.ts'

const chatsOf = defineState(() => new Map<number, ServiceChatEntry[]>())

export const agentState = (world: World) => ({ name: `客服${agent.name}`, state: deskOf(world).isStaffed ? '在线' : '离线' })

const agentsEntry = (content: ServiceContent, date: number): ServiceChatEntry => ({
  ...content,
  uuid: randomUUID(),
  identify: 'customer_service',
  date,
  server_avatar: agent.avatar,
})

/**
 * The first call for a user builds the list from past talk, the greeting and the template entry.
 * Later calls hand out that same array, and `post` relies on this: pushing to a copy would lose
 * the message.
 */
function entriesOf(world: World, userId: number): ServiceChatEntry[] {
  const chats = chatsOf(world)
  if (!chats.has(userId)) {
    const past = pastMessages(world, userId).map(({ isUsers, text, time }) => ({
      ...agentsEntry({ type: 'text', msg: text }, time),
      ...(isUsers && { identify: 'user' }),
    }))
    chats.set(userId, [...past, agentsEntry({ type: 'text', msg: greeting }, world.now()), agentsEntry({ type: 'template' }, world.now())])
  }
  return chats.get(userId)!
}

function post(world: World, user: User, entry: ServiceChatEntry): void {
  entriesOf(world, user.id).push(entry)
  tell(world, 'template', { code: 1, type: 'message', data: entry }, user.id)
}

function requestOf(data: Fields): Request {
  const kind = data.text('type')
  if (kind === 'order' || kind === 'goods') return { kind, id: new Fields({ ...(data.value('msg') as object) }).number('id') }
  return data.text('msg').startsWith('<img src=') ? { kind: 'picture' } : { kind: 'text', text: data.text('msg') }
}

function take(world: World, user: User, data: Fields): void {
  const uuid = data.text('uuid')
  // A uuid that is already stored means a message sent again: the stored entry is echoed, and
  // neither a second entry nor a second answer arises.
  const known = entriesOf(world, user.id).find(entry => entry.uuid === uuid)
  if (known) return tell(world, 'template', { code: 1, type: 'message', data: known }, user.id)
  const content = { type: data.text('type'), msg: data.value('msg') } as ServiceContent
  post(world, user, { ...content, uuid, identify: 'user', date: world.now() })

  const say = (type: 'text' | 'system', msg: string): void => post(world, user, agentsEntry({ type, msg }, world.now()))
  const question = questions.find(({ id }) => id === data.number('question_id'))
  // Listed questions are answered at once, even with the agent away. For the rest, presence counts
  // at the moment of asking: an agent who leaves during the delay still answers.
  if (question) say('text', question.answer)
  else if (deskOf(world).isStaffed) world.after(typingTime, () => say('text', answerTo(world, user, requestOf(data))))
  else say('system', '客服暂时离线，您的留言已记录')
}

function historyOf(entries: ServiceChatEntry[], before: string) {
  // With 45 entries and a page of 20, the first call gives places 25 to 44; `before` naming place
  // 25 gives 5 to 24, and naming place 5 gives 0 to 4 with `has_more` false. An unknown uuid
  // yields -1, raised to 0, so the list comes back empty.
  const end = before ? Math.max(entries.findIndex(({ uuid }) => uuid === before), 0) : entries.length
  return { list: entries.slice(Math.max(end - pageSize, 0), end), before, has_more: end > pageSize }
}

/** The server's own service chat. */
export function serveTemplateChat(world: World, socket: WebSocket, query: URLSearchParams): void {
  const answer = (frame: ServiceFrame): void => socket.send(JSON.stringify(frame))
  const user = userOfSession(world, query.get('token') ?? '')
  if (!user) return socket.close()
  connectLine(world, socket, 'template', user.id)
  socket.on('message', text => {
    const frame = readFrame(String(text))
    const [type, data] = [frame.text('type'), new Fields({ ...(frame.value('data') as object) })]
    if (type === 'ping') answer({ code: 1, type: 'pong' })
    if (type === 'message_list') answer({ code: 1, type, data: historyOf(entriesOf(world, user.id), data.text('before')) })
    if (type === 'message') take(world, user, data)
  })
  const session_id = query.get('session_id') || randomUUID()
  const offered = questions.map(({ id, title }) => ({ id, title }))
  answer({ code: 1, type: 'init', data: { session_id, agent: agentState(world), notices: [notice], questions: offered } })
}
