/*
 * Checks that run lets one action through at a time and frees busy again after success and after
 * failure.
 */
import { expect, test } from 'vitest'
import { useBusy } from './useBusy'

test('a second tap while the order is being sent sends no second order', async () => {
  const { busy, run } = useBusy()
  let sent = 0
  let arrive = () => {}
  // The promise's executor runs at once, so sent counts the actions that began. A second one
  // getting through would leave the await below hanging.
  const send = () => run(() => new Promise<string>(resolve => (sent++, (arrive = () => resolve('done')))))

  const first = send()
  expect(await send()).toBeUndefined()
  expect([sent, busy.value]).toEqual([1, true])

  arrive()
  expect([await first, busy.value]).toEqual(['done', false])
})

test('after a failure the button works again', async () => {
  const { busy, run } = useBusy()
  await expect(run(() => Promise.reject(new Error('no network')))).rejects.toThrow('no network')
  expect(busy.value).toBe(false)
  expect(await run(async () => 'done')).toBe('done')
})
