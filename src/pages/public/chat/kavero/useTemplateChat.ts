import { computed, onBeforeMount, onScopeDispose, reactive, ref, watch } from 'vue'
import { $http } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import type { ServiceAgent, ServiceChatEntry, ServiceContent, ServiceFrame, ServiceQuestion } from '@/records/service'
import type { LastingSocket } from '@/runtime/lasting-socket'
import { usePage } from '@/runtime/page-events'
import { openServiceChat } from './chat'
import { isEntry } from './entries'

type OwnEntry = ServiceChatEntry & { question_id?: ServerNumber }

/** The conversation with the server's own customer service. `arrived` hears of each live message. */
export function useTemplateChat(arrived: () => void) {
  const page = usePage()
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

  function received(frame: ServiceFrame): void {
    if (frame.code !== 1) return
    if (frame.type === 'agent') agent.value = frame.data
    if (frame.type === 'init') {
      line.value = 'open'
      agent.value = frame.data?.agent
      noticeList.value = frame.data?.notices ?? []
      templateList.value = frame.data?.questions ?? []
      post('message_list', {})
      for (const entry of unsent.value) post('message', entry)
    }
    if (frame.type === 'message_list') {
      const { list = [], before, has_more } = frame.data ?? {}
      entries.value = [...list.filter(isEntry), ...(before ? entries.value : [])]
      older.value = has_more ? 'loadmore' : 'none'
    }
    if (frame.type === 'message' && isEntry(frame.data)) {
      const { uuid } = frame.data
      if (!entries.value.some(entry => entry.uuid === uuid)) entries.value.push(frame.data)
      arrived()
    }
    unsent.value = unsent.value.filter(own => !entries.value.some(({ uuid }) => uuid === own.uuid))
  }

  async function connect(): Promise<void> {
    line.value = 'opening'
    const { data } = await $http('common.chat')
    if (hasEnded) return
    if (data?.config) socket = openServiceChat(data.config, { received, dropped: isFinal => (line.value = isFinal ? 'lost' : 'opening') })
    else line.value = 'lost'
  }

  function send(content: ServiceContent, question_id?: ServerNumber): void {
    const uuid = `${Date.now()}-${Math.random().toString(36).slice(2)}`
    const entry = { ...content, uuid, identify: 'user', date: Math.floor(Date.now() / 1000), question_id }
    unsent.value = [...unsent.value, entry]
    if (line.value === 'open') post('message', entry)
  }

  function logLoadmore(): void {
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
    reconnect: (): void => void (line.value === 'lost' && connect()),
    send,
    logLoadmore,
  })
}
