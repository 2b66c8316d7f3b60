/*
 * Runs payments from the prepay request to the page they end on, with pretend server replies, a
 * mocked provider and a mocked page stack. Each test sets the server's reply and the provider's
 * result, awaits `ended`, then looks at the redirects, toasts and sent fields. The tables cover
 * how the way of paying and the shape of the reply together decide between success, paying and no
 * outcome.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { bind } from '@/kavero/utils/wechat'
import { setStorage } from '@/runtime/device/storage'
import { feedback } from '@/runtime/screen/feedback'
import { navigateBack, navigateTo, redirectTo } from '@/runtime/stack/pages'
import { payWithProvider } from '@/runtime/stand-ins/payment'
import { lateReply, silentPhone } from '../../../tests/harness/silent-phone'
import { OrderPayment } from '.'
import { getPayMethod } from './routines'
import { Recharge } from './top_up'
import { ActivityRecharge } from './top_up2'
import { ShopOrderPayment } from './top_up3'
import { TakeawayPayment } from './top_up4'

/**
 * Payment remembers the top entry when it is created and compares it by identity later. Popping
 * this shared array is therefore how a test leaves the cashier page.
 */
const openPages = vi.hoisted(() => [{ route: '/pages/order/list' }, { route: '/pages/order/payment/method' }])
vi.mock('@/runtime/stack/pages', () => ({
  pageStack: () => openPages,
  frontPage: () => openPages.at(-1),
  navigateTo: vi.fn(),
  redirectTo: vi.fn(),
  navigateBack: vi.fn(),
}))
vi.mock('@/runtime/stand-ins/payment', () => ({ payWithProvider: vi.fn() }))
vi.mock('@/kavero/utils/wechat', () => ({ bind: vi.fn() }))

/**
 * Two items, though the result page gets the id of the first only: `ids` is 71.
 */
const order = { id: 7, order_sn: 'S7', item: [{ id: 71 }, { id: 72 }] }
const forProvider = { code: 1, data: { pay_info: { pay_info: '{"prepayid":"P1"}' } } }
const byBalance = { code: 1, data: null }

let phone: ReturnType<typeof silentPhone>
beforeEach(() => {
  vi.clearAllMocks()
  // The toast is module state, which clearing the mocks doesn't touch; a leftover would satisfy
  // the next test's check.
  feedback.toast = undefined
  // Built anew for each test, so a reply that one test replaces doesn't reach the next.
  phone = silentPhone({
    'wallet.recharge_pay_v2': forProvider,
    'wallet.recharge_pay_v2_act': forProvider,
    'money.prepay_v5': forProvider,
    'shops.prepay_v4': byBalance,
    'take.prepay_v2': forProvider,
    'user.chat_prepay': byBalance,
    'v2.quota.quota_pay': forProvider,
  })
  setStorage('token', 'T1')
  vi.mocked(payWithProvider).mockResolvedValue('success')
})

const pay = () => new OrderPayment('wechat', order).ended
/**
 * The order holds numbers, but the query that reaches redirectTo holds strings: 7 arrives as '7'.
 */
const resultPage = (payState: string, type = 'wechat') => ({
  path: '/pages/order/payment/result',
  query: { payState, orderId: '7', ids: '71', type },
})

// `settle` turns the provider's success into "paying", because the result page still has to ask
// the server. A cancelled payment yields no state, so payResult isn't called and nothing opens.
test.each([
  ['paid', 'success', [[resultPage('paying')]]],
  ['failed', 'fail', [[resultPage('fail')]]],
  ['cancelled', 'cancel', []],
] as const)('an order %s at the provider: the server has the last word, and cancelling changes nothing', async (_name, result, opened) => {
  vi.mocked(payWithProvider).mockResolvedValue(result)
  await pay()
  expect(payWithProvider).toHaveBeenCalledWith('wechat', { prepayid: 'P1' })
  expect(vi.mocked(redirectTo).mock.calls).toEqual(opened)
})

test('where the provider’s app can’t open, the person is told before the payment counts as failed', async () => {
  vi.mocked(payWithProvider).mockResolvedValue('unavailable')
  const payment = pay()
  // The payment stays pending until the dialog is answered, so awaiting it here would never end.
  // The wait is for the dialog instead.
  await vi.waitFor(() => expect(feedback.modals[0]?.options.content).toBe('当前设备无法打开微信支付'))
  expect(redirectTo).not.toHaveBeenCalled()
  feedback.modals[0]!.answer({ confirm: true, content: '' })
  await payment
  expect(redirectTo).toHaveBeenCalledWith(resultPage('fail'))
})

test('a refused payment shows why and stays on the page; one without WeChat leads to binding it', async () => {
  phone.replies['money.prepay_v5'] = { code: 0, msg: '交易密码错误' }
  await pay()
  expect(feedback.toast?.title).toBe('交易密码错误')
  expect(bind).not.toHaveBeenCalled()
  // This exact message is what `settle` compares before it calls `bind`. The code is still 0, so
  // no outcome follows the binding.
  phone.replies['money.prepay_v5'] = { code: 0, msg: '请先进行微信授权' }
  await pay()
  expect(bind).toHaveBeenCalledOnce()
  expect(redirectTo).not.toHaveBeenCalled()
})

test('each kind of order is paid at its own key and ends on its own result page', async () => {
  const payment = new ShopOrderPayment('wallet', order, '246810', 'VT', 1, 'cart', 'VT', 'VQC')
  await payment.ended
  // The trading password goes into the request and stays nowhere.
  expect(JSON.stringify(payment)).not.toContain('246810')
  expect(phone.sent('shops.prepay_v4')[0]!.fields).toEqual({
    order_sn: 'S7',
    payment: 'wallet',
    paypass: '246810',
    money_payment: 'VT',
    is_vip: 1,
    source: 'cart',
    pay_coin: 'VT',
    score_pay_coin: 'VQC',
  })
  expect(redirectTo).toHaveBeenLastCalledWith({
    path: '/pages/order/payment/result_new',
    query: { payState: 'success', orderId: 'S7', type: 'wallet', source: 'cart' },
  })
  // The balance types have no say here: alipay_2 goes to the provider, and its success becomes
  // "paying", where the wallet above ended in "success".
  await new TakeawayPayment('alipay_2', order, '', 'alipay_2', false, undefined, 'VT').ended
  expect(payWithProvider).toHaveBeenLastCalledWith('alipay', '{"prepayid":"P1"}')
  expect(redirectTo).toHaveBeenLastCalledWith({
    path: '/pages/order/payment/result_one',
    query: { payState: 'paying', orderId: '7', type: 'alipay_2', source: '' },
  })
  // The order is empty, so its number comes from the seventh argument. An assistant's payment goes
  // back a page instead of opening a result page.
  await new OrderPayment('wallet', {}, '246810', '', 0, 'AI', 'A9', '', '').ended
  expect(phone.sent('user.chat_prepay')[0]!.fields).toMatchObject({ order_sn: 'A9', paypass: '246810' })
  expect(navigateBack).toHaveBeenCalledOnce()
})

test.each([
  ['by balance is told, and', byBalance, '支付成功'],
  ['without an answer is told, and', undefined, '支付结果尚未确认，请先查看订单'],
  ['at a provider isn’t begun, and', forProvider, undefined],
] as const)('a payment %s closes and covers no other page once its own was left', async (_name, answer, told) => {
  const late = lateReply()
  // Holds the answer back, so that the page can be left between the request and its reply.
  phone.replies['money.prepay_v5'] = late.reply
  // The provider's reply suits wechat only; a balance reply needs the wallet, or it would read as
  // "paying" rather than "success".
  const payment = new OrderPayment(answer === byBalance ? 'wallet' : 'wechat', order).ended
  const cashier = openPages.pop()!
  late.give(answer!)
  await payment
  // Put back before the checks, so that a failing one doesn't leave the shared stack short for
  // later tests.
  openPages.push(cashier)
  // A prepared provider payment is silent: tellLeaver finds a payload instead of a state, and the
  // reply isn't lost.
  expect(feedback.toast?.title).toBe(told)
  expect(payWithProvider).not.toHaveBeenCalled()
  expect(redirectTo).not.toHaveBeenCalled()
  expect(navigateTo).not.toHaveBeenCalled()
})

const payload = { pay_info: '{"prepayid":"P1"}' }

/** What the same reply leads to when it is paid from the wallet, and by a provider. */
test.each<[string, unknown, wallet: string, provider: string]>([
  ['no data', null, 'success', 'paying'],
  ['no pay_info', {}, 'success', 'paying'],
  ...[null, {}, [], ''].flatMap<[string, unknown, string, string]>(nothing => [
    [`pay_info ${JSON.stringify(nothing)}`, { pay_info: nothing }, 'success', 'paying'],
    [`a payload of ${JSON.stringify(nothing)}`, { pay_info: { pay_info: nothing } }, 'success', 'paying'],
  ]),
  ['a payload', { pay_info: payload }, 'paying', 'provider'],
])('the way of paying decides what a reply with %s means', async (_what, data, wallet, provider) => {
  const kinds = {
    'money.prepay_v5': (type: string) => new OrderPayment(type, order),
    'shops.prepay_v4': (type: string) => new ShopOrderPayment(type, order),
    'take.prepay_v2': (type: string) => new TakeawayPayment(type, order, '', type),
  }
  for (const [key, start] of Object.entries(kinds)) {
    phone.replies[key as keyof typeof kinds] = { code: 1, data }
    for (const type of ['wallet', 'wechat', 'alipay_2']) {
      // Counts have to start at zero for each payment. Clearing drops the recorded calls but keeps
      // the provider's resolved value.
      vi.clearAllMocks()
      await start(type).ended
      // In the last row the wallet gives "paying": a filled payload beside a balance leaves doubt,
      // and the result page can clear it up.
      const state = type === 'wallet' ? wallet : provider
      expect(payWithProvider, `${key} ${type}`).toHaveBeenCalledTimes(state === 'provider' ? 1 : 0)
      // 'provider' stands for a payment that reached the provider, whose success is passed on as
      // "paying".
      expect(redirectTo).toHaveBeenCalledWith(expect.objectContaining({ query: expect.objectContaining({ payState: state === 'provider' ? 'paying' : state }) }))
    }
  }
  // No result page follows these: what isn't paid for certain stays where it is.
  phone.replies['user.chat_prepay'] = phone.replies['wallet.recharge_pay_v2'] = { code: 1, data }
  for (const type of ['wallet', 'wechat', 'alipay']) {
    vi.clearAllMocks()
    await new OrderPayment(type, {}, '', '', 0, 'AI', 'A9').ended
    // Without a later check, the wallet counts as paid in every row, even with a payload. A
    // provider's type without a payload ends in a toast, and the page stays.
    expect(navigateBack, `AI ${type}`).toHaveBeenCalledTimes(type === 'wallet' || provider === 'provider' ? 1 : 0)
    if (type === 'wallet') continue
    await new Recharge(type, 4).ended
    expect(redirectTo, `recharge ${type}`).toHaveBeenCalledTimes(provider === 'provider' ? 1 : 0)
  }
})

test('recharges end on the wallet page, unless the page that started them takes the outcome', async () => {
  await new ActivityRecharge('alipay', 3).ended
  expect(phone.sent('wallet.recharge_pay_v2_act')[0]!.fields).toEqual({ id: 3, type: 'alipay' })
  vi.mocked(payWithProvider).mockResolvedValue('fail')
  await new Recharge('wechat', 4).ended
  const wallet = { path: '/pages/user/wallet/index', query: {} }
  expect(vi.mocked(redirectTo).mock.calls).toEqual([[wallet], [wallet]])

  const payResult = vi.fn()
  // Takes the place of the usual id and type, so the id 0 passed below never reaches the server.
  const prepayParams = (_id: unknown, type: string) => ({ pool_id: 2, type })
  await new Recharge('wechat', 0, { prepayUrl: 'v2.quota.quota_pay', prepayParams, payResult }).ended
  expect(phone.sent('v2.quota.quota_pay')[0]!.fields).toEqual({ pool_id: 2, type: 'wechat' })
  // The provider still fails, as set above, and that state goes to the caller's own payResult.
  expect(payResult).toHaveBeenCalledExactlyOnceWith('fail')
  // Still the two redirects from before: the third recharge added none.
  expect(redirectTo).toHaveBeenCalledTimes(2)
})

test('a recharge whose answer is lost doesn’t count as paid', async () => {
  // An undefined reply stands for a lost answer. Nothing checks a recharge afterwards, so `settle`
  // gives no state, not even "paying".
  phone.replies['wallet.recharge_pay_v2'] = undefined
  const payResult = vi.fn()
  await new Recharge('wechat', 4, { payResult }).ended
  expect(payResult).not.toHaveBeenCalled()
})

test('every platform pays with the routine that works there', () => {
  // Compares routines by function name, so renaming one breaks this test. Where no routine fits,
  // the name is undefined.
  const routine = (platform: Parameters<typeof getPayMethod>[0], ...types: string[]) => getPayMethod(platform, types)?.name
  expect([routine('App', 'wechat'), routine('App', 'alipay_2')]).toEqual(['wechatPay', 'aliPay'])
  expect([routine('H5', 'wechat'), routine('H5', 'alipay')]).toEqual(['wechatWapPay', 'goToPayLink'])
  expect([routine('wxMiniProgram', 'wechat'), routine('wxMiniProgram', 'alipay')]).toEqual(['wxMiniProgramPay', 'copyPayLink'])
  expect([routine('wxOfficialAccount', 'wechat'), routine('wxOfficialAccount', 'alipay')]).toEqual(['wxOfficialAccountPay', 'copyPayLink'])
  // The second type counts when the first is a balance: wallet with wechat needs the provider for
  // the rest, wallet with VT needs none.
  expect([routine('App', 'wallet', 'wechat'), routine('App', 'wallet', 'VT')]).toEqual(['wechatPay', undefined])
})
