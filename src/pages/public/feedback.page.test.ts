/*
 * Checks the feedback pages in a running app: what a submission carries, how it waits for uploads
 * or refuses failed ones, and what a late answer may still do. `nameUploads` numbers the pictures
 * by arrival, so their order can be read from the submission, while `heldReply` keeps an answer
 * back until it is released.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../../../tests/app'

/** The server names pictures in the order in which they arrive. */
async function nameUploads(app: App): Promise<void> {
  let count = 0
  await app.reply('common.upload', () => {
    const url = `/uploads/${++count}.png`
    return { code: 1, data: { url, fullurl: `https://pictures.example${url}` } }
  })
}

const thumbnails = (app: App) => app.page.getByLabel(/^查看图片/)

test('a complaint names the person, and carries the pictures that were left, in their order', async () => {
  const app = await openApp('/pages/public/feedback2?type=person&ids=8', { signedIn: true })
  await nameUploads(app)
  // One picture at a time, each upload awaited, so that the numbers follow the order of choosing.
  for (const count of [1, 2, 3]) {
    await app.choosePictures('添加图片')
    await app.sends('common.upload', count)
  }
  // A request that has left isn't an upload that has finished, and submitting during one is
  // refused.
  await expect.poll(() => app.page.locator('.picture-uploader .veil').count()).toBe(0)
  await app.tap('删除图片2')
  await app.tap('骚扰辱骂')
  await app.type('相关描述', '半夜一直打电话')
  await app.tap('提交')
  expect(await app.sends('other.feedbackAdd2')).toEqual({
    type: '2',
    content: '半夜一直打电话',
    phone: '',
    images: ['/uploads/1.png', '/uploads/3.png'],
    group_id: '',
    to_user_id: '8',
  })
})

test('no more than nine pictures go along, none is left behind on its way, and a failed one can be sent again', async () => {
  const app = await openApp('/pages/public/feedback', { signedIn: true, now: '2025-06-01T10:00:00+08:00' })
  const upload = heldReply({ code: 0, msg: '服务器繁忙' })
  await app.reply('common.upload', upload)
  // Ten are chosen and nine kept; at nine the button for adding goes away.
  await app.choosePictures('添加图片', 10)
  await expect.poll(() => thumbnails(app).count()).toBe(9)
  expect(await app.page.getByLabel('添加图片').count()).toBe(0)

  await app.tap('功能建议')
  await app.type('相关描述', '希望有深色模式')
  await app.type('请输入您的联系电话', '13800138000')
  await app.tap('提交')
  await app.sees('图片上传中，请稍候')
  expect(app.sent('other.feedbackAdd')).toEqual([])

  // All nine uploads now fail together, with code 0.
  upload.release()
  await app.sees('重新上传')
  await nameUploads(app)
  await app.tap('重新上传')
  // The nine first uploads and one retry make ten.
  await app.sends('common.upload', 10)
  await expect.poll(() => app.page.getByText('重新上传').count()).toBe(8)
  await app.tap('提交')
  await app.sees('有图片未能上传')
  // The retried picture stays first and the rest move up after each removal, so the second is the
  // next failed one.
  for (let left = 8; left > 0; left--) await app.tap('删除图片2')
  await app.tap('提交')
  expect(await app.sends('other.feedbackAdd')).toMatchObject({ phone: '+86|13800138000', images: ['/uploads/1.png'] })
  await app.sees('提交成功')
  await app.pass(3)
  await app.arrives('/pages/index/index')
})

test('feedback that is answered late neither closes nor covers the page that the person has gone back to', async () => {
  const answer = heldReply({ code: 1 })
  const app = await openApp('/pages/user/set', { signedIn: true, now: new Date(), replies: { 'other.feedbackAdd': answer } })
  await app.tap('意见反馈')
  await app.tap('提交')
  await app.sends('other.feedbackAdd')
  await app.back()
  await app.arrives('/pages/user/set')
  // Awaited from before the release, or the answer could arrive unnoticed.
  const arrival = app.page.waitForEvent('requestfinished', request => request.method() === 'POST' && /feedback/i.test(request.url()))
  answer.release()
  await arrival
  await app.pass(0.5)
  expect(await app.screen()).not.toContain('提交成功')
  // Longer than the 3 after which a successful submission has left the page in the test above.
  await app.pass(4)
  expect(app.route()).toBe('/pages/user/set')
})
