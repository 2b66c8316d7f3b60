/*
 * Checks timers and stored values against the life of a page. openPage hands back what the
 * composable returned, and a page that the test itself hides, shows and ends.
 */
import { expect, test, vi } from 'vitest'
import { removeStorage } from '@/runtime/device/storage'
import { silentPhone } from '../../tests/harness/silent-phone'
import { openPage, pass } from '../../tests/harness/pretend-page'
import { useInterval } from './useInterval'
import { useStored } from './useStored'
import { useTimeout } from './useTimeout'

// Vitest hoists this above the imports, so the composables get their page events from the harness.
vi.mock('@/runtime/stack/page-events', () => import('../../tests/harness/pretend-page'))
vi.stubGlobal('window', new EventTarget())
vi.useFakeTimers()

test('a hidden page polls nothing, and is up to date the moment it is back', async () => {
  const poll = vi.fn()
  const [, page] = openPage(() => useInterval(poll, 1000))
  await pass(1000)
  page.tell('hide')
  await pass(60_000)
  expect(poll).toHaveBeenCalledTimes(1)
  page.tell('show')
  // No time passes after the show, so the poll has to run within it and not at the next tick.
  expect(poll).toHaveBeenCalledTimes(2)
  await pass(1000)
  expect(poll).toHaveBeenCalledTimes(3)
})

test('an answer that arrives after the page’s end starts no timer', async () => {
  const action = vi.fn()
  const [{ after, ticks }, page] = openPage(() => ({ after: useTimeout(), ticks: useInterval(action, 1000) }))
  page.end()
  after(1000, action)
  ticks.start()
  await pass(5000)
  expect(action).not.toHaveBeenCalled()
})

test('pages that watch the same stored value all follow it, also when one of them closes', () => {
  silentPhone()
  const [first] = openPage(() => useStored('chat_num', 0))
  const [second, page] = openPage(() => useStored('chat_num', 0))
  second.value = 3
  expect([first.value, second.value]).toEqual([3, 3])
  page.end()
  // The second page has ended, yet the first must still hear of the removal and fall back to its
  // default 0.
  removeStorage('chat_num')
  expect(first.value).toBe(0)
})
