import { onBeforeMount, onScopeDispose, toRaw, watchEffect } from 'vue'
import { useEvent } from '@/composables/useEvent'
import { $http, holdSession, unasked } from '@/kavero/request'
import { dropUpload, queueUpload, requeueUpload, unqueueUpload, uploadOf, type UploadDetails } from '@/kavero/shell/uploads'
import { isLost } from '@/records/reply'
import type { UnsentMessage } from '@/records/storage'
import { watchNetwork } from '@/runtime/network'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { addressOf, fillAddress, newUuid, type ChatEntry, type Content } from './entries'
import type { Thread } from './thread'
import type { History } from './useHistory'

export type Outgoing = Content & {
  /** What the server gets, where that isn't what the bubble shows. */
  content?: unknown
  uuid?: string
  /** The request's `voice_time`; null leaves it out. */
  voice_time?: 0 | null
  /** The file that fills the message later. */
  media?: { file: Blob } & Omit<UploadDetails, 'uuid'>
}

const triesInARow = 2

export const outboxKey = (userId: string, list_id: string) => `chatOutbox_${userId}_${list_id}` as const

/** Keeps a message on the device, for its conversation to send. Without a message, that uuid is taken out. */
export function storeUnsent(key: ReturnType<typeof outboxKey>, uuid: string, message?: UnsentMessage): void {
  const others = (getStorage(key) ?? []).filter(other => other.uuid !== uuid)
  const all = [...others, ...(message ? [message] : [])].sort((one, other) => one.date - other.date)
  if (all.length > 0) setStorage(key, all)
  else removeStorage(key)
}

/**
 * Own messages show at once and go out one after the other, so that they arrive in their order. Each stays on the device
 * until the server has it, and keeps its uuid through every try and every reload.
 */
export function useOutbox({ kind, list_id, user_id, me, timeline, scroller }: Thread, past: History) {
  const storageKey = outboxKey(me.id, list_id)
  const isSameSession = holdSession()
  /** Those of this page. The storage may also hold those of another page or window. */
  const unsent = new Map<string, UnsentMessage>()
  let line = Promise.resolve()

  const hasArrived = ({ uuid }: UnsentMessage): boolean => timeline.find(uuid)?.order !== undefined

  function store(uuid: string, message?: UnsentMessage): void {
    if (message) unsent.set(uuid, message)
    else unsent.delete(uuid)
    storeUnsent(storageKey, uuid, message)
  }

  function mark(message: UnsentMessage, state: UnsentMessage['state'] | 'sent'): void {
    if (!unsent.has(message.uuid)) return
    store(message.uuid, state === 'sent' ? undefined : Object.assign(message, { state }))
    const isFailed = state === 'refused' || state === 'unanswered'
    const entry = timeline.find(message.uuid)
    if (entry) entry.delivery = state === 'sent' ? undefined : isFailed ? 'failed' : 'sending'
    if (isFailed && message.upload) unqueueUpload(message.uuid)
  }

  /** A message that may have arrived is looked for before it is sent again. */
  async function outcomeOf(message: UnsentMessage, mayHaveArrived: boolean): Promise<'sent' | 'refused' | 'unanswered'> {
    const { type: content_type, content, voice_time, uuid } = message
    const fields = { list_id, content_type, content, voice_time, type: kind.type, uuid }
    for (let tries = 0; ; tries++) {
      const isKnown = hasArrived(message) || !(mayHaveArrived || tries > 0) || (await past.catchUp())
      if (hasArrived(message)) return 'sent'
      if (!isKnown || tries === triesInARow || !isSameSession() || !unsent.has(uuid)) return 'unanswered'
      const reply = await unasked(() => $http('imchat.textMsgV2', fields))
      if (!isLost(reply)) return reply.code === 1 ? 'sent' : 'refused'
    }
  }

  function enqueue(message: UnsentMessage, mayHaveArrived: boolean): Promise<void> {
    line = line.then(async () => {
      const earlier = [...unsent.values()].filter(({ date }) => date < message.date)
      const wouldOvertake = earlier.some(({ state }) => state === 'unanswered')
      mark(message, wouldOvertake ? 'unanswered' : await outcomeOf(message, mayHaveArrived))
    })
    return line
  }

  function tryAgain(message: UnsentMessage): void {
    const sending = enqueue(message, message.state !== 'refused')
    mark(message, 'sending')
    if (message.upload && !uploadOf(message.uuid)) requeueUpload(message.upload, sending)
  }

  function resume(): void {
    for (const message of unsent.values()) if (message.state === 'unanswered') tryAgain(message)
  }

  /** Shows an own message that has been sent by other means. */
  function echo(content: Content, uuid: string, details: Partial<Pick<ChatEntry, 'date' | 'local' | 'delivery'>> = {}): void {
    timeline.add({ ...content, uuid, date: Date.now(), isMine: true, isDeleted: false, senderId: me.id, face: me.face, name: '', ...details })
    scroller.value?.toEnd()
  }

  function show({ type, msg, uuid, date, upload, state }: UnsentMessage): void {
    echo({ type, msg } as Content, uuid, { date, local: upload?.content, delivery: state === 'sending' ? 'sending' : 'failed' })
  }

  /** Completes when the first try has ended, and tells whether the server has the message. */
  async function send({ type, msg, content = msg, uuid = newUuid(list_id, user_id), voice_time = 0, media }: Outgoing): Promise<boolean> {
    if (!isSameSession()) return false
    resume()
    const date = Math.max(Date.now(), ...[...unsent.values()].map(other => other.date + 1))
    const message: UnsentMessage = { uuid, type, msg, content, voice_time: voice_time ?? undefined, date, state: 'sending' }
    const sending = enqueue(message, false)
    if (media) {
      const { file, ...details } = media
      message.upload = queueUpload(file, { ...details, uuid }, sending)
    }
    store(uuid, message)
    show(message)
    await sending
    return !unsent.has(uuid)
  }

  function resend(uuid: string): void {
    const message = unsent.get(uuid)
    if (message?.state === 'refused') tryAgain(message)
    else resume()
  }

  /** Nothing more is done for a message that was deleted or recalled. */
  function discard(uuid: string): void {
    const upload = unsent.get(uuid)?.upload ?? getStorage('uploadList')?.find(item => item.uuid === uuid)
    if (upload) dropUpload(upload)
    store(uuid)
  }

  onBeforeMount(() => {
    for (const message of getStorage(storageKey) ?? []) {
      unsent.set(message.uuid, message)
      show(message)
      if (message.state !== 'refused') tryAgain(message)
    }
  })
  useEvent('chat_connected', resume)
  useEvent('chat_cleared', cleared => {
    if (String(cleared.list_id) === list_id) for (const uuid of unsent.keys()) discard(uuid)
  })
  onScopeDispose(watchNetwork(isConnected => void (isConnected && resume())))
  watchEffect(() => {
    for (const entry of timeline.entries.value) {
      const url = toRaw(entry).local && addressOf(entry) === '' && uploadOf(entry.uuid)?.url
      if (url) fillAddress(entry, url)
    }
  })

  /** Completes when all that is on its way has had its try. */
  const settled = (): Promise<void> => line

  return { send, echo, resend, discard, settled }
}

export type Outbox = ReturnType<typeof useOutbox>

/** How far an own message has come, with its file. */
export function progressOf(entry: ChatEntry): 'sending' | 'failed' | 'lost' | undefined {
  const upload = entry.local && !entry.delivery ? uploadOf(entry.uuid)?.state : undefined
  if (upload === 'gone') return 'lost'
  return upload && upload !== 'done' ? 'sending' : entry.delivery
}
