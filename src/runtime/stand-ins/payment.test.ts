import { beforeEach, expect, test, vi } from 'vitest'
import { payWithProvider } from './payment'
import { allowStandIns, standIns } from './stand-ins'

/**
 * While false, every call but the opening one gets code 0, which `callOutside` turns into
 * undefined, so an answer of "pay" ends as "fail".
 */
let isNoticeTaken: boolean
const calls: string[] = []

beforeEach(() => {
  calls.length = 0
  isNoticeTaken = true
  vi.stubGlobal('fetch', async (address: string) => {
    const path = new URL(address).pathname
    calls.push(path)
    const isTaken = path.endsWith('/open') || isNoticeTaken
    return { json: async () => ({ code: isTaken ? 1 : 0, data: isTaken ? { amount: '9.90', subject: '订单' } : null }) }
  })
})

/**
 * The sheet opens only after the faked opening call has resolved, so the answer has to wait for
 * it.
 */
async function payWith(answer: string) {
  const result = payWithProvider('wechat', { prepayid: 'P1' })
  await vi.waitFor(() => expect(standIns.sheet?.options.amount).toBe('9.90'))
  standIns.sheet!.answer(answer)
  return result
}

test('the sheet pays only what the server takes note of', async () => {
  allowStandIns(true)
  expect([await payWith('cancel'), await payWith(''), await payWith('fail')]).toEqual(['cancel', 'cancel', 'fail'])
  expect(calls.filter(path => path.endsWith('/pay'))).toEqual([])
  expect(await payWith('pay')).toBe('success')
  isNoticeTaken = false
  expect(await payWith('pay')).toBe('fail')
})

test('an app built for a real server never pays by a sheet', async () => {
  allowStandIns(false)
  expect(await payWithProvider('wechat', { prepayid: 'P1' })).toBe('unavailable')
  expect(calls).toEqual([])
})
