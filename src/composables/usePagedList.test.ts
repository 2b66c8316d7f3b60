/*
 * Drives `usePagedList` without a real page or server. The mocks store in `page` the handlers that
 * a list registers, so a test plays the pull-down, the end of the page and the returning network
 * by calling them; the newest list owns them. Where `openList` is used, requests wait in `asked`
 * in the order they were made and can be answered in another. A renewal adds one entry for each
 * page loaded so far, so an index there counts requests, not pages.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiReply, PagedList } from '@/records/reply'
import { usePagedList } from './usePagedList'

const page = vi.hoisted(() => ({
  stopPullDownRefresh: vi.fn<() => void>(),
  pullDown: () => {},
  reachBottom: () => {},
  network: (_isConnected: boolean) => {},
}))
vi.mock('@/runtime/network/network', () => ({ watchNetwork: (tell: typeof page.network) => ((page.network = tell), () => {}) }))
vi.mock('@/runtime/stack/page-events', () => ({
  usePage: () => page,
  onPullDownRefresh: (handler: () => void) => (page.pullDown = handler),
  onReachBottom: (handler: () => void) => (page.reachBottom = handler),
}))

type Reply = ApiReply<PagedList<string>>
/**
 * With `last_page` at 3, a first page with rows leaves the list at 'loadmore' (1 < 3).
 * `current_page` can stay 1 throughout, since the list counts its pages itself.
 */
const arrived = (rows: string[], last_page = 3): Reply => ({ code: 1, msg: '', data: { current_page: 1, last_page, data: rows } })
const lost = { code: -1, msg: '网络不给力', data: null } as unknown as Reply

let asked: { page: number; answer(reply: Reply): Promise<void> }[]

/** A list whose requests wait in `asked` until the test answers them. */
function openList() {
  asked = []
  return usePagedList(
    page =>
      new Promise<Reply>(resolve => {
        // Resolving only queues what the list does next. Waiting for a timer lets that chain of
        // promises run, so a test can check rows and state right after `answer`.
        asked.push({ page, answer: async reply => (resolve(reply), void (await new Promise(done => setTimeout(done)))) })
      }),
    { atOnce: false },
  )
}

beforeEach(() => page.stopPullDownRefresh.mockClear())

test('scrolling on adds page after page until the last one', async () => {
  const list = openList()
  void list.restart()
  // The state is still 'loading', and the end of the page acts on 'loadmore' alone.
  page.reachBottom()
  expect(asked.map(request => request.page)).toEqual([1])
  await asked[0]!.answer(arrived(['a', 'b'], 2))
  expect(list.state).toBe('loadmore')
  page.reachBottom()
  await asked[1]!.answer(arrived(['c'], 2))
  page.reachBottom()
  expect(asked.map(request => request.page)).toEqual([1, 2])
  expect([list.rows, list.state]).toEqual([['a', 'b', 'c'], 'nomore'])
})

test('rows that newer ones have pushed onto the next page stand in the list once', async () => {
  const orders = (...ids: number[]) => async () => ({ code: 1, msg: '', data: { data: ids.map(id => ({ id })), last_page: 3 } })
  let answer = orders(5, 4)
  const list = usePagedList(() => answer(), { atOnce: false })
  await list.restart()
  answer = orders(4, 3)
  await list.next()
  expect(list.rows).toEqual([{ id: 5 }, { id: 4 }, { id: 3 }])
  // Both pages answer alike while they are brought up to date side by side.
  await list.renew()
  // A renewal replaces the rows instead of adding to them: [4, 3] and [4, 3] join with each id
  // once, and 5, which neither page holds any more, goes.
  expect(list.rows).toEqual([{ id: 4 }, { id: 3 }])
})

test('two bookings that read alike both stand in a log, whose lines have no id', async () => {
  const line = { memo: '储存器收益', money: '0.50', create_time: 1790000000 }
  const list = usePagedList(async () => ({ code: 1, msg: '', data: { data: [line], last_page: 2 } }), { atOnce: false })
  await list.restart()
  await list.next()
  // Without `id` or `order_sn`, `nameOf` gives undefined, and `append` keeps such rows uncompared.
  expect(list.rows).toEqual([line, line])
})

test('a page lost on the way is fetched again, none is skipped', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived(['a']))
  void list.next()
  await asked[1]!.answer(lost)
  expect([list.rows, list.state]).toEqual([['a'], 'failed'])
  page.reachBottom()
  expect(asked).toHaveLength(2)
  void list.next()
  await asked[2]!.answer(arrived(['b']))
  // The loss left `lastArrived` at 1, so the retry asks for 1 + 1 = 2 again.
  expect([asked[2]!.page, list.rows]).toEqual([2, ['a', 'b']])
})

test('a late answer to an older search does not show among the new results', async () => {
  const list = openList()
  void list.restart()
  void list.restart()
  await asked[1]!.answer(arrived(['new'], 1))
  // The second `restart` has raised `latestRequest`, so this reply is dropped before it touches
  // anything. Its `last_page` of 3 would have turned 'nomore' into 'loadmore'.
  await asked[0]!.answer(arrived(['old']))
  expect([list.rows, list.state]).toEqual([['new'], 'nomore'])
})

test('pulling down keeps the rows in sight, and its sign goes away also when the network fails', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived(['a']))
  page.stopPullDownRefresh.mockClear()

  page.pullDown()
  expect(list.rows).toEqual(['a'])
  await asked[1]!.answer(lost)
  // A page had arrived and its rows are still there, so the loss does not end in 'failed': the
  // state follows from 1 < 3 as before.
  expect([list.rows, list.state]).toEqual([['a'], 'loadmore'])
  expect(page.stopPullDownRefresh).toHaveBeenCalledOnce()
})

test('an empty answer is no failure', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived([], 1))
  expect([list.state, list.isEmpty]).toEqual(['empty', true])
})

test('whoever comes back from a row finds all pages up to date', async () => {
  const list = openList()
  void list.renew()
  expect(asked).toHaveLength(0)
  void list.restart()
  await asked[0]!.answer(arrived(['a', 'b'], 2))
  void list.next()
  await asked[1]!.answer(arrived(['c'], 2))
  void list.renew()
  // Page 2 answers first, but `Promise.all` holds it back until page 1 is here too, so the rows
  // change in one step.
  await asked[3]!.answer(arrived([], 1))
  expect(list.rows).toEqual(['a', 'b', 'c'])
  await asked[2]!.answer(arrived(['a', 'c'], 1))
  expect([list.rows, list.state]).toEqual([['a', 'c'], 'nomore'])
})

test('scrolling on while the rows are brought up to date skips none that has moved up', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived(['a', 'b']))
  void list.renew()
  page.reachBottom()
  page.reachBottom()
  expect([asked.length, list.state]).toEqual([2, 'loading'])
  await asked[1]!.answer(arrived(['b', 'c']))
  // 'c' has moved up from page 2 to page 1. Page 2 is asked for only once the renewed page 1 is in
  // place; the old page 1 followed by the new page 2 would lack 'c'.
  expect(asked.map(request => request.page)).toEqual([1, 1, 2])
  await asked[2]!.answer(arrived(['d'], 2))
  expect([list.rows, list.state]).toEqual([['b', 'c', 'd'], 'nomore'])
})

// In both cases a `next` waits for the renewal. With `last_page` 1 the state turns to 'nomore' and
// the waiting call ends without a request. After a loss the old rows still give 1 < 3, so page 2
// is asked for and, unanswered, stays 'loading'.
test.each([
  ['brings no further page', arrived(['b'], 1), [1, 1], 'nomore'],
  ['is lost', lost, [1, 1, 2], 'loading'],
])('whoever scrolls on hears how it goes on when the update %s', async (_, reply, pages, state) => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived(['a', 'b']))
  void list.renew()
  void list.next()
  await asked[1]!.answer(reply)
  expect([asked.map(request => request.page), list.state]).toEqual([pages, state])
})

test('an update that never ends holds up neither a pull-down nor what follows it', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(arrived(['a']))
  void list.renew()
  void list.next()
  page.pullDown()
  await asked[2]!.answer(arrived(['b']))
  page.reachBottom()
  await asked[3]!.answer(arrived(['c'], 2))
  // The renewal ends last. It and the `next` that waited for it both find a newer request number
  // and return, so 'a' stays away and no fifth request goes out.
  await asked[1]!.answer(arrived(['a']))
  expect([list.rows, list.state]).toEqual([['b', 'c'], 'nomore'])
  expect(asked.map(request => request.page)).toEqual([1, 1, 1, 2])
})

test('rows and the last page are found wherever a reply keeps them', async () => {
  const answer = <Data>(data: Data) => async () => ({ code: 1, msg: '', data })
  const atOnce = false
  const lists = [
    usePagedList(answer({ list: ['a'], last_page: '2' }), { atOnce, rows: data => data.list }),
    usePagedList(answer({ list: { data: ['a'], last_page: 2 }, last_page: 1 }), { atOnce, rows: data => data.list.data }),
    usePagedList(answer({ log: ['a'], pages: 2 }), { atOnce, rows: data => data.log, lastPage: data => data.pages }),
    usePagedList(answer(['a']), { atOnce }),
  ]
  await Promise.all(lists.map(list => list.restart()))
  // The text '2' is compared as a number, the `last_page` inside `list` wins over the 1 beside it,
  // and a bare array counts as one page, hence 'nomore'.
  expect(lists.map(({ rows, state }) => `${rows.join()} ${state}`)).toEqual(['a loadmore', 'a loadmore', 'a loadmore', 'a nomore'])
})

test('a list that was lost comes by itself when the network is back', async () => {
  const list = openList()
  void list.restart()
  await asked[0]!.answer(lost)
  page.network(true)
  await asked[1]!.answer(arrived(['a']))
  expect(list.rows).toEqual(['a'])
})

test('rows that the phone has kept give way to the new ones, though the network was away at first', async () => {
  const list = openList()
  void list.restart()
  // Set after `restart`, which would have cleared them. `lastArrived` is still 0, so the loss
  // gives 'failed'; going by the rows alone, 0 < 1 would read as 'loadmore', and the returning
  // network would fetch nothing.
  list.rows = ['old']
  await asked[0]!.answer(lost)
  expect([list.rows, list.state]).toEqual([['old'], 'failed'])
  page.network(true)
  await asked[1]!.answer(arrived(['new']))
  expect([asked[1]!.page, list.rows]).toEqual([1, ['new']])
})
