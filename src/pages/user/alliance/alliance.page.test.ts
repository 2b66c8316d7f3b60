/*
 * Checks what the alliance pages do with content from the server: a link that is no web address is
 * refused with a message, a proper one leads to a request, and an empty agreement gets a
 * placeholder.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

test('a firm’s link opens only when it is a web address', async () => {
  const partner = { content: '<p>企业介绍</p>', out_link: 'javascript:alert(1)' }
  const app = await openApp('/pages/user/alliance/alliance', { signedIn: true })
  await app.reply('addons.partner_detail', { code: 1, data: { partner } })
  await app.tap('云栖茶业')
  await app.sees('企业介绍')
  await app.tap('立即查看/下载')
  await app.sees('该链接无法打开')

  // Takes the prepared reply away, so that the reload shows the partner of the test server with
  // its proper link.
  await app.reply('addons.partner_detail', undefined)
  await app.reload()
  await app.page.context().route('https://example.com/**', route => route.fulfill({ body: '' }))
  // The wait starts before the tap, or a quick request could be missed.
  const request = app.page.context().waitForEvent('request', sent => sent.url().startsWith('https://example.com/'))
  await app.tap('立即查看/下载')
  expect((await request).url()).toBe('https://example.com/partners/2')
})

test('a disclaimer that nobody has written says so', async () => {
  const replies = { 'addons.partner_hot': { code: 1, data: { list: [], agreement: '' } } }
  const app = await openApp('/pages/user/alliance/alliance_agreement', { signedIn: true, replies })
  await app.sees('暂无内容')
})
