import { useNextStep } from '@/composables/useNextStep'
import { addToOutbox, resend } from '@/kavero/shell/outbox'
import { dropUnsent, unsentMessage } from '@/kavero/shell/unsent'
import type { ChatListItem } from '@/records/conversation'
import type { ServerNumber } from '@/records/reply'
import type { UnsentMessage } from '@/records/storage'
import { router } from '@/router'
import { getStorage } from '@/runtime/device/storage'
import { usePage } from '@/runtime/stack/page-events'
import { problemOf } from './delivery'
import { newUuid } from './entries'

interface Parcel extends Pick<UnsentMessage, 'type' | 'msg' | 'content'> {
  /** What its uuid begins with. */
  ids: ServerNumber[]
}

/** Puts messages into the outbox for a conversation that isn't open. Another try, also after a reload, adds none of them twice. */
export function useSendOnce() {
  const page = usePage()
  const next = useNextStep()
  const user_id = String(getStorage('userInfo')?.id ?? '')
  /** By conversation and place. */
  const uuids = page.kept<Record<string, string>>('parcels') ?? {}

  /** Answers with what went wrong; empty when it has arrived. */
  async function sendOne({ list_id, type }: ChatListItem, { ids, ...parcel }: Parcel, place: number): Promise<string> {
    const name = `${list_id}-${place}`
    const uuid = uuids[name] ?? newUuid(...ids)
    if (uuids[name]) resend(uuid)
    else addToOutbox({ ...parcel, user_id, list_id, list_type: Number(type) ? 1 : 0, uuid, voice_time: 0 })
    page.keep('parcels', Object.assign(uuids, { [name]: uuid }))
    const problem = await problemOf(uuid)
    const message = unsentMessage(uuid)
    // A plain refusal that is told here leaves nothing behind in the conversation.
    if (message?.state === 'refused' && !message.inDoubtUntil && page.isInFront()) {
      dropUnsent(message)
      delete uuids[name]
      page.keep('parcels', uuids)
    }
    return problem
  }

  /** They arrive in their order, with one word at the end. */
  return async function send(row: ChatListItem, parcels: Parcel[]): Promise<void> {
    const problems = await Promise.all(parcels.map((parcel, place) => sendOne(row, parcel, place)))
    const [problem, ...more] = problems.filter(Boolean)
    if (!problem) return next.run(() => router.pushTab('/pages/index/chat'), '发送成功', 1000)
    next.say(parcels.length > 1 ? `${more.length + 1}条消息未发送：${problem}` : problem)
  }
}
