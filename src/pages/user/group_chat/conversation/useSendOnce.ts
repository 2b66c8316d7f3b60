import { useNextStep } from '@/composables/useNextStep'
import { $http, unasked } from '@/kavero/request'
import type { ChatListItem } from '@/records/conversation'
import type { ContentKind } from '@/records/message'
import { isLost, type ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { newUuid } from './entries'

interface Parcel {
  content_type: ContentKind
  content: unknown
  /** What its uuid begins with. */
  ids: ServerNumber[]
}

/** Undefined when the server doesn't tell. */
export async function isInHistory(list_id: ServerNumber, uuid: string): Promise<boolean | undefined> {
  const { code, data } = await unasked(() => $http('imchat.messageListChat_V2', { page: 1, list_id, last_id: 0 }, '', false))
  return code === 1 ? data.list.some(({ msg }) => msg.uuid === uuid) : undefined
}

/** Sends messages into a conversation that isn't open. Another try sends only what hasn't arrived, under the same uuids. */
export function useSendOnce() {
  const next = useNextStep()
  /** By conversation and place. */
  const tries = new Map<string, { uuid: string; state?: 'sent' | 'unanswered' }>()

  /** Answers with what went wrong; empty when it has arrived. */
  async function sendOne({ list_id, type }: ChatListItem, { content_type, content, ids }: Parcel, place: number): Promise<string> {
    const attempt = tries.get(`${list_id}-${place}`) ?? { uuid: newUuid(...ids) }
    tries.set(`${list_id}-${place}`, attempt)
    const hasArrived = attempt.state === 'unanswered' ? await isInHistory(list_id, attempt.uuid) : attempt.state === 'sent'
    if (hasArrived !== false) return hasArrived ? '' : '网络不给力，请稍后重试'
    const reply = await $http('imchat.textMsgV2', { list_id, content_type, content, voice_time: 0, type, uuid: attempt.uuid }, '', false)
    attempt.state = reply.code === 1 ? 'sent' : isLost(reply) ? 'unanswered' : undefined
    return reply.code === 1 ? '' : reply.msg || '发送失败'
  }

  /** One after the other, so that they arrive in their order, with one word at the end. */
  return async function send(row: ChatListItem, parcels: Parcel[]): Promise<void> {
    const problems: string[] = []
    for (const [place, parcel] of parcels.entries()) problems.push(await sendOne(row, parcel, place))
    const [problem, ...more] = problems.filter(Boolean)
    if (!problem) return next.run(() => router.pushTab('/pages/index/chat'), '发送成功', 1000)
    next.say(parcels.length > 1 ? `${more.length + 1}条消息未发送：${problem}` : problem)
  }
}
