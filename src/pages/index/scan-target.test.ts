/*
 * Checks where `scanTarget` sends a scanned text, one table row per case. Addresses under the
 * server's own prefix open the page they name, and whatever fails that ends on the payment page
 * with its whole text as `shop_hash`.
 */
import { expect, test } from 'vitest'
import { scanTarget } from './scan-target'

const server = 'https://shop.test'
const payment = (text: string) => ({ path: '/pages/user/citys/payment', query: { shop_hash: text } })

test.for([
  ['a page of the app', `${server}/h5/#/pages/goods/detail?id=25`, { path: '/pages/goods/detail', query: { id: '25' } }],
  ['the same in the address of this app', `${server}/#/pages/goods/detail?id=25`, { path: '/pages/goods/detail', query: { id: '25' } }],
  ['a shared link', `${server}/?spm=8.2.25.4`, { path: '/pages/index/index', query: { spm: '8.2.25.4' } }],
  ['a page that does not exist', `${server}/h5/#/pages/no/such`, payment(`${server}/h5/#/pages/no/such`)],
  ['a server that only begins like ours', `${server}.evil/pages/goods/detail`, payment(`${server}.evil/pages/goods/detail`)],
  ['our address inside another one', `https://evil.test/?${server}/pages/user/set`, payment(`https://evil.test/?${server}/pages/user/set`)],
  ["a shop's payment code", 'a&b=1?#%', payment('a&b=1?#%')],
] as const)('%s is scanned', ([, text, target]) => {
  expect(scanTarget(text, server)).toEqual(target)
})
