import { watch } from 'vue'
import { unsentMessage } from '@/kavero/shell/unsent'
import { uploadOf } from '@/kavero/shell/uploads'
import { isOwnFault } from '@/runtime/network/faults'
import { addressOf, type ChatEntry } from './entries'

type Progress = 'sending' | 'failed' | 'lost' | undefined

const ofMessages = { uploading: 'sending', sending: 'sending', unanswered: 'failed', refused: 'failed', gone: 'lost', dropped: undefined } as const
const ofFiles = { waiting: 'sending', uploading: 'sending', failed: 'sending', refused: 'failed', gone: 'lost', done: undefined } as const

/** How far an own message has come, with its file. A "failed" one can be sent again, a "lost" one can't. */
export function progressOf(entry: ChatEntry): Progress {
  const message = entry.isMine ? unsentMessage(entry.uuid) : undefined
  if (message?.state === 'uploading') return ofFiles[uploadOf(entry.uuid)?.state ?? 'gone']
  // What was recalled turns until nobody can read it: its mark would offer to send it again.
  if (message) return message.isRecalled ? 'sending' : ofMessages[message.state]
  return entry.local && addressOf(entry) === '' ? ofFiles[uploadOf(entry.uuid)?.state ?? 'gone'] : undefined
}

/** Completes when a message of the outbox has had its try: with what went wrong, and empty when the server has it. */
export async function problemOf(uuid: string): Promise<string> {
  const isOnItsWay = (): boolean => ['uploading', 'sending'].includes(unsentMessage(uuid)?.state ?? '')
  if (isOnItsWay()) await new Promise(resolve => watch(isOnItsWay, resolve, { once: true }))
  const message = unsentMessage(uuid)
  if (!message) return ''
  if (message.state !== 'unanswered') return message.problem || '发送失败'
  return isOwnFault() ? '应用出错了，稍后将自动重发' : '网络恢复后将自动重发'
}
