import { onBeforeMount, onScopeDispose, reactive, ref, type Ref } from 'vue'
import { unasked } from '@/kavero/request'
import { hasAnswered, isLost, type ApiReply } from '@/records/reply'
import { watchNetwork } from '@/runtime/network/network'
import { onPullDownRefresh, onShow, usePage } from '@/runtime/stack/page-events'
import { useEvent } from './useEvent'

export type RecordState = 'loading' | 'ready' | 'failed' | 'refused'

interface RecordOptions<Data> {
  /** When it loads by itself: once, each time the page shows, or only when `load` is called. */
  loads?: 'once' | 'onShow' | 'byHand'
  /** What is known already and shows until the record is here. */
  known?: Data
  /** A refusal takes away what had arrived before. A lost answer never does. */
  refusalClears?: boolean
  /** false: a pull-down leaves it alone. */
  followsPage?: boolean
  /** Hears of each record that is taken over. */
  arrived?(data: Data): void
}

export interface LoadedRecord<Data> {
  /** Undefined until it has arrived. */
  data: Data | undefined
  state: RecordState
  /** Why the server refused it. */
  message: string
  /** Loads it afresh. What has arrived before stays in sight meanwhile, and also when this fails. Tells whether the server has answered. */
  load(): Promise<boolean>
  /** Begins anew with another record. */
  restart(): Promise<boolean>
  /** Takes a record that has come by other means, in place of what is still on its way. */
  put(record: Data): void
  /** Takes the record away, and with it what is still on its way. */
  clear(): void
}

/**
 * A single record of the server: `const order = useRecord(() => $http('order.detail', { id }))`, shown by
 * `<record-state v-slot="{ data }" :of="order">`. The latest answer wins. A pull-down loads it again, and so does a
 * network that comes back.
 */
export function useRecord<Data>(
  ask: () => Promise<ApiReply<Data>>,
  { loads = 'once', known, refusalClears, followsPage = true, arrived }: RecordOptions<NoInfer<Data>> = {},
): LoadedRecord<Data> {
  const page = usePage()
  const data = ref(known) as Ref<Data | undefined>
  const state = ref<RecordState>('loading')
  const message = ref('')
  let latestRequest = 0
  let isWanted = false

  async function load(): Promise<boolean> {
    const request = ++latestRequest
    isWanted = true
    if (state.value !== 'ready') state.value = 'loading'
    const reply = await ask()
    if (request !== latestRequest) return false
    page.stopPullDownRefresh()
    if (reply.code === 1) {
      data.value = reply.data
      state.value = 'ready'
      arrived?.(reply.data)
    } else if (state.value !== 'ready' || (refusalClears && !isLost(reply))) {
      if (refusalClears) data.value = undefined
      state.value = isLost(reply) ? 'failed' : 'refused'
      message.value = reply.msg
    }
    return hasAnswered(reply)
  }

  function clear(): void {
    latestRequest++
    isWanted = false
    data.value = undefined
    state.value = 'loading'
  }

  function put(record: Data): void {
    latestRequest++
    isWanted = true
    data.value = record
    state.value = 'ready'
    page.stopPullDownRefresh()
  }

  function restart(): Promise<boolean> {
    clear()
    return load()
  }

  if (loads === 'once') onBeforeMount(load)
  if (loads === 'onShow') onShow(() => void (state.value === 'ready' ? unasked(load) : load()))
  if (followsPage) onPullDownRefresh(() => void (isWanted && load()))
  onScopeDispose(watchNetwork(isConnected => void (isConnected && state.value === 'failed' && unasked(load))))
  // What a session that had ended was refused is there after the next sign-in.
  useEvent('login', () => void (['failed', 'refused'].includes(state.value) && unasked(load)))
  onScopeDispose(() => latestRequest++)

  return reactive({ data, state, message, load, restart, put, clear }) as LoadedRecord<Data>
}
