/*
 * Checks that the app survives a browser translating its pages, which swaps text nodes for font
 * elements. translatePage runs inside the page, so it can use nothing from outside itself. Texts
 * in «» are translated ones, and the event at the end has to bring back the app's current texts,
 * not old ones.
 */
import { expect, test } from 'vitest'
import { openApp } from '../app'

/** Acts a browser's own translation, which needs the network. The event "show-original" takes it back. */
function translatePage(): void {
  // Keeps the very nodes that were taken out, since the app may go on writing to them while they
  // are detached.
  const originals = new Map<HTMLElement, Text>()
  const translateNewTexts = () => {
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const texts: Text[] = []
    // The texts are collected first, because replacing nodes during the walk would lead the walker
    // astray.
    while (walker.nextNode()) texts.push(walker.currentNode as Text)
    // Skipping texts inside font keeps the observer from translating its own output again and
    // again.
    for (const text of texts.filter(({ data, parentElement }) => data.trim() && !parentElement?.closest('font, script, style'))) {
      const font = document.createElement('font')
      font.textContent = `«${text.data.trim()}»`
      text.before(font)
      text.remove()
      originals.set(font, text)
    }
  }
  const observer = new MutationObserver(translateNewTexts)
  observer.observe(document.body, { childList: true, characterData: true, subtree: true })
  translateNewTexts()
  addEventListener('show-original', () => {
    // Must come first, or the restored texts would be translated at once.
    observer.disconnect()
    for (const [font, text] of originals) font.replaceWith(text)
  })
}

test('on a page that the browser translates, a fee follows its amount, and a refused form keeps its button as it was', async () => {
  const replies = { 'address.edit': { code: 0, msg: '请稍后再试' } }
  const app = await openApp('/pages/user/wallet/withdraw?id=701&coin_id=1', { signedIn: true, replies })
  await app.tap('提现方式')
  await app.tap('.van-radio:has-text("银行卡")')
  await app.tap('确定')
  await app.page.evaluate(translatePage)
  await app.type('提现金额', '10.05')
  // 1% of 10.05 is 0.1005, shown with eight decimals. The fee appears only after typing, so it has
  // to get past the swapped nodes.
  await app.sees('«将扣除(手续费）» «0.10050000 生态积分»')

  await app.open('/pages/user/address/edit')
  await app.type('请填写收货人姓名', '王小明')
  await app.type('请输入收货人手机号', '13612345678')
  await app.type('请填写地址', '北京市朝阳区建国路6号')
  await app.tap('«保存收货地址»')
  await app.sees('«请稍后再试»')
  // The name matches as a part of the button's text, so the button is found with and without «».
  const button = app.page.getByRole('button', { name: '保存收货地址' })
  expect(await button.innerText()).toBe('«保存收货地址»')

  await app.page.evaluate(() => dispatchEvent(new Event('show-original')))
  expect(await button.innerText()).toBe('保存收货地址')
  await app.back()
  await app.sees('将扣除(手续费） 0.10050000 生态积分')
})
