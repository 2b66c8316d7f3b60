/*
 * Pins what `lookUp` gives for keys whose address can't be read off their spelling. A version in a
 * key proves nothing: `money.prepay_v5` goes to `prepay_v4`, while `newadd.prepay_v5` does go to
 * `prepay_v5`.
 */
import { expect, it } from 'vitest'
import { lookUp, type ApiKey } from './catalogue'

it.each<[ApiKey, string, 'GET' | 'POST', boolean]>([
  ['user.info', 'user', 'GET', true],
  ['goods.self_fetch_list', '/order/self_fetch_list', 'GET', true],
  ['money.prepay_v5', 'v2.pay/prepay_v4', 'POST', true],
  ['newadd.prepay_v5', 'v2.pay/prepay_v5', 'POST', false],
  ['wallet.scan_pay_notify2', 'store.shop_out_manage/scan_pay_notify', 'POST', true],
  ['user.draw_log', 'Chat/chat_draw_log', 'POST', false],
  ['v2.quota.quota_pay', 'v2.quota/quota_pay', 'POST', true],
])('%s reaches the server where the key alone would mislead', (key, url, method, auth) => {
  expect(lookUp(key)).toEqual({ url, method, auth })
})
