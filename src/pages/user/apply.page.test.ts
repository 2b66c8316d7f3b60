/*
 * Takes a shop application through refusal and correction, and checks that an approved one isn't
 * used to fill the form. Both tests start from the same stored record and differ in its status,
 * which decides whether its values come back.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

const earlier = {
  ...{ id: 5, status: '-1', status_msg: '执照不清晰', name: '五记', describe: '现做', realname: '王五', phone: '13700137000' },
  ...{ openhours: '22:00 - 02:00', openweeks: '3', images: ['/imgs/a.png'], license: ['/imgs/b.png'], logo: '/imgs/c.png' },
  ...{ province_name: '广东省', city_name: '深圳市', area_name: '南山区', address: '科苑路1号', longitude: '113.94', latitude: '22.54' },
}

test('a refused application is corrected and goes back whole, also after a refusal', async () => {
  const replies = { 'store.shopInfo2': { code: 1, data: earlier }, 'store.apply2': { code: 0, msg: '请稍后再试' } }
  const app = await openApp('/pages/user/apply', { signedIn: 'wangwu3', replies })
  await app.sees('您的申请已被驳回！ 执照不清晰')
  await app.tap('重新申请')
  await app.tap('更换招牌照片')
  await app.chooseFiles('拍照上传')
  await app.tap('关闭')
  await app.tap('其他信息（店铺电话、营业时间等）')
  // The days are tapped out of order, Wednesday before Monday, but are expected sorted, as 1,3.
  await app.tap('周三')
  await app.tap('周一')
  await app.tap('确定')
  await app.tap('确认提交')
  await app.sees('请稍后再试')
  await app.reply('store.apply2', undefined)
  await app.tap('确认提交')
  const changes = { openweeks: '1,3', weeks: '周一,周三', area: '广东省-深圳市-南山区', logo: ['/imgs/c.png'], fileImages2: [{ url: '/imgs/b.png' }] }
  // The second request must still carry the whole record, including fields that nobody touched; a
  // failed submit may not empty the form.
  expect(await app.sends('store.apply2', 2)).toMatchObject({ ...earlier, ...changes, agreement: false })
  await app.sees('提交成功')
})

test('an approved application leaves the form empty, which tells what it lacks', async () => {
  const app = await openApp('/pages/user/apply', { signedIn: true, replies: { 'store.shopInfo2': { code: 1, data: { ...earlier, status: 1 } } } })
  await app.tap('其他信息（店铺电话、营业时间等）')
  await app.type('请输入手机号码', '12345')
  await app.type('店主姓名', '王五')
  await app.sees('请检查店主电话')
  // Confirming without a choice takes the preset hours, 09:00 to 21:00.
  await app.tap('请选择营业时间')
  await app.tap('确定')
  await app.sees('09:00 - 21:00')
  await app.tap('确认提交')
  // The stored record has a name, so this complaint proves that the approved application wasn't
  // filled in.
  await app.sees('请输入门店名称')
})
