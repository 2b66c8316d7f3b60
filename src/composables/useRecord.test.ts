/*
 * Follows one record through loading, failure, refusal, refresh and clearing, with doubles for the
 * network and the page events. openRecord holds back each reply, so a test settles the calls in
 * the order it wants: the second argument of `answer` is the call's index, counted from 0.
 */
import { expect, test, vi } from 'vitest'
import { heldCall, lost, ok, openPage, refusal } from '../../tests/harness/pretend-page'
import { useRecord } from './useRecord'

const network = vi.hoisted(() => ({ tell: (_isConnected: boolean) => {} }))
// Keeps the callback that useRecord registers, so that a test can report a connection itself.
// `network` is hoisted because this factory runs before ordinary declarations.
vi.mock('@/runtime/network/network', () => ({ watchNetwork: (tell: typeof network.tell) => ((network.tell = tell), () => {}) }))
vi.mock('@/runtime/stack/page-events', () => import('../../tests/harness/pretend-page'))
vi.useFakeTimers()

function openRecord() {
  const server = heldCall<string>()
  const [record, page] = openPage(() => useRecord(server.call))
  return { ...server, record, page }
}

test('a record that was lost comes by itself when the network is back', async () => {
  const { record, answer } = openRecord()
  await answer(lost)
  expect(record.state).toBe('failed')
  network.tell(true)
  expect(record.state).toBe('loading')
  await answer(ok('order'))
  expect(record).toMatchObject({ state: 'ready', data: 'order' })
})

test('a refusal tells its reason', async () => {
  const { record, answer } = openRecord()
  await answer(refusal('订单不存在'))
  expect(record).toMatchObject({ state: 'refused', message: '订单不存在', data: undefined })
})

test('a late answer never replaces a newer one, nor fills a record that was cleared', async () => {
  const { record, answer } = openRecord()
  void record.load()
  await answer(ok('paid'), 1)
  // Call 0 carries request number 1 while the latest is 2, so its answer is dropped.
  await answer(ok('unpaid'), 0)
  expect(record.data).toBe('paid')
  void record.load()
  record.clear()
  await answer(ok('of the former user'))
  expect(record.data).toBeUndefined()
})

test('a pull-down that fails leaves the record in sight, and ends', async () => {
  const { record, answer, page } = openRecord()
  await answer(ok('order'))
  page.tell('pullDown')
  await answer(lost, 1)
  expect(record).toMatchObject({ state: 'ready', data: 'order' })
  // Once for the first load, once for the failed one.
  expect(page.stopPullDownRefresh).toHaveBeenCalledTimes(2)
})
