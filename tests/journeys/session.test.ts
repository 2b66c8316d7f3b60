/*
 * Drives the app through signing in, signing out and sessions that end on the server, and checks
 * which pages can be reached afterwards. openSession gives a signed-in app together with a
 * function that ends its session behind the app's back. The endOver helpers open a page, end the
 * session and then tap, so they finish with the login page in front. From there a test declines by
 * going back or signs in again, and looks at where that leads. The order matters: the session has
 * to end before the tap, because the tap is what makes the app notice.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, person, type App } from '../app'
import { checkoutPage } from '../scenes/orders'
import { signIn } from '../scenes/signing-in'

const loginPage = '/pages/user/login/login'
const mug = { goods_id: 25, sku_price_id: 9, goods_num: 1 }

/** zhangsan1 on the home tab, and the way in which the server ends this very session. */
async function openSession() {
  // The token that goes into the app's storage and the call that logs out come from the same
  // person, so the logout hits the session the app is using.
  const { world, token, call } = await person()
  const app = await openApp('', { world, signedIn: true, storage: { token } })
  // Waits until the home tab has loaded, so that a test can't end the session while the app is
  // still starting.
  await app.sees('为你推荐')
  return { app, endSession: () => call('user.logout') }
}

/** The server ends the session while the person looks at their orders. The next tap asks them to sign in. */
async function endOverOrders(app: App, endSession: () => Promise<unknown>): Promise<void> {
  await app.open('/pages/order/list')
  // The app isn't told about this. It goes on showing the list as if signed in until the tap
  // below.
  await endSession()
  await app.tap('待付款')
  await app.arrives(loginPage)
}

/** The same over a checkout with a remark. */
async function endOverCheckout(app: App, endSession: () => Promise<unknown>): Promise<void> {
  await app.open(checkoutPage('confirm', mug))
  // The remark is typed while the session still lives, so that tests can look for 放门口 in the order
  // that is sent after the next sign-in.
  await app.type('建议留言前先于卖家沟通确认', '放门口')
  await endSession()
  await app.tap('提交订单')
  await app.arrives(loginPage)
}

/** Tries the browser's ways to the pages that were open, and lands on these only. */
async function findsOnly(app: App, ...pages: string[]): Promise<void> {
  // Forward comes first because callers have just gone back or signed out, so a later page could
  // still be in the history. It is tried again after the reload and after the step back, as either
  // could bring such a page within reach.
  for (const way of ['forward', 'reload', 'forward', 'back', 'forward'] as const) {
    // At the end of the history, forward does nothing and fires no event. There is nothing to wait
    // for in that case, hence the fixed 300 ms.
    if (way === 'forward') await app.page.evaluate(() => new Promise(resolve => (history.forward(), setTimeout(resolve, 300))))
    else await app[way]()
    await app.rests()
    // toContain on an array compares whole entries, so a route with an additional query would fail
    // too.
    expect(pages, `after ${way}`).toContain(app.route())
  }
}

test('a visitor who opens a page of their own is asked to sign in first', async () => {
  const app = await openApp('/pages/order/list')
  await app.arrives(loginPage)
  // Reaching the login page isn't enough: the orders mustn't have been asked for on the way.
  expect(app.sent('order.index_v2')).toEqual([])
})

test('a signed-in user gets to their own pages', async () => {
  const app = await openApp('/pages/order/list', { signedIn: true })
  await app.arrives('/pages/order/list')
})

test('when a session has expired, however many calls notice it, one login page opens', async () => {
  const app = await openApp('', { signedIn: true, storage: { token: 'expired' } })
  await app.arrives(loginPage)
  // Each of these two calls went out once, so more than one call could notice the expired token.
  // The single step back below then has to reach the home tab; a second login page in the history
  // would stop it.
  expect(app.sent('cart.index')).toHaveLength(1)
  expect(app.sent('imchat.user_join_official')).toHaveLength(1)
  await app.back()
  await app.arrives('/pages/index/index')
  await app.sees('为你推荐')
})

test.each([
  ['the app', '/pages/user/takeAway/order-detail?id=1'],
  ['only the server', '/pages/user/shop/info'],
])('a visitor who declines the login that %s asks for can leave a page that loads each time it shows', async (_, page) => {
  const app = await openApp(page)
  await app.arrives(loginPage)
  // Declining uncovers the page again, which loads whenever it shows. If that load asked for the
  // login once more, the visitor could never get out. Only the tap on 重新加载 may ask again, and
  // after the second refusal one step back has to reach the home tab.
  await app.back()
  await app.tap('重新加载')
  await app.arrives(loginPage)
  await app.back()
  await app.sees('重新加载')
  await app.back()
  await app.arrives('/pages/index/index')
})

test('who picks up the phone after a sign-out finds none of the former person’s pages', async () => {
  const { app } = await openSession()
  await app.open('/pages/user/address/list')
  await app.sees('科技园2栋')
  await app.open('/pages/user/address/edit')
  await app.back()
  await app.open('/pages/user/info')
  // A second window of the same person stands on their addresses while the first one signs out. It
  // has to leave that page without being touched.
  const other = await app.secondWindow('/pages/index/user')
  await other.open('/pages/user/address/list')
  await app.tap('退出登录')
  await app.tap('确定')
  await app.arrives('/pages/index/index')
  await findsOnly(app, '/pages/index/index')
  await other.arrives('/pages/index/index')
  // With nothing left behind the home tab, the browser's back brings the question about leaving
  // the app instead of the address list.
  await other.page.evaluate(() => history.back())
  await other.sees('您确定要退出应用吗')
})

test('who declines to sign in after the server has ended a session finds none of its pages', async () => {
  const { app, endSession } = await openSession()
  await app.open('/pages/user/address/list')
  await endOverOrders(app, endSession)
  await app.back()
  // The login page is allowed here as well, because the person has just come back from it and
  // forward may open it again.
  await findsOnly(app, '/pages/index/index', loginPage)
})

test('who goes back just as their session ends finds none of its pages either', async () => {
  const { app, endSession } = await openSession()
  await app.open('/pages/user/address/list')
  await app.open('/pages/goods/list?keywords=T')
  await endSession()
  // Here the step back is the first thing to meet the ended session. It heads for the address
  // list, which mustn't stay open.
  await app.back()
  await app.arrives(loginPage)
  await findsOnly(app, '/pages/index/index', loginPage)
})

test('what was asked for as the session ended comes after signing in again', async () => {
  const { app, endSession } = await openSession()
  await endOverOrders(app, endSession)
  await signIn(app)
  await app.arrives('/pages/order/list')
  // This is the empty answer for the tab 待付款, which was tapped in endOverOrders and isn't tapped
  // again here. The app has to carry the request across the sign-in.
  await app.sees('暂无该订单记录')
})

test('who declines to sign in again over their conversations stays there', async () => {
  const { app, endSession } = await openSession()
  await app.tap('聊天')
  await endSession()
  await app.pullDown()
  await app.arrives(loginPage)
  await app.back()
  await app.sees('登录后查看消息')
  // Having declined once must be enough: looking elsewhere mustn't bring the login page back.
  await app.looksElsewhere()
  expect(app.route()).toBe('/pages/index/chat')
})

test.each([
  ['the same person goes on with their checkout', 'zhangsan1', '/pages/order/confirm'],
  ['another person begins at the home tab', 'lisi2024', '/pages/index/index'],
])('after the server has ended a session, %s', async (_, username, next) => {
  const { app, endSession } = await openSession()
  await endOverCheckout(app, endSession)
  await signIn(app, username)
  await app.arrives(next)
  // 张三 belongs to the first person's checkout and mustn't be visible to lisi2024. The test ends
  // here for them, as they have no checkout to submit.
  if (username !== 'zhangsan1') return app.seesNot('张三')
  await app.tap('提交订单')
  await app.arrives('/pages/order/payment/method')
  expect(JSON.stringify(app.sent('order.createOrderV4'))).toContain('放门口')
})

test('a checkout outlasts a sign-in after which the app learns only later who it is', async () => {
  const { app, endSession } = await openSession()
  await endOverCheckout(app, endSession)
  // The sign-in succeeds but the answer about the user gets lost, so the app can't tell yet
  // whether the checkout belongs to this person. It has to keep the checkout until user.info is
  // answered normally again.
  await app.reply('user.info', 'lost')
  await signIn(app)
  await app.sees('请稍后重试')
  await app.reply('user.info', undefined)
  await app.arrives('/pages/order/confirm')
  await app.tap('提交订单')
  expect(JSON.stringify(await app.sends('order.createOrderV4'))).toContain('放门口')
})

test('who follows a shared link with a session that has ended sees the goods also without signing in', async () => {
  const app = await openApp('/pages/goods/detail?id=25', { signedIn: true, storage: { token: 'expired' } })
  await app.arrives(loginPage)
  await app.back()
  await app.arrives('/pages/goods/detail?id=25')
  await app.tap('立即购买')
  await app.arrives(loginPage)
  await signIn(app, 'lisi2024')
  await app.arrives('/pages/goods/detail?id=25')
  // One step back from the goods reaches the home tab, so neither of the two login pages has
  // stayed in the history.
  await app.back()
  await app.arrives('/pages/index/index')
})

test('who declines to sign in again finds the pages on the way back that are open to everybody, and no other', async () => {
  const { app, endSession } = await openSession()
  const open = ['/pages/index/category', '/pages/user/nearby', '/pages/public/richtext?id=1', '/pages/goods/list']
  for (const page of open) await app.open(page)
  await endOverOrders(app, endSession)
  // The first step back leaves the login page and has to skip the order list, landing on the goods
  // list. The other pages follow in reverse order of opening, and the home tab comes last.
  for (const page of [...open.reverse(), '/pages/index/index']) {
    await app.back()
    await app.arrives(page)
  }
})

test('what somebody has searched for isn’t in the list that is open to everybody once their session has ended', async () => {
  const { app, endSession } = await openSession()
  await app.open('/pages/goods/list?keywords=T')
  await endOverOrders(app, endSession)
  await app.back()
  await app.arrives('/pages/goods/list')
  // The route has lost its keywords, and the field must be empty too. The visible filter picks the
  // field of the page in front.
  expect(await app.page.locator('[type=search]:visible').inputValue()).toBe('')
})

test('who follows an invitation with a session that has ended is asked to sign in only once', async () => {
  const invitation = '/pages/user/group_chat/add/add_detail?user_id=8'
  const app = await openApp(invitation, { signedIn: true, storage: { token: 'expired' } })
  await app.arrives(loginPage)
  await app.back()
  await app.arrives(invitation)
  await app.tap('去登录')
  await signIn(app)
  await app.sees('添加好友')
})

test('no page of the former person goes on beneath those of the next one', async () => {
  const { app, endSession } = await openSession()
  await app.open('/pages/user/address/list')
  await endSession()
  await app.open('/pages/order/list')
  await app.arrives(loginPage)
  await app.open('/pages/goods/detail?id=25')
  await app.tap('立即购买')
  await app.arrives(loginPage)
  await signIn(app, 'lisi2024')
  await app.arrives('/pages/goods/detail?id=25')
  // Looks in the document and not on the screen, since a page that is merely covered would still
  // be there.
  expect(await app.find('[data-route="/pages/user/address/list"]').count()).toBe(0)
})

test('who has gone back before the change to another account is answered stays who they were', async () => {
  const { world } = await person()
  // The second person is made in the same world, so their token is valid on the server that the
  // app talks to.
  const { token } = await person('lisi2024', world)
  const accountList = { list: [{ username: 'lisi2024', avatar: '', token }] }
  const app = await openApp('/pages/user/address/list', { world, signedIn: true, storage: { accountList } })
  await app.open('/pages/user/login/select_account')
  await app.tap('lisi2024')
  // Holding the answer back keeps the change of account pending while the person goes back. Once
  // released, the late answer must alter neither the stored user nor the token.
  const whoItIs = heldReply()
  await app.reply('user.info', whoItIs)
  await app.tap('确定')
  await app.back()
  whoItIs.release()
  await app.rests()
  await app.sees('科技园2栋')
  expect(await app.stored('userInfo')).toMatchObject({ username: 'zhangsan1' })
  expect(await app.stored('token')).not.toBe(token)
})

test('where the browser forbids storage, people sign in and order as long as the app is open', async () => {
  const app = await openApp('/pages/goods/detail?id=25', {
    // The init script runs before the page's own scripts, so even the app's first look at storage
    // is refused.
    before: ({ page }) =>
      page.addInitScript(() => {
        const refusal = () => new DOMException('The operation is insecure.', 'SecurityError')
        const refuse = () => {
          throw refusal()
        }
        // The getter throws as soon as the property is read, before any method could be called on
        // it.
        for (const name of ['localStorage', 'sessionStorage', 'indexedDB']) Object.defineProperty(window, name, { get: refuse })
        // request returns a promise, so its refusal is a rejection and not a throw.
        navigator.locks.request = () => Promise.reject(refusal())
      }),
  })
  await app.tap('立即购买')
  await app.arrives(loginPage)
  await signIn(app, 'zhangsan1')
  await app.arrives('/pages/goods/detail')
  // Opened within the running app: with storage refused, a reload would lose the sign-in.
  await app.open(checkoutPage('confirm', mug))
  await app.tap('张三')
  await app.tap('张妈妈')
  await app.sees('莲花北村15栋302室')
  await app.tap('提交订单')
  await app.arrives('/pages/order/payment/method')
})
