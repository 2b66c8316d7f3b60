/*
 * Drives the search page by keyboard and taps, following words from the field to the goods list
 * and back into the history. The history is read from the screen, so its order and its wording are
 * both checked.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../tests/app'

const box = '请输入搜索关键字'

test('searches are remembered, the latest first, until the person deletes them', async () => {
  const app = await openApp('/pages/public/search', { storage: { searchHistory: ['杯子', '苹果'] } })
  const history = () => app.page.locator('[data-route="/pages/public/search"] .words').allInnerTexts()

  // The spaces have to go, and the known word moves to the front instead of appearing twice.
  await app.type(box, ' 苹果 ')
  await app.page.keyboard.press('Enter')
  await app.arrives(encodeURI('/pages/goods/list?keywords=苹果'))
  await app.sees('烟台红富士苹果')
  await app.back()
  await app.arrives('/pages/public/search')
  await expect.poll(history).toEqual(['苹果', '杯子'])

  await app.tap('删除杯子')
  await app.tap('取消')
  expect(await history()).toEqual(['苹果', '杯子'])
  await app.tap('删除杯子')
  await app.tap('确定')
  await expect.poll(history).toEqual(['苹果'])

  // The clear button needs a word to clear, so the history has to survive the reload.
  await app.page.reload()
  await app.tap('清空搜索历史')
  await app.tap('确定')
  await app.seesNot('搜索历史')
})

test('the search page takes the keyboard each time it is opened', async () => {
  const app = await openApp('/pages/index/index')
  for (const words of ['苹果', '杯子']) {
    await app.page.getByText('一站式囤生活好物').tap()
    await app.arrives('/pages/public/search')
    await expect.poll(() => app.page.evaluate(() => document.activeElement?.tagName)).toBe('INPUT')
    // Types without tapping the field, which works just while the field has the focus. The second
    // round shows that a repeated visit takes it again.
    await app.page.keyboard.type(words)
    await app.page.keyboard.press('Enter')
    await app.arrives(encodeURI(`/pages/goods/list?keywords=${words}`))
    await app.back()
    await app.back()
    await app.arrives('/pages/index/index')
  }
})
