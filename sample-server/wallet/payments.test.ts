import { randomUUID } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { control } from '../control.ts'
import { dispatch } from '../dispatch.ts'
import { usersOf } from '../people/users.ts'
import { worldNamed } from '../worlds.ts'
import { prepay } from './payments.ts'

let name: string
beforeEach(() => void (name = randomUUID()))

test('a recharge counts when the provider’s notice arrives, once', async () => {
  const world = worldNamed(name)
  const user = usersOf(world)[0]!
  const token = world.openSession(user)
  const post = async (path: string, fields: Record<string, unknown>) =>
    (await dispatch({ method: 'POST', path, fields, token, world: name })).data as { id: number; pay_info: { pay_info: string } }

  const { id } = await post('vq.asset/recharge_v2', { id: 2 })
  const { pay_info } = await post('vq.asset/recharge_pay_v2', { id, type: 'alipay' })
  const order = { order_info: pay_info.pay_info }
  expect(control('payment/open', order, name)).toMatchObject({ data: { amount: '50.00' } })
  expect(user.money).toBe('100.00')
  control('payment/pay', order, name)
  control('payment/pay', order, name)
  expect(user.money).toBe('155.00')
  expect(control('payment/pay', { order_info: 'made up' }, name)).toMatchObject({ code: 0 })
})

test('the balance pays with the right password and enough money only', () => {
  const world = worldNamed(name)
  const paid = vi.fn()
  const user = usersOf(world)[0]!
  const attempt = (paypass: string, amount: string) =>
    prepay({ world, user, payment: 'wallet', subject: '', paypass, amount, paid }).msg
  expect([attempt('000000', '1.00'), attempt('', '1.00'), attempt('246810', '100.01')]).toEqual(['交易密码错误', '交易密码错误', '余额不足'])
  expect(paid).not.toHaveBeenCalled()
  attempt('246810', '99.90')
  expect([user.money, paid.mock.calls.length]).toEqual(['0.10', 1])
})
