/*
 * Plays a person at the payment keyboard against a held server call. `startPaying` sets the user's
 * `paypass_status`, opens a page with the flow and taps once, so each test begins inside a first
 * attempt whose outcome is `paid`. `type` hands over the password the flow waits for, and `answer`
 * then settles the request that this led to.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { useUserStore } from '@/kavero/store/user'
import { feedback } from '@/runtime/screen/feedback'
import { silentPhone } from '../../tests/harness/silent-phone'
import { heldCall, lost, ok, openPage, pass, refusal } from '../../tests/harness/pretend-page'
import { usePayFlow } from './usePayFlow'

vi.mock('@/runtime/stack/page-events', () => import('../../tests/harness/pretend-page'))
vi.mock('@/runtime/stack/layers', () => ({ holdBack: () => () => {} }))
vi.useFakeTimers()
beforeEach(() => void silentPhone())

function startPaying(paypass_status: string, options?: Parameters<typeof usePayFlow>[0]) {
  useUserStore().userInfo = { paypass_status }
  const server = heldCall<null>()
  const done = vi.fn()
  const [flow, page] = openPage(() => usePayFlow(options))
  const tap = () => flow.pay(server.call, done)
  async function type(password: string): Promise<void> {
    flow.enter(password)
    await pass()
  }
  return { ...server, flow, page, done, tap, type, paid: tap() }
}

test('a wrong password is asked for again in the open keyboard, and the right one pays once', async () => {
  const { flow, call, answer, type, tap, done } = startPaying('1')
  await type('111111')
  await answer(refusal('交易密码错误'))
  expect(flow).toMatchObject({ isOpen: true, passwordError: true })
  await type('123456')
  // The first attempt is still under way, so this tap starts no other. The digits typed next reach
  // a promise that is already resolved and change nothing.
  void tap()
  await type('123456')
  await answer(ok(null))
  expect([call.mock.calls, done.mock.calls.length, flow.isOpen]).toEqual([[['111111'], ['123456']], 1, false])
  expect(JSON.stringify(flow)).not.toContain('123456')
})

// The second reason also speaks of a wrong password, but its 次 keeps it from counting as one, so
// the keyboard closes as for the first.
test.each(['余额不足', '密码错误次数过多，请明天再试'])('the refusal %s ends the attempt', async reason => {
  const { flow, answer, type, done } = startPaying('1')
  await type('123456')
  await answer(refusal(reason))
  expect([flow.isOpen, flow.busy, done.mock.calls.length]).toEqual([false, false, 0])
})

test('a lost answer is not called a failure, and the page looks what holds', async () => {
  const reload = vi.fn()
  const { answer, type, paid } = startPaying('1', { lost: reload })
  await type('123456')
  await answer(lost)
  // `reload` returns undefined, which counts as no answer, so a further load is due 3000 ms later;
  // only the first falls within this test.
  expect([await paid, reload.mock.calls.length]).toEqual([lost, 1])
  expect(feedback.toast?.title).toContain('尚未确认')
})

test('closing the keyboard pays nothing before the sixth digit, and starts no second payment after it', async () => {
  const { flow, call, answer, type, tap, paid, done } = startPaying('1')
  flow.close()
  expect([await paid, call.mock.calls.length]).toEqual([undefined, 0])
  void tap()
  await type('123456')
  // The password has already been sent: closing hides the keyboard, and the tap after it must not
  // open it again.
  flow.close()
  void tap()
  expect(flow.isOpen).toBe(false)
  await answer(ok(null))
  expect(done).toHaveBeenCalledOnce()
})

test('without a trading password, two taps lead to one profile page', async () => {
  const { flow, page, tap } = startPaying('0', { delay: 1000 })
  await pass(500)
  // This tap comes halfway. If it began the wait anew, the page would open after 1500 ms instead
  // of 1000.
  void tap()
  expect([flow.isOpen, feedback.toast?.title]).toEqual([false, '请先设置交易密码'])
  await pass(500)
  expect(page.open).toHaveBeenCalledWith('/pages/user/info')
  await pass(2000)
  expect(page.open).toHaveBeenCalledOnce()
})

test('a page may ask first, or leave the test to the server', async () => {
  // `status` gives 0 and takes precedence over the user's '1', so the dialog appears.
  const { page } = startPaying('1', { withoutPassword: 'dialog', status: () => 0 })
  feedback.modals[0]!.answer({ confirm: true, content: '' })
  await pass()
  expect(page.open).toHaveBeenCalledWith('/pages/user/info')
  expect(startPaying('0', { withoutPassword: 'untested' }).flow.isOpen).toBe(true)
})
