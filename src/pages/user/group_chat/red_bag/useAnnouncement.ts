/*
 * Turns the outbox's state of one message into flags and a single call of `arrived`. `announce`
 * queues the message and keeps its uuid with the page. `state` is derived from that uuid, and
 * `takeState` acts on it at mount and at each change.
 */
import { computed, onMounted, reactive, ref, watch } from 'vue'
import { addToOutbox, resend } from '@/kavero/shell/outbox'
import { unsentMessage } from '@/kavero/shell/unsent'
import type { UnsentMessage } from '@/records/storage'
import { getStorage } from '@/runtime/device/storage'
import { usePage } from '@/runtime/stack/page-events'

interface Destination {
  list_id: string
  /** The request's `type`: 0 between two people, 1 in a group. */
  type: 0 | 1
  arrived(): unknown
}

/** Tells a conversation that isn't open of money that has moved, and follows that message through the outbox, also after a reload. */
export function useAnnouncement({ list_id, type: list_type, arrived }: Destination) {
  const page = usePage()
  const user_id = String(getStorage('userInfo')?.id ?? '')
  const message = ref(page.kept<{ uuid: string }>('announcement'))
  // Undefined without a message. A message that has no unsent record any more counts as sent.
  const state = computed(() => message.value && (unsentMessage(message.value.uuid)?.state ?? 'sent'))

  function follow(uuid?: string): void {
    message.value = uuid ? { uuid } : undefined
    page.keep('announcement', message.value)
  }

  function announce(draft: Pick<UnsentMessage, 'type' | 'content' | 'uuid' | 'voice_time'>, msg = draft.content): void {
    addToOutbox({ ...draft, msg, user_id, list_id, list_type })
    follow(draft.uuid)
  }

  function takeState(): void {
    if (state.value === 'dropped') follow(undefined)
    if (state.value !== 'sent' || page.kept('announced')) return
    // Marked before the call: a mount after a reload finds the state `sent` again, and without the
    // mark would run `arrived` a second time.
    page.keep('announced', true)
    void arrived()
  }

  onMounted(takeState)
  watch(state, takeState)

  return reactive({
    message,
    isSent: computed(() => state.value === 'sent'),
    busy: computed(() => state.value === 'sending'),
    announce,
    retry: () => message.value && resend(message.value.uuid),
  })
}

export type Announcement = ReturnType<typeof useAnnouncement>
