import { computed, onMounted, onScopeDispose, reactive, ref, shallowRef, type Ref } from 'vue'
import { unasked } from '@/kavero/request'
import { hasAnswered, type ApiReply, type ServerNumber } from '@/records/reply'
import { watchNetwork } from '@/runtime/network/network'
import { onPullDownRefresh, onReachBottom, usePage } from '@/runtime/stack/page-events'
import { isSameVisit } from '@/runtime/stack/pages'
import { useEvent } from './useEvent'

export type ListState = 'loading' | 'loadmore' | 'nomore' | 'empty' | 'failed'

export type FootWords = Record<'loadmore' | 'loading' | 'nomore', string>

/** For `<paged-list :words>`, on the pages of partners and agents. */
export const gentleWords: FootWords = { loadmore: '轻轻上拉', loading: '努力加载中', nomore: '没有更多了，已经到底了' }

interface PagedListOptions<Data> {
  /** Where `last_page` lies, if not beside the rows: in the data's paged `list`, or else in the data. A reply without one is the whole list. */
  lastPage?(data: Data, page: number): ServerNumber
  /** false: nothing loads before the first `restart`. */
  atOnce?: boolean
  /** false: the page's end and its pull-down leave this list alone. */
  followsPage?: boolean
}

type Loader<Data> = (page: number) => Promise<ApiReply<Data>>
type UsualData<Row> = Row[] | { data: Row[] }
type RowOf<Data> = Data extends UsualData<infer Row> ? Row : never
type Paging = { last_page?: ServerNumber; list?: { last_page?: ServerNumber } } | null

const usualRows = <Row>(data: UsualData<Row> | null): Row[] => (Array.isArray(data) ? data : (data?.data ?? []))
const usualLastPage = (data: unknown): ServerNumber => (data as Paging)?.list?.last_page ?? (data as Paging)?.last_page ?? 1

/** Lines of a log often have no id. Two that read alike are two bookings all the same, unless they name one order. */
function nameOf(row: unknown): string | undefined {
  const { id, order_sn } = (row ?? {}) as { id?: ServerNumber; order_sn?: string }
  return id ? String(id) : order_sn && JSON.stringify(row)
}

/** What has come in at the top since the last page has pushed rows onto the next one: those are there already. */
function append<Row>(rows: Row[], nextPage: Row[]): Row[] {
  const present = new Set(rows.map(nameOf))
  return [...rows, ...nextPage.filter(row => !nameOf(row) || !present.has(nameOf(row)))]
}

/**
 * A list that the server hands out in pages: `const goods = usePagedList(page => $http('goods.lists', { page }))`, shown by
 * `<paged-list v-slot="{ row }" :of="goods">`. Where the rows are neither the data nor its `data`, `rows` says where they lie:
 * `{ rows: data => data.list }`. What else the latest reply holds, such as totals, stands in the list's `data`.
 */
export function usePagedList<Data, Row>(
  load: Loader<Data>,
  options: PagedListOptions<Data> & { rows(data: Data): Row[] },
): PagedRows<Row, Data>
export function usePagedList<Data extends UsualData<unknown> | null>(
  load: Loader<Data>,
  options?: PagedListOptions<Data>,
): PagedRows<RowOf<Data>, Data>
export function usePagedList<Data, Row>(load: Loader<Data>, options: PagedListOptions<Data> & { rows?(data: Data): Row[] } = {}) {
  return pagedRows(load, options.rows ?? (data => usualRows(data as UsualData<Row>)), options)
}

export interface PagedRows<Row, Data = unknown> {
  rows: Row[]
  readonly data: Data | undefined
  readonly state: ListState
  readonly isEmpty: boolean
  clear(): void
  restart(): Promise<void>
  /** Tells whether the server has answered. */
  refresh(): Promise<boolean>
  renew(): Promise<void>
  next(): Promise<void>
  remove(isGone: (row: Row) => boolean): void
}

function pagedRows<Data, Row>(
  load: Loader<Data>,
  rowsOf: (data: Data) => Row[],
  { atOnce = true, followsPage = true, lastPage: lastPageOf = usualLastPage }: PagedListOptions<Data>,
): PagedRows<Row, Data> {
  const data = shallowRef<Data>()
  const rows = ref([]) as Ref<Row[]>
  const state = ref<ListState>('loading')
  let lastArrived = 0
  let lastPage = 1
  let latestRequest = 0
  /** The answers that `renew` waits for. They count until something newer is asked. */
  let renewal: { request: number; answers: Promise<unknown> } | undefined

  async function fetchPage(page: number): Promise<boolean> {
    const request = ++latestRequest
    state.value = 'loading'
    const reply = await load(page)
    if (request !== latestRequest) return false
    livePage?.stopPullDownRefresh()
    if (reply.code === 1) takeOver(append(page === 1 ? [] : rows.value, rowsOf(reply.data)), reply.data, page)
    // Rows without any page that has arrived are what the phone has kept.
    else state.value = page === 1 && lastArrived > 0 && rows.value.length > 0 ? stateOfRows() : 'failed'
    return hasAnswered(reply)
  }

  function takeOver(allRows: Row[], latest: Data, page: number): void {
    rows.value = allRows
    data.value = latest
    lastArrived = page
    lastPage = Number(lastPageOf(latest, page))
    state.value = stateOfRows()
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
  async function restart(): Promise<void> {
    clear()
    await fetchPage(1)
  }

  /** Loads the same list afresh; the old rows stay in sight until the new ones are here. Who was in another app keeps their place. */
  const refresh = (): Promise<boolean> => (isSameVisit() && lastArrived > 1 ? renew().then(() => true) : fetchPage(1))

  /** Brings the rows up to date without losing any, for whoever comes back from one of them. */
  async function renew(): Promise<void> {
    if (!lastArrived) return
    const request = ++latestRequest
    state.value = stateOfRows()
    const answers = Promise.all(Array.from({ length: lastArrived }, (_, place) => unasked(() => load(place + 1))))
    renewal = { request, answers }
    const replies = await answers
    if (request !== latestRequest) return
    renewal = undefined
    livePage?.stopPullDownRefresh()
    state.value = stateOfRows()
    if (replies.some(({ code }) => code !== 1)) return
    takeOver(replies.map(reply => rowsOf(reply.data)).reduce(append), replies.at(-1)!.data, replies.length)
  }

  /** Loads the next page, or once more the one that failed. */
  async function next(): Promise<void> {
    if (state.value !== 'loadmore' && state.value !== 'failed') return
    const request = latestRequest
    if (renewal?.request !== request) return void (await fetchPage(lastArrived + 1))
    // A row that moves up to the pages here would be missing from the next one.
    state.value = 'loading'
    await renewal.answers
    // By now the person may be on another page.
    if (request === latestRequest) await unasked(next)
  }

  /** Takes rows out in place. Without its last one the list is empty. */
  function remove(isGone: (row: Row) => boolean): void {
    rows.value = rows.value.filter(row => !isGone(row))
    if (state.value === 'nomore') state.value = stateOfRows()
  }

  const livePage = followsPage ? usePage() : undefined
  if (followsPage) {
    onPullDownRefresh(refresh)
    // A failed page waits for a tap: the end of the list stays in sight and would ask again and again.
    onReachBottom(() => {
      if (state.value === 'loadmore') void next()
    })
  }
  onScopeDispose(watchNetwork(isConnected => void (isConnected && state.value === 'failed' && unasked(next))))
  useEvent('login', () => void (state.value === 'failed' && unasked(next)))
  if (atOnce) {
    onMounted(() => {
      if (latestRequest === 0) void restart()
    })
  }

  const isEmpty = computed(() => state.value === 'empty')
  return reactive({ rows, data, state, isEmpty, clear, restart, refresh, renew, next, remove }) as PagedRows<Row, Data>
}
