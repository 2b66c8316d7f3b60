/*
 * Checks that leaving the app and coming back loses neither a choice nor the place in a list. For
 * each row of the table the test opens a page, taps the choices, lets `looksElsewhere` hide and
 * show the document, taps on, and runs the row's own check. The last test does the same to a list
 * of which two pages are loaded.
 */
import { expect, test } from 'vitest'
import { openApp, pagedReply, type App, type AppOptions } from '../app'

interface Visit extends AppOptions {
  page: string
  /** What the person taps before they leave the app, and after they have come back. */
  chooses: string[]
  goesOn?: string[]
  /** Shows that the choice still stands. */
  stands(app: App): Promise<unknown>
}

/**
 * Polls, because the route may change only some time after the last tap.
 */
const leadsTo = (part: string) => (app: App) => expect.poll(() => app.route()).toContain(part)
const shows = (text: string) => (app: App) => app.sees(text)

test.each<[choice: string, Visit]>([
  [
    'the account that was paid to',
    { page: '/pages/wallet/operate/mony_way?amount=4', chooses: ['支付宝'], goesOn: ['已付款，下一步'], stands: leadsTo('bank_id=2') },
  ],
  [
    'the amount of a recharge',
    {
      page: '/pages/wallet/operate/chongzhi',
      chooses: ['500元'],
      goesOn: ['.van-button--primary:has-text("充值")', '银行卡转账', '确定'],
      stands: leadsTo('amount=4'),
    },
  ],
  [
    'the dishes of a promotion',
    { page: '/pages/user/store/manage2?id=9', signedIn: 'lisi2024', chooses: ['选择红烧牛肉面'], goesOn: ['确认选择'], stands: shows('已选取1种商品') },
  ],
  [
    'the assistant’s card',
    {
      page: '/pages/user/ai/ai',
      chooses: ['按次数'],
      goesOn: ['立即购买'],
      // The proof here is the request and not the screen: the order must name the card with id 1.
      stands: async app => expect(await app.sends('user.chat_card_order')).toEqual({ id: 1 }),
    },
  ],
  ['the goods that wait in the cart', { page: '/pages/index/cart', chooses: ['选择手作粗陶马克杯 350ml'], stands: shows('全选（0）') }],
  [
    'the coins of an exchange',
    { page: '/pages/wallet/jifen/convert', chooses: ['消费积分', '(余额:100.0000 )'], stands: shows('1消费积分≈0.3333 生态积分') },
  ],
])('a call, or a payment in another app, leaves %s as chosen', async (_choice, { page, chooses, goesOn = [], stands, ...options }) => {
  // The row's options are spread last, so `signedIn: 'lisi2024'` wins over the default `true`.
  const app = await openApp(page, { signedIn: true, ...options })
  for (const target of chooses) await app.tap(target)
  await app.looksElsewhere()
  for (const target of goesOn) await app.tap(target)
  await stands(app)
})

test('whoever had read on in a long list isn’t put back to its beginning', async () => {
  const key = 'wallet.stock_right_list'
  const rows = Array.from({ length: 12 }, () => ({ amount: '7' }))
  const app = await openApp('/pages/wallet/jifen/shareholding_history', { signedIn: true, replies: { [key]: pagedReply(rows, 2) } })
  await app.sends(key)
  await app.scrollToEnd()
  await app.sends(key, 2)
  await app.looksElsewhere()
  await app.sends(key, 4)
  // Opening and scrolling ask for pages 1 and 2, and the return asks for both again. Had it
  // fetched page 1 alone, the list would have shrunk above the reader's place.
  expect(app.sent(key).map(({ page }) => page)).toEqual([1, 2, 1, 2])
})
