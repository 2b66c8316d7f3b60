/*
 * Walks through the steps of a shop application and leaves them in every awkward way: by another
 * category, by going back, by a reload and during an upload. What was entered must survive until
 * the final request.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'

const position = { latitude: 22.5431, longitude: 113.935 }

test('an application keeps what is filled in through another category, a step back and a reload', async () => {
  const app = await openApp('/pages/user/category/index?type=1', { signedIn: 'wangwu3', position })
  const picture = (title: string) => app.page.locator(`[aria-label^="${title}"] .thumbnail`)
  await app.tap('已选好 下一步')
  await app.type('请填写店铺的名称', '五号茶铺')
  await app.tap('经营品类')
  await app.reload()
  await app.tap('粤菜')
  await app.tap('已选好 下一步')
  await app.sees('已选择 地方美味>粤菜')
  await app.type('请填写开店联系人姓名', '王五')
  await app.type('请填写开店联系人电话', '13700137000')
  await app.tap('详细地址')
  await app.tap('使用此位置')
  await app.tap('下一步')

  let upload = () => {}
  const mayArrive = new Promise<void>(resolve => (upload = resolve))
  // Holds the upload until the page has been left, so the picture arrives when its step is no
  // longer in front.
  await app.holdsUp(/index\/upload/, route => mayArrive.then(() => route.continue()))
  await app.choosePictures('[aria-label^="1."] .add')
  await app.back()
  upload()
  expect(await app.page.getByPlaceholder('请填写店铺的名称').inputValue()).toBe('五号茶铺')
  await app.reload()
  await app.sees('已选择 地方美味>粤菜')
  await app.tap('下一步')
  // One picture proves that the late upload was kept, and that the reload neither lost nor doubled
  // it.
  expect(await picture('1.').count()).toBe(1)
  await app.choosePictures('[aria-label^="2."] .add')
  await app.choosePictures('[aria-label^="3."] .add')
  await app.tap('提交申请')
  expect(await app.sends('shops.apply')).toMatchObject({ name: '五号茶铺', realname: '王五', region_id: '11', type: '1' })
})

test('back from the first step of an application leads to the category, as before', async () => {
  const app = await openApp('/pages/user/category/index?type=1', { signedIn: 'wangwu3' })
  await app.tap('已选好 下一步')
  await app.tap('经营品类')
  await app.tap('已选好 下一步')
  // The category was visited twice, yet one step back must reach it and not an older copy of the
  // form.
  await app.back()
  await app.arrives('/pages/user/category/index')
})
