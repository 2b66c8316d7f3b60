/*
 * Checks that text in the chat pages grows with the `--text-scale` property. Each row gives an
 * address, the taps that lead to the element, and the element itself. Its computed font size is
 * measured before and after the scale is set, and the ratio is compared.
 */
import { test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { eventually, withLisi } from '../../../../tests/scenes/chat'

const pages = '/pages/user/group_chat'

// These run in the browser.
const sizeOf = (element: Element): number => Number.parseFloat(getComputedStyle(element).fontSize)
const enlarge = (element: Element): void => element.closest<HTMLElement>('[data-chat-scale]')!.style.setProperty('--text-scale', '1.64')

test.each([
  [`${pages}/add/new_require`, [], '通过'],
  [`${pages}/add/add_send?user_id=106`, [], '.van-field__word-limit'],
  [`${pages}/group/group_require?list_id=42`, [], '同意'],
  [`${pages}/group/invite_friend`, [], '完成'],
  [withLisi, ['更多', '浏览足迹'], '浏览商品'],
  [withLisi, ['更多', '.page-foot :text-is("转账")'], '.amount input'],
  [withLisi, ['更多', '.page-foot :text-is("红包")'], '.cost b'],
])('whoever needs large text in the chat gets it on buttons, tabs and amounts too: %s %s', async (route, taps, text) => {
  const app = await openApp(route, { signedIn: true, livedIn: true })
  for (const target of taps) await app.tap(target)
  const shown = app.find(text).first()
  const standard = await shown.evaluate(sizeOf)
  // The person's data set the scale anew whenever they arrive.
  const growth = () => shown.evaluate(enlarge).then(async () => (await shown.evaluate(sizeOf)) / standard)
  // One digit of precision allows a difference below 0.05, so a text of 10px has to reach about
  // 16.4px.
  await eventually(growth).toBeCloseTo(1.64, 1)
})
