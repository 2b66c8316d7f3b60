import { computed, onMounted, reactive, ref, type Ref } from 'vue'
import type { ApiReply, PagedList } from '@/records/reply'
import { onPullDownRefresh, onReachBottom, usePage } from '@/runtime/page-events'

export type ListState = 'loading' | 'loadmore' | 'nomore' | 'empty' | 'failed'

interface PagedListOptions {
  /** false: nothing loads before the first `restart`. */
  atOnce?: boolean
  /** false: the page's end and its pull-down leave this list alone. */
  followsPage?: boolean
}

/**
 * A list that the server hands out in pages:
 * `const list = usePagedList(page => $http('goods.lists', { page }))`.
 * The template reads `list.rows` and hands `list.state` to <list-footer>.
 */
export function usePagedList<Row>(
  load: (page: number) => Promise<ApiReply<PagedList<Row>>>,
  { atOnce = true, followsPage = true }: PagedListOptions = {},
) {
  const rows = ref([]) as Ref<Row[]>
  const state = ref<ListState>('loading')
  let lastArrived = 0
  let lastPage = 1
  let latestRequest = 0

  async function fetchPage(page: number): Promise<void> {
    const request = ++latestRequest
    state.value = 'loading'
    const reply = await load(page)
    if (request !== latestRequest) return
    livePage?.stopPullDownRefresh()
    const arrived = reply.code === 1 ? reply.data?.data : undefined
    if (Array.isArray(arrived)) {
      rows.value = page === 1 ? arrived : [...rows.value, ...arrived]
      lastArrived = page
      lastPage = Number(reply.data.last_page)
      state.value = stateOfRows()
    } else {
      state.value = page === 1 && rows.value.length > 0 ? stateOfRows() : 'failed'
    }
  }

  function stateOfRows(): ListState {
    if (rows.value.length === 0) return 'empty'
    return lastArrived < lastPage ? 'loadmore' : 'nomore'
  }

  /** Takes the rows away, and with them what is still on its way. The list then waits for `restart`. */
  function clear(): void {
    latestRequest++
    rows.value = []
    lastArrived = 0
    state.value = 'loading'
  }

  /** Begins anew with other rows: another search, tab or order. */
  function restart(): Promise<void> {
    clear()
    return fetchPage(1)
  }

  /** Loads the same list afresh; the old rows stay in sight until the new ones are here. */
  const refresh = (): Promise<void> => fetchPage(1)

  /** Brings the rows up to date without losing any, for whoever comes back from one of them. */
  async function renew(): Promise<void> {
    if (!lastArrived) return
    const request = ++latestRequest
    state.value = stateOfRows()
    const replies = await Promise.all(Array.from({ length: lastArrived }, (_, place) => load(place + 1)))
    if (request !== latestRequest) return
    livePage?.stopPullDownRefresh()
    if (replies.some(({ code }) => code !== 1)) return
    rows.value = replies.flatMap(({ data }) => data.data)
    lastPage = Number(replies.at(-1)!.data.last_page)
    state.value = stateOfRows()
  }

  /** Loads the next page, or once more the one that failed. */
  async function next(): Promise<void> {
    if (state.value === 'loadmore' || state.value === 'failed') await fetchPage(lastArrived + 1)
  }

  const livePage = followsPage ? usePage() : undefined
  if (followsPage) {
    onPullDownRefresh(refresh)
    // A failed page waits for a tap: the end of the list stays in sight and would ask again and again.
    onReachBottom(() => {
      if (state.value === 'loadmore') void next()
    })
  }
  if (atOnce) {
    onMounted(() => {
      if (latestRequest === 0) void restart()
    })
  }

  const isEmpty = computed(() => state.value === 'empty')
  return reactive({ rows, state, isEmpty, clear, restart, refresh, renew, next })
}
