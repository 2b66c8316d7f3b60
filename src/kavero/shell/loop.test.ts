/*
 * Drives the polling loop on fake time and checks which of its three questions reach the server,
 * and which sounds follow. Before each test a phone with canned answers is set up and the loop
 * started. A test then sets token and roles, lets one period pass and compares the counts of
 * calls, which add up within a test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useUserStore } from '@/kavero/store'
import type { UserData } from '@/records/user'
import { setStorage } from '@/runtime/device/storage'
import { lateReply, silentPhone } from '../../../tests/harness/silent-phone'
import { isMusicPlaying, setMusic, setMusic2 } from './broadcast'
import { time_loop } from './loop'
import { wakeOutbox } from './wake-outbox'

vi.mock('./broadcast', () => ({
  isMusicPlaying: vi.fn<() => boolean>(() => false),
  setMusic: vi.fn<() => void>(),
  setMusic2: vi.fn<() => void>(),
}))
vi.mock('./wake-outbox', () => ({ wakeOutbox: vi.fn<() => void>() }))

const polls = ['wallet.scan_pay_notify', 'wallet.scan_pay_notify2', 'company.scan_pay_notify'] as const
const payment = { num: '12.50', pay_coin: 'VQC' }

let phone: ReturnType<typeof silentPhone>

beforeEach(() => {
  // Must come before `time_loop()`: an interval set on the real clock would not move with the
  // advanced time.
  vi.useFakeTimers()
  vi.clearAllMocks()
  phone = silentPhone({
    'wallet.scan_pay_notify': { code: 1, data: payment },
    'wallet.scan_pay_notify2': { code: 1, data: { id: 5, mp3: '/order.mp3' } },
    'company.scan_pay_notify': { code: 1, data: { id: 6, mp3: '/company.mp3' } },
  })
  time_loop()
})
afterEach(() => void vi.useRealTimers())

/**
 * Signs the user in with these roles and runs one tick. The counts come in the order of `polls`.
 */
async function asked(userData: UserData): Promise<number[]> {
  const user = useUserStore()
  user.IS_LOGIN(true)
  user.USER_DATA(userData)
  await vi.advanceTimersByTimeAsync(3000)
  return polls.map(key => phone.sent(key).length)
}

test('nothing is asked or sent while nobody is signed in', async () => {
  expect(await asked({ is_shop: 1, companye_id: 4 })).toEqual([0, 0, 0])
  expect(wakeOutbox).not.toHaveBeenCalled()
})

// Roles may come as numbers or strings: '0' becomes 0 and isn't held, while a missing role counts
// as 1.
test.each([
  ['a shop owner hears of payments and orders', { is_shop: 1, companye_id: 0 }, [1, 1, 0]],
  ['a company hears of its collections', { is_shop: '0', companye_id: '4' }, [0, 0, 1]],
  ['a customer costs the server nothing', { is_shop: 0, companye_id: 0 }, [0, 0, 0]],
  ['somebody whose roles have not arrived misses nothing', {}, [1, 1, 1]],
])('%s', async (_name, userData, calls) => {
  setStorage('token', 'T1')
  expect(await asked(userData)).toEqual(calls)
  expect(wakeOutbox).toHaveBeenCalledOnce()
})

test('a slow server is asked again only after its answer', async () => {
  setStorage('token', 'T1')
  const slow = lateReply()
  phone.replies['wallet.scan_pay_notify2'] = slow.reply
  expect(await asked({ is_shop: 1, companye_id: 0 })).toEqual([1, 1, 0])
  expect(await asked({ is_shop: 1, companye_id: 0 })).toEqual([2, 1, 0])
  slow.give({ code: 0, msg: '系统繁忙' })
  // Lets the late answer settle without reaching the next tick; until then `together` holds the
  // question back.
  await vi.advanceTimersByTimeAsync(0)
  expect(await asked({ is_shop: 1, companye_id: 0 })).toEqual([3, 2, 0])
})

test('what has come in is announced; a company only when it wants that', async () => {
  setStorage('token', 'T1')
  await asked({ is_shop: 1, companye_id: 4 })
  expect(setMusic).toHaveBeenCalledExactlyOnceWith(payment)
  expect(setMusic2).toHaveBeenCalledExactlyOnceWith('/order.mp3')
  setStorage('open_music2', true)
  // While music plays, the payment question is skipped, so its count stays at 1 as the others
  // reach 2.
  vi.mocked(isMusicPlaying).mockReturnValue(true)
  expect(await asked({ is_shop: 1, companye_id: 4 })).toEqual([1, 2, 2])
  expect(setMusic2).toHaveBeenLastCalledWith('/company.mp3')
})
