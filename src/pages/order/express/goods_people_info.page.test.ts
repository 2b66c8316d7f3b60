/*
 * Checks the recipient form where its requests and the person get out of step: they leave the app
 * with a half-edited form, or leave the page before the answer to their change is in.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp } from '../../../../tests/app'

test('whoever looks a number up in another app finds their corrections when they come back', async () => {
  const app = await openApp('/pages/order/express/goods_people_info', { signedIn: 'lisi2024' })
  await app.sees('李四')
  await app.type('请填写收货人姓名', '李小四')
  // The reply changes while the typed name is still unsaved. Coming back must bring in the new
  // phone number without overwriting 李小四.
  await app.reply('order.mendefaults', { code: 1, data: { id: 81, consignee: '李四', phone: '13900139001', is_default: 1 } })
  await app.looksElsewhere()
  await app.sees('13900139001')
  await app.tap('修改')
  expect(await app.sends('order.menedit')).toMatchObject({ consignee: '李小四', phone: '13900139001', id: 81 })
})

test('a late answer neither closes nor speaks over the page that the person has gone to', async () => {
  const late = heldReply()
  const options = { signedIn: 'lisi2024', now: new Date(), replies: { 'order.menedit': late } }
  const app = await openApp('/pages/order/express/goods_people_info', options)
  await app.tap('修改')
  await app.sends('order.menedit')
  await app.open('/pages/order/list')
  late.release()
  await app.sends('order.mendefaults', 2)
  expect(await app.screen()).not.toContain('提交成功')
  // Leaves time for a delayed step back, which would take the person off the list.
  await app.pass(2)
  expect(app.route()).toBe('/pages/order/list')
})
