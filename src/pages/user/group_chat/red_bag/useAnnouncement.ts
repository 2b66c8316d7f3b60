import { reactive, ref } from 'vue'
import { useBusy } from '@/composables/useBusy'
import { useNextStep } from '@/composables/useNextStep'
import { $http, holdSession } from '@/kavero/request'
import { isLost } from '@/records/reply'
import type { UnsentMessage } from '@/records/storage'
import { usePage } from '@/runtime/page-events'
import { getStorage } from '@/runtime/storage'
import { outboxKey, storeUnsent } from '../conversation/useOutbox'
import { isInHistory } from '../conversation/useSendOnce'

interface Destination {
  list_id: string
  /** The request's `type`: 0 between two people, 1 in a group. */
  type: 0 | 1
  arrived(): unknown
}

/**
 * Tells a conversation that isn't open of money that has moved. Until the server has the message it lies in that conversation's
 * outbox, so it is sent also when the person leaves this page; every try has the same uuid.
 */
export function useAnnouncement({ list_id, type, arrived }: Destination) {
  const page = usePage()
  const next = useNextStep()
  const sending = useBusy()
  const isSameSession = holdSession()
  const outbox = outboxKey(String(getStorage('userInfo')?.id ?? ''), list_id)
  const message = ref(page.kept<UnsentMessage>('announcement'))
  const isSent = ref(page.kept<boolean>('announced') ?? false)

  async function post(unsent: UnsentMessage): Promise<boolean> {
    const { type: content_type, content, voice_time, uuid } = unsent
    const reply = await $http('imchat.textMsgV2', { list_id, content_type, content, voice_time, type, uuid })
    if (reply.code !== 1) storeUnsent(outbox, uuid, { ...unsent, state: isLost(reply) ? 'unanswered' : 'refused' })
    return reply.code === 1
  }

  const send = (unsent: UnsentMessage, mayHaveArrived: boolean) =>
    sending.run(async () => {
      const isThere = mayHaveArrived && (await isInHistory(list_id, unsent.uuid))
      if (isThere === undefined) return next.say('网络不给力，请稍后重试')
      if (!isThere && !(isSameSession() && (await post(unsent)))) return
      storeUnsent(outbox, unsent.uuid)
      isSent.value = true
      page.keep('announced', true)
      await arrived()
    })

  function announce(draft: Pick<UnsentMessage, 'type' | 'content' | 'uuid' | 'voice_time'>, msg = draft.content) {
    const unsent: UnsentMessage = { ...draft, msg, date: Date.now(), state: 'sending' }
    message.value = unsent
    page.keep('announcement', unsent)
    storeUnsent(outbox, unsent.uuid, unsent)
    return send(unsent, false)
  }

  return reactive({ message, isSent, busy: sending.busy, announce, retry: () => message.value && send(message.value, true) })
}

export type Announcement = ReturnType<typeof useAnnouncement>
