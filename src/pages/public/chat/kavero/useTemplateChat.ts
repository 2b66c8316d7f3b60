/*
 * Holds one service conversation over a socket that may drop and come back. Mounting fetches the
 * settings and opens the socket, whose callbacks then fill the refs that the screen reads. An own
 * message goes into `unsent` first and leaves it once a frame has brought an entry with the same
 * uuid; until then it is posted again at each opening. `line` tells whether the connection is
 * being made, is open or has been given up.
 */
import { computed, onBeforeMount, onScopeDispose, reactive, ref, watch } from 'vue'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { ServiceAgent, ServiceChatEntry, ServiceContent, ServiceFrame, ServiceQuestion } from '@/records/service'
import type { LastingSocket } from '@/runtime/network/lasting-socket'
import { usePage } from '@/runtime/stack/page-events'
import { openServiceChat } from './chat'
import { newStamp, readEntries } from './entries'

type OwnEntry = ServiceChatEntry & { question_id?: ServerNumber }

/** The conversation with the server's own customer service. `arrived` hears of each live message. */
export function useTemplateChat(arrived: () => void) {
  const page = usePage()
  const next = useNextStep()
  const line = ref<'opening' | 'open' | 'lost'>('opening')
  const agent = ref<ServiceAgent>()
  const noticeList = ref<string[]>([])
  const templateList = ref<ServiceQuestion[]>([])
  const entries = ref<ServiceChatEntry[]>([])
  const older = ref<'none' | 'loadmore' | 'loading'>('none')
  /** Own messages that the server hasn't confirmed. They go again over each new connection, also after a reload. */
  const unsent = ref(page.kept<OwnEntry[]>('unsent') ?? [])
  let socket: LastingSocket | undefined
  let hasEnded = false

  const post = (type: string, data: object): boolean => socket?.send({ identify: 'user', type, data }) ?? false
  const isListed = ({ uuid }: ServiceChatEntry): boolean => entries.value.some(entry => entry.uuid === uuid)

  function opened(): void {
    line.value = 'open'
    post('message_list', {})
    for (const entry of unsent.value) post('message', entry)
  }

  function dropped(isFinal: boolean): void {
    line.value = isFinal ? 'lost' : 'opening'
    // The answer to a request for older messages is lost with the connection. Without this step
    // `older` would stay at 'loading', and `logLoadmore` acts only on 'loadmore'.
    if (older.value === 'loading') older.value = 'loadmore'
  }

  function received(frame: ServiceFrame): void {
    if (frame.code !== 1) return next.say(frame.msg ?? '')
    if (frame.type === 'agent') agent.value = frame.data
    if (frame.type === 'init') {
      agent.value = frame.data?.agent
      noticeList.value = frame.data?.notices ?? []
      templateList.value = frame.data?.questions ?? []
    }
    if (frame.type === 'message_list') {
      const { list, before, has_more } = frame.data ?? {}
      // A list with `before` holds older messages and goes on top of the known ones; one without
      // it is the newest state and replaces them all.
      entries.value = [...readEntries(list ?? []), ...(before ? entries.value : [])]
      older.value = has_more ? 'loadmore' : 'none'
    }
    if (frame.type === 'message') {
      // A message that was posted twice can come back twice, so an entry whose uuid is listed
      // already is left out.
      entries.value.push(...readEntries([frame.data]).filter(entry => !isListed(entry)))
      arrived()
    }
    // This has to follow the changes to `entries` above, which are what confirms an own message.
    unsent.value = unsent.value.filter(own => !isListed(own))
  }

  async function connect(): Promise<void> {
    line.value = 'opening'
    const { data } = await $http('common.chat')
    // The scope may have ended during the request. Its clean-up found no socket then, so one
    // opened now would never be closed.
    if (hasEnded) return
    if (data?.config) socket = openServiceChat(data.config, { opened, received, dropped })
    else line.value = 'lost'
  }

  function send(content: ServiceContent, question_id?: ServerNumber): void {
    const entry = { ...content, ...newStamp(), identify: 'user', question_id }
    // A new array rather than `push`: the watcher below sees only a replaced value, and the
    // message would otherwise not be kept for a reload.
    unsent.value = [...unsent.value, entry]
    post('message', entry)
  }

  function logLoadmore(): void {
    // 'loading' is set only if the frame could be sent, so a scroll without a connection can be
    // repeated later.
    if (older.value === 'loadmore' && post('message_list', { before: entries.value[0]?.uuid })) older.value = 'loading'
  }

  watch(unsent, list => page.keep('unsent', list.length ? list : undefined))
  onBeforeMount(connect)
  onScopeDispose(() => {
    hasEnded = true
    socket?.close()
  })

  return reactive({
    line,
    agent,
    noticeList,
    templateList,
    older,
    chatList: computed((): ServiceChatEntry[] => [...entries.value, ...unsent.value]),
    isUnsent: ({ uuid }: ServiceChatEntry): boolean => unsent.value.some(own => own.uuid === uuid),
    // While `line` is 'opening' an attempt is already going on, and a second `connect` would open
    // another socket beside it.
    reconnect: (): void => void (line.value === 'lost' && connect()),
    send,
    logLoadmore,
  })
}
