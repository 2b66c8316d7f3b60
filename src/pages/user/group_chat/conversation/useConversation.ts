/*
 * Puts one open conversation together from its parts and hands it to the components of the page. A
 * single thread object is built first from the page query and the stored user, and the history,
 * outbox, voices, live frames, taps and actions all work on it and its timeline. The result is
 * provided under a private key, so a component below the page can inject it without props. Showing
 * and leaving the page also drive the mark that tells the server what was read.
 */
import { inject, onBeforeMount, provide, ref, shallowRef, type InjectionKey } from 'vue'
import type { ComposerMode } from '@/components/chat-composer/chat-composer.vue'
import { useChatScale } from '@/composables/useChatScale'
import { useInterval } from '@/composables/useInterval'
import { $http, holdSession, unasked } from '@/kavero/request'
import type { LiveMessage } from '@/records/message'
import { router } from '@/router'
import { emitEvent, listen } from '@/runtime/device/bus'
import { getStorage } from '@/runtime/device/storage'
import { onHide, onShow, onUnload, usePage } from '@/runtime/stack/page-events'
import { entryOfFrame } from './entries'
import type { ConversationKind } from './kinds'
import type { Thread } from './thread'
import { createTimeline } from './timeline'
import { useBubbleTaps } from './useBubbleTaps'
import { useHistory } from './useHistory'
import { useLiveFrames } from './useLiveFrames'
import { useMessageActions } from './useMessageActions'
import { useOutbox } from './useOutbox'
import { useVoices } from './useVoices'

const labelsAgeEvery = 60_000

/** What others say before the answer is here was not read. */
async function markRead({ kind, list_id }: Thread): Promise<void> {
  // Taken before the request, so that an answer that arrives under another login announces
  // nothing.
  const isSameSession = holdSession()
  let unread = 0
  // Counting starts before the request goes out, or a message that arrives during it would be
  // missed. If two from others come in meanwhile, chat_read reports 2 unread instead of 0.
  const stopCounting = listen(kind.event, ({ data }) => {
    const live = (data ?? {}) as LiveMessage
    // The strict comparison with false also skips frames that yield no entry, which a plain
    // negation would count.
    if (String(live.message?.list_id) === list_id && entryOfFrame(live)?.isMine === false) unread++
  })
  const { code } = await unasked(() => $http('imchat.clear_unread', { list_id }, '', false))
  stopCounting()
  if (code === 1 && isSameSession()) emitEvent('chat_read', { list_id, unread })
}

/** However the person leaves, the server hears once that they have read it. */
function useReadMark(thread: Thread): void {
  // Hiding and unloading may both happen on one departure. The first call lowers the flag, so the
  // second sends nothing until the page has been shown again.
  let isReading = false
  function leave(): void {
    // After a logout there is no token, and nothing is reported.
    if (isReading && getStorage('token')) void markRead(thread)
    isReading = false
  }
  onShow(() => (isReading = true))
  onHide(leave)
  onUnload(leave)
}

type Standing = Partial<Pick<Thread, 'isInCharge' | 'ownName'>>

function openConversation(kind: ConversationKind, { isInCharge = () => false, ownName = () => '' }: Standing) {
  const { query } = usePage()
  // With no stored user the id falls back to an empty string, and the conversation still opens.
  const { id = '', username = '', avatar = '' } = getStorage('userInfo') ?? {}
  const thread: Thread = {
    kind,
    list_id: String(query.list_id ?? ''),
    user_id: String((kind.isGroup ? id : query.user_id) ?? ''),
    me: { id: String(id), username, face: avatar },
    isInCharge,
    ownName,
    timeline: createTimeline(),
    scroller: shallowRef(),
  }
  const composerMode = ref<ComposerMode>('text')
  // A shared clock for the time labels: it moves once a minute, so labels can age without a new
  // message.
  const now = ref(Date.now())
  const past = useHistory(thread)
  const outbox = useOutbox(thread)
  // The callback puts the composer back to text, but only if it is in voice mode, so other modes
  // stay untouched.
  const voices = useVoices(thread, () => composerMode.value === 'voice' && (composerMode.value = 'text'))

  useChatScale()
  useReadMark(thread)
  useInterval(() => (now.value = Date.now()), labelsAgeEvery)
  onBeforeMount(() => unasked(() => $http('imchat.getSessionId', { user_id: thread.user_id }, '', false)))

  // The thread is spread into the result, so components reach the same timeline and scroller that
  // the parts work on.
  return {
    ...thread,
    ...useLiveFrames(thread, past),
    ...useBubbleTaps(thread, voices),
    actions: useMessageActions(thread, outbox),
    past,
    outbox,
    voices,
    composerMode,
    now,
    leave: () => router.pushTab('/pages/index/chat', { animation: 'slide-in-left' }),
  }
}

export type Conversation = ReturnType<typeof openConversation>

const conversationKey: InjectionKey<Conversation> = Symbol('conversation')

/** The conversation that the page's query names. `<conversation-view>` shows it. */
export function useConversation(kind: ConversationKind, standing: Standing = {}): Conversation {
  const conversation = openConversation(kind, standing)
  // Vue allows provide only while the page's setup runs, so useConversation must be called there
  // and not after an await.
  provide(conversationKey, conversation)
  return conversation
}

/** For the components of a conversation page. */
export const usePageConversation = (): Conversation => inject(conversationKey)!
