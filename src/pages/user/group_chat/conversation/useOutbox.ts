import { onBeforeMount, toRaw, watch, watchEffect } from 'vue'
import { addToOutbox, noteArrival, resumeOutbox } from '@/kavero/shell/outbox'
import { dropUnsent, isStatusMessage, unsentIn, unsentMessage } from '@/kavero/shell/unsent'
import { dropUpload, keepForUpload, queuedUpload, uploadOf, type UploadDetails } from '@/kavero/shell/uploads'
import type { UnsentMessage } from '@/records/storage'
import { problemOf } from './delivery'
import { addressOf, fillAddress, newUuid, type Content } from './entries'
import type { Thread } from './thread'

export type Outgoing = Content & {
  /** What the server gets, where that isn't what the bubble shows. */
  content?: unknown
  uuid?: string
  /** The request's `voice_time`; null leaves it out. */
  voice_time?: 0 | null
  /** The file that fills the message later. */
  media?: { file: Blob } & Omit<UploadDetails, 'uuid'>
}

/** The conversation's side of the app's outbox: it shows what waits there, and adds to it. */
export function useOutbox({ kind, list_id, user_id, me, timeline, scroller }: Thread) {
  const unsent = () => unsentIn(me.id, list_id)

  function echo({ type, msg, uuid, date, upload }: Pick<UnsentMessage, 'type' | 'msg' | 'uuid' | 'date' | 'upload'>): void {
    const content = { type, msg } as Content
    timeline.add({ ...content, uuid, date, local: upload?.content, isMine: true, isDeleted: false, senderId: me.id, face: me.face, name: '' })
    scroller.value?.toEnd()
  }

  /** Other pages and windows write here too, and delete what hasn't gone. */
  function show(message: UnsentMessage): void {
    const entry = timeline.find(message.uuid)
    if (!entry && message.state !== 'dropped') echo(message)
    if (!entry || message.state !== 'dropped' || isStatusMessage(message)) return
    Object.assign(entry, message.isRecalled ? { type: 'system', msg: kind.ownRecallLine(me.username) } : { isDeleted: true })
  }

  /** Completes when the first try has ended, and tells whether the server has the message. */
  async function send({ type, msg, content = msg, uuid = newUuid(list_id, user_id), voice_time = 0, media }: Outgoing): Promise<boolean> {
    const upload = media && keepForUpload({ ...media, uuid }, me.id)
    echo({ type, msg, uuid, date: Date.now(), upload })
    addToOutbox({ user_id: me.id, list_id, list_type: kind.type, uuid, type, msg, content, voice_time: voice_time ?? undefined, upload })
    return !(await problemOf(uuid))
  }

  /** Nothing more is done for a message that was deleted or recalled. */
  function discard(uuid: string): void {
    const [message, upload] = [unsentMessage(uuid), queuedUpload(uuid)]
    if (message) dropUnsent(message)
    if (upload) dropUpload(upload)
  }

  onBeforeMount(() => {
    watch(unsent, messages => messages.forEach(show), { immediate: true })
    resumeOutbox()
  })
  // What the page has from the history has arrived, whatever became of its answer.
  watch(
    () => unsent().filter(({ uuid }) => timeline.find(uuid)?.order !== undefined),
    arrived => arrived.forEach(({ uuid }) => noteArrival(uuid)),
  )
  watchEffect(() => {
    for (const entry of timeline.entries.value) {
      const upload = toRaw(entry).local && addressOf(entry) === '' ? uploadOf(entry.uuid) : undefined
      if (upload?.url) fillAddress(entry, upload.url, upload.size)
    }
  })

  return { send, discard }
}

export type Outbox = ReturnType<typeof useOutbox>
