/*
 * Runs the support chat over a socket: each incoming frame names an action, and the replies go out
 * as JSON frames. A user's records are kept in the world, so they outlast the connection. A
 * message is stored at once, and the agent's answer follows after a typing pause. `userInitialize`
 * has to come before `chatRecord`, because it takes the copy of the history from which the pages
 * are cut.
 */
import type { WebSocket } from 'ws'
import type { KefuFrame, KefuRecord, KefuRecordGroup } from '../../src/records/service.ts'
import { Fields } from '../answer.ts'
import { readFrame } from '../chat/socket.ts'
import { userOfSession, type User } from '../people/users.ts'
import { timeText } from '../time.ts'
import { defineState, type World } from '../world.ts'
import { agent, answerTo, greeting, type Request } from './agent.ts'
import { connectLine, deskOf, pageSize, pastMessages, tell, typingTime } from './desk.ts'

type KeptRecord = KefuRecord & { id: number; time: number }

const sessionsOf = defineState(() => new Map<number, KeptRecord[]>())

function recordsOf(world: World, userId: number): KeptRecord[] {
  const sessions = sessionsOf(world)
  if (!sessions.has(userId)) {
    // Built once for each user, from the earlier talk with the greeting as its newest record.
    // Later calls get the same array, to which new messages are added.
    const said = [...pastMessages(world, userId), { isUsers: false, text: greeting, time: world.now() }]
    sessions.set(
      userId,
      said.map(({ isUsers, text, time }) => ({ id: world.newId(), sender: isUsers ? 'me' : 'you', message: text, message_type: 0, time })),
    )
  }
  return sessions.get(userId)!
}

/** A group for each day. On later pages a group's records come newest first. */
function historyFrame(records: KeptRecord[], page: number): KefuFrame {
  // Pages count back from the newest record. If a page held 10, 25 records would give 15 to 24 on
  // page 1 and 0 to 4 on page 3, which then reports `done`. A page beyond that is empty, not
  // negative.
  const end = Math.max(records.length - (page - 1) * pageSize, 0)
  const chat_record: KefuRecordGroup[] = []
  for (const record of records.slice(Math.max(end - pageSize, 0), end)) {
    // Month, day and time, of which the first five characters tell the days apart. A group shows
    // the time of its oldest record on the page.
    const datetime = timeText(record.time).slice(5, 16)
    if (!chat_record.at(-1)?.datetime.startsWith(datetime.slice(0, 5))) chat_record.push({ datetime, data: [] })
    chat_record.at(-1)!.data[page === 1 ? 'push' : 'unshift'](record)
  }
  return { msgtype: 'chat_record', data: { page, next_page: end > pageSize ? page + 1 : 'done', chat_record } }
}

function requestOf(message: string, type: number): Request {
  // Takes the digits after an `id=` at the start or behind a `#`, so `#id=12` gives 12. Without a
  // match the id is NaN, which equals no id.
  if (type === 4 || type === 5) return { kind: type === 4 ? 'goods' : 'order', id: Number(/(?:^|#)id=(\d+)/.exec(message)?.[1]) }
  return type === 1 ? { kind: 'picture' } : { kind: 'text', text: message }
}

function take(world: World, user: User, data: Fields): void {
  const records = recordsOf(world, user.id)
  const [message, message_type] = [data.text('message'), data.number('message_type')]
  records.push({ id: world.newId(), sender: 'me', message, message_type, time: world.now() })
  // The answer is worked out when the pause is over, so it tells the state of an order at that
  // time.
  world.after(typingTime, () => {
    const text = answerTo(world, user, requestOf(message, message_type))
    const record: KeptRecord = { id: world.newId(), sender: 'you', message: text, message_type: 0, time: world.now() }
    records.push(record)
    tell(world, 'addon', { msgtype: 'new_message', data: { ...record, session_id: user.id, record_id: record.id } }, user.id)
  })
}

/** The socket of the add-on "kefu". Who has no session is a visitor, and may only read. */
export function serveAddonChat(world: World, socket: WebSocket, query: URLSearchParams): void {
  const answer = (frame: KefuFrame): void => socket.send(JSON.stringify(frame))
  const user = userOfSession(world, (query.get('token') ?? '').replace(/^user~/, ''))
  /** As it stood when the session began, so that new messages don't shift the pages. */
  let history: KeptRecord[] = []

  function beginSession(): void {
    // Without staff no session begins, and the history stays as it was.
    if (!deskOf(world).isStaffed) return answer({ msgtype: 'user_initialize', code: 302 })
    const session = { id: user?.id ?? world.newId(), csr: agent.id, nickname: agent.name, user_tourists: !user }
    // The spread matters: `take` goes on pushing to the kept array.
    history = user ? [...recordsOf(world, user.id)] : []
    answer({ msgtype: 'user_initialize', code: 1, data: { session } })
    answer(historyFrame(history, 1))
  }

  connectLine(world, socket, 'addon', user?.id)
  socket.on('message', text => {
    const frame = readFrame(String(text))
    const [action, data] = [frame.text('a'), new Fields({ ...(frame.value('data') as object) })]
    if (action === 'userInitialize') beginSession()
    if (action === 'chatRecord') answer(historyFrame(history, data.number('page')))
    // A visitor's message is dropped without an answer.
    if (action === 'sendMessage' && user) take(world, user, data)
    if (action === 'leaveMessage') answer({ msgtype: 'leave_message', msg: '留言成功，我们会尽快联系您' })
  })
  // Sent after the message handler is in place, so that a quick reply is not lost.
  answer({ msgtype: 'initialize', data: {} })
}
