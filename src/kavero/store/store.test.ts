/*
 * Runs the user, cart and shop stores against a phone whose server answers from a table,
 * `phone.replies`, keyed by the name of the call. Each test gets a new phone, with the user store
 * installed as the session of the requests. Tests change, delay or delete replies, call the
 * stores' actions, and compare three things: the state of the stores, what the device's storage
 * keeps, and, through `phone.sent`, what went to the server. Some actions start loads that they
 * don't wait for, so `settled` has to come before a look at their results.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { installSession } from '@/kavero/request'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { lateReply, silentPhone } from '../../../tests/harness/silent-phone'
import { useCartStore, useKaveroStore, useUserStore } from '.'

// Vitest lifts this above the imports, so the stores load with it: an empty stack, and navigation
// that succeeds without going anywhere.
vi.mock('@/runtime/stack/pages', () => ({ pageStack: () => [], navigateTo: async () => true, passOver: () => ({ resume() {}, close() {} }) }))

const zhangsan = { id: 7, username: 'zhangsan1' }
const line = (id: number, more = {}) => ({ id, goods_id: id + 100, goods_num: 2, sku_price: { price: '0.10' }, ...more })

function signedOutPhone() {
  const phone = silentPhone({
    'user.info': { code: 1, data: zhangsan },
    'user.userData': { code: 1, data: { is_shop: 1, companye_id: 9, chat_num: 3 } },
    'user.logout': { code: 1 },
    'cart.index': { code: 1, data: { list: [{ store_id: 4, cart: [line(1), line(2)] }, { store_id: 5, cart: [line(3)] }] } },
    'common.shareAdd': { code: 1 },
  })
  installSession(useUserStore())
  return phone
}

let phone: ReturnType<typeof signedOutPhone>
// `void` keeps the phone from becoming the hook's return value, which Vitest looks at for a
// clean-up function.
beforeEach(() => void (phone = signedOutPhone()))

/**
 * One turn of the timers lets the promise chains of replies that are already there run to their
 * end.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

test('signing in brings the user, the roles and the cart, and credits the sharer once', async () => {
  const user = useUserStore()
  setStorage('spm', '8.0..4.AB12.0')
  setStorage('spm_invite_code', 'AB12')
  await user.getUserInfo('T1')
  await settled()
  expect(user).toMatchObject({ isLogin: true, userInfo: zhangsan, userData: { is_shop: 1 }, authType: '' })
  expect([getStorage('token'), getStorage('userInfo'), getStorage('USER_COMPANY')]).toEqual(['T1', zhangsan, 9])
  // Two lines in one shop and one in the other: the number counts lines, not pieces.
  expect(useCartStore().cartNum).toBe(3)
  expect([getStorage('spm'), getStorage('spm_invite_code')]).toEqual([undefined, undefined])
  await user.getUserInfo()
  // The array must match in length too, so the second `getUserInfo` has not credited the sharer
  // again; the stored `spm` was gone by then.
  expect(phone.sent('common.shareAdd')).toMatchObject([{ fields: { spm: '8.0..4.AB12.0', invite_code: 'AB12', position: '0' } }])
})

test('signing out leaves nothing of the user behind, and tells the server', async () => {
  const user = useUserStore()
  const cart = useCartStore()
  await user.getUserInfo('T1')
  await settled()
  // Not awaited: the state and the storage have to be empty at once, whatever the server answers.
  // The request still carries the token that the storage has already lost.
  user.logout()
  expect(user).toMatchObject({ isLogin: false, userInfo: {}, userData: {} })
  expect(cart).toMatchObject({ cartList: [], cartNum: 0, checkCart: {} })
  expect([getStorage('token'), getStorage('userInfo'), getStorage('isLogin')]).toEqual([undefined, undefined, false])
  expect(phone.sent('user.logout')).toMatchObject([{ token: 'T1' }])
})

// With "T0" the saved token differs from the session's, so comparing tokens would not be enough to
// find the account. The other account stays in both cases.
test.each([
  ['that it was registered with', 'T1'],
  ['that is older than this session', 'T0'],
])('whoever picks up the phone next finds no way into the account by a token %s, no balance and no search', async (_, saved) => {
  const user = useUserStore()
  await user.getUserInfo('T1')
  await settled()
  const account = (username: string, token: string) => ({ username, avatar: '', token })
  setStorage('accountList', { list: [account('zhangsan1', saved), account('lisi2024', 'T2')] })
  const money = ['wallet_7_3', 'orderListCache_7_3'] as const
  for (const key of money) setStorage(key, { balance: '99.00' } as never)
  for (const key of ['searchHistory', 'searchList'] as const) setStorage(key, ['礼物'])
  // Without a reply the server can't confirm the signing out, and the device must be cleared all
  // the same.
  delete phone.replies['user.logout']
  user.logout()
  expect(getStorage('accountList')).toEqual({ list: [account('lisi2024', 'T2')] })
  expect([...money, 'searchHistory', 'searchList'].map(key => getStorage(key as 'wallet_'))).toEqual([undefined, undefined, undefined, undefined])
})

test('an answer that arrives after signing out signs nobody in', async () => {
  const user = useUserStore()
  const late = lateReply()
  // The answer is held back until `give`, so that the signing out falls between the request and
  // its reply.
  phone.replies['user.info'] = late.reply
  const call = user.getUserInfo('T1')
  user.logout()
  late.give({ code: 1, data: zhangsan })
  await call
  expect(user.isLogin).toBe(false)
})

test('a refused load leaves the roles as they were', async () => {
  const user = useUserStore()
  setStorage('token', 'T1')
  await user.getUserData()
  // A refusal carries no data; taken for an answer, it would wipe the shop role and the stored
  // company.
  phone.replies['user.userData'] = { code: 0, msg: '', data: null }
  await user.getUserData()
  expect(user.userData.is_shop).toBe(1)
  expect(getStorage('USER_COMPANY')).toBe(9)
})

test('whose shop and company the server writes as nothing, has none', async () => {
  setStorage('token', 'T1')
  // Null becomes 0 in the store, so readers of these two fields meet a number.
  phone.replies['user.userData'] = { code: 1, data: { is_shop: null, companye_id: null } }
  await useUserStore().getUserData()
  expect(useUserStore().userData).toMatchObject({ is_shop: 0, companye_id: 0 })
})

test('result pages ask only for notices that the server knows', async () => {
  // The server knows one notice here. What else the result page would ask for is left out rather
  // than passed on as undefined, and an unknown page gets an empty list.
  phone.replies['user.messageIds'] = { code: 1, data: { order_sended: 'tpl-1' } }
  expect(await useUserStore().getMessageIds('grouponResult')).toEqual(['tpl-1'])
  expect(await useUserStore().getMessageIds('unknown')).toEqual([])
})

test('the cart adds up what is selected', async () => {
  const cart = useCartStore()
  setStorage('token', 'T1')
  await cart.getCartList()
  // 3 lines × 2 × 0.10 = 0.6, added as decimals: floating point would give 0.6000000000000001.
  // `totalNum` counts the selected lines, so it is 3 and not 6.
  expect(cart).toMatchObject({ allSelected: true, isSel: true, totalCount: { totalNum: 3, totalPrice: '0.6' } })
  expect(cart.checkCart[102]).toEqual({ num: 2, cartOrderId: 2 })
  // The totals are getters and follow this by themselves; `allSelected` is plain state and stays
  // as it was until `checkCartList`.
  cart.cartList[0]!.cart[0]!.checked = false
  cart.checkCartList()
  expect(cart).toMatchObject({ allSelected: false, totalCount: { totalNum: 2, totalPrice: '0.4' } })
  cart.getAllSellectCartList(false)
  expect(cart.isSel).toBe(false)
})

test.each([
  ['ordinary goods together', ['', ''], true],
  ['a promotion alone', ['activity'], true],
  ['a promotion beside other goods', ['activity', ''], false],
])('%s can be paid: %o %o', (_name, kinds, payable) => {
  const cart = useCartStore()
  // An empty `cart_type` is still a value, so the line's own type counts and the shop's is not
  // consulted. In the last case two lines are selected and one is "activity", which rules out
  // paying.
  cart.CART_LIST([{ store_id: 4, store_name: '', cart: kinds.map((cart_type, id) => ({ ...line(id), sku_price_id: 1, sku_price: null, cart_type, checked: true })) }])
  expect(cart.isActivityPay).toBe(payable)
})

test('of two loads the newer one counts, even when the older one arrives last', async () => {
  const cart = useCartStore()
  const late = lateReply()
  const current = phone.replies['cart.index']
  setStorage('token', 'T1')
  phone.replies['cart.index'] = late.reply
  const older = cart.getCartList()
  phone.replies['cart.index'] = current
  await cart.getCartList()
  // The older load holds a lower number than `lastLoad` by now, so its empty list is thrown away.
  // Otherwise the cart would drop from 3 to 0.
  late.give({ code: 1, data: { list: [] } })
  await older
  expect(cart.cartNum).toBe(3)
})

test('without network the shop keeps its last pages; without a template it says so', async () => {
  const shop = useKaveroStore()
  const home = [{ id: 1, type: 'banner', content: {} }]
  phone.replies['common.template'] = { code: 1, data: { home } }
  await shop.getTemplate()
  // With no reply there are neither new templates nor a code 0, so both the pages and
  // `hasTemplate` stay.
  delete phone.replies['common.template']
  expect(await shop.getTemplate()).toEqual({ home })
  expect(shop.hasTemplate).toBe(true)
  // Three ways for the server to say nothing while reporting success. None may replace a home page
  // that the shop already had.
  for (const data of [null, [], {}]) {
    phone.replies['common.template'] = { code: 1, data }
    await shop.getTemplate()
    expect([shop.hasTemplate, getStorage('template')]).toEqual([true, { home }])
  }
  // Code 0 is the one answer here that counts as having no template.
  phone.replies['common.template'] = { code: 0, msg: '暂无模板' }
  await shop.getTemplate()
  expect(shop.hasTemplate).toBe(false)
})
