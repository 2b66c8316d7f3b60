import { test } from 'vitest'
import { openApp } from '../../../tests/app'

test('an agreement that didn’t arrive can be asked for again', async () => {
  const app = await openApp('/pages/public/richtext?id=1', { replies: { 'common.richText': { code: 0, msg: '系统繁忙' } } })
  await app.sees('重新加载')
  await app.reply('common.richText', undefined)
  await app.tap('重新加载')
  await app.sees('您的账号')
})
