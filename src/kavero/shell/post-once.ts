import { $http, unasked } from '@/kavero/request'
import { isLost } from '@/records/reply'
import type { UnsentMessage } from '@/records/storage'
import { readFile } from '@/runtime/device/files'
import { pause } from '@/runtime/device/pause'
import { timeLimit } from '@/runtime/network/http'
import { amend, isWaiting, reread } from './unsent'

/* A server may show a message as often as it is posted. So after a post without an answer, the history is asked first. */

export interface Outcome {
  /**
   * "unanswered" and "broken": the post got no answer, or an error page, and the history doesn't have the message.
   * "cutOff": the line is down, and nothing is known. "gone": its file has left the device. "recalled": nobody can read it.
   */
  end: 'arrived' | 'refused' | 'unanswered' | 'broken' | 'cutOff' | 'gone' | 'recalled'
  problem?: string
}

/** So long the server may still be at a post whose call has failed … */
const timeAfterFailure = 2500
/** … and at one that a restart has cut off, on a fast line. */
const timeAfterRestart = 5000
/** By so much the phone's clock may be ahead of the server's. */
const clockError = 15 * 60_000
const timeToStoreFile = 2000

/** Reads the history back to when the message was written. Undefined when it isn't there. */
async function lookFor({ list_id, uuid, date }: UnsentMessage, mayGoOn: () => boolean): Promise<Outcome | undefined> {
  for (let page = 1, last_id = 0; mayGoOn(); page++) {
    const reply = await unasked(() => $http('imchat.messageListChat_V2', { page, list_id, last_id }, '', false))
    // Whoever has been removed from a group may not read it either.
    if (reply.code === 0) return { end: 'refused', problem: reply.msg }
    if (reply.code !== 1 || !mayGoOn()) break
    const { list } = reply.data
    if (list.some(record => String(record?.msg?.uuid) === uuid)) return { end: 'arrived' }
    const oldest = list.at(-1)?.msg
    const reached = Number(oldest?.id)
    if (!reached || reached === last_id || Number(oldest?.time) * 1000 < date - clockError) return undefined
    last_id = reached
  }
  return { end: 'cutOff' }
}

/** What became of an earlier post. That the history lacks it counts only once the server has had its time. */
async function settleDoubt(message: UnsentMessage, inDoubtUntil: number, mayGoOn: () => boolean): Promise<Outcome | undefined> {
  const asked = Date.now()
  const outcome = await lookFor(message, mayGoOn)
  if (outcome || asked >= inDoubtUntil) return outcome
  const slowness = Date.now() - asked
  const until = Math.min(inDoubtUntil, Date.now() + timeAfterRestart + 2 * slowness)
  while (Date.now() < until && mayGoOn()) await pause(250)
  return lookFor(message, mayGoOn)
}

/** Another window may be storing the file at this moment, so it is looked for twice. */
async function hasLostFile({ upload }: UnsentMessage): Promise<boolean> {
  const isMissing = async () => upload !== undefined && !(await readFile(upload.content).catch(() => true))
  return (await isMissing()) && pause(timeToStoreFile).then(isMissing)
}

/** Takes back a message that the server has, or may have. When it refuses that, the person is told, and the message is as it was. */
async function recall(message: UnsentMessage, outcome: Outcome): Promise<Outcome> {
  const { list_id, uuid } = message
  const reply = await unasked(() => $http('imchat.withdraw', { list_id, type: 0, uuid }))
  if (isLost(reply) || reply.code === 401) return { end: 'cutOff' }
  amend(message, reply.code === 1 ? { inDoubtUntil: undefined } : { isRecalled: false })
  return reply.code === 1 ? { end: 'recalled' } : outcome
}

/** One try to bring a message to the server. It ends as "cutOff" when `isItsTurn` says on the way that it no longer should. */
export async function postOnce(message: UnsentMessage, isItsTurn: () => boolean): Promise<Outcome> {
  const outcome = await post(message, isItsTurn)
  const { isRecalled, inDoubtUntil } = reread(message) ?? {}
  const mayBeThere = outcome.end === 'arrived' || (outcome.end === 'refused' && inDoubtUntil)
  return isRecalled && mayBeThere ? recall(message, outcome) : outcome
}

async function post(message: UnsentMessage, isItsTurn: () => boolean): Promise<Outcome> {
  const { list_id, type: content_type, content, voice_time, list_type: type, uuid, inDoubtUntil } = message
  const mayGoOn = (): boolean => isItsTurn() && isWaiting(reread(message))
  const earlier = inDoubtUntil && (await settleDoubt(message, inDoubtUntil, mayGoOn))
  if (earlier) return earlier
  const isGone = await hasLostFile(message)
  if (reread(message)?.isRecalled) return { end: 'recalled' }
  if (isGone) return { end: 'gone', problem: '文件已不存在，发送失败' }
  if (!mayGoOn()) return { end: 'cutOff' }

  amend(message, { inDoubtUntil: Date.now() + timeLimit })
  const reply = await unasked(() => $http('imchat.textMsgV2', { list_id, content_type, content, voice_time, type, uuid }, '', false))
  if (reply.code === 1) return { end: 'arrived' }
  if (!isLost(reply)) {
    amend(message, { inDoubtUntil: inDoubtUntil && Date.now() })
    // After an expired session the message waits for its sender.
    return reply.code === 401 ? { end: 'cutOff' } : { end: 'refused', problem: reply.msg }
  }
  // A call that a closing window takes with it fails too, while the server is still at it.
  await pause(100)
  amend(message, { inDoubtUntil: Date.now() + timeAfterFailure })
  return (await lookFor(message, mayGoOn)) ?? { end: reply.isGarbled ? 'broken' : 'unanswered' }
}
