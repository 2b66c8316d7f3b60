/*
 * Scans texts against one server address and compares the page and the query that come out. What
 * names no page to open has to end at the payment page with its full text.
 */
import { expect, test } from 'vitest'
import { appLink, scanTarget } from './app-link'

/**
 * Has no "/" at its end, because `appLink` puts '/h5/' right behind it.
 */
const server = 'https://shop.test'
const webView = `${server}/h5/#/pages/public/webview?webviewPath=https://evil.test`
/**
 * Goes out through `appLink` and back through `scanTarget`, so writing and reading an address have
 * to agree on both query values.
 */
const card = { path: '/pages/user/group_chat/add/add_detail', query: { back: 'index', user_id: '7' } }
const payment = (text: string) => ({ path: '/pages/user/citys/payment', query: { shop_hash: text } })

test.for([
  ['a page of the app', `${server}/h5/#/pages/goods/detail?id=25`, { path: '/pages/goods/detail', query: { id: '25' } }],
  ['the same in the address of this app', `${server}/#/pages/goods/detail?id=25`, { path: '/pages/goods/detail', query: { id: '25' } }],
  ['a card of our own making', appLink(card, server), card],
  ['the web view', webView, payment(webView)],
  ['a shared link', `${server}/?spm=8.2.25.4`, { path: '/pages/index/index', query: { spm: '8.2.25.4' } }],
  ['a shared link to the folder', `${server}/h5/?spm=8.2.25.4`, { path: '/pages/index/index', query: { spm: '8.2.25.4' } }],
  ['a shared link to a domain without its "/"', `${server}?spm=8.2.25.4`, { path: '/pages/index/index', query: { spm: '8.2.25.4' } }],
  ['the same to the folder', `${server}/h5?spm=8.2.25.4`, { path: '/pages/index/index', query: { spm: '8.2.25.4' } }],
  ['a page that does not exist', `${server}/h5/#/pages/no/such`, payment(`${server}/h5/#/pages/no/such`)],
  ['a server that only begins like ours', `${server}.evil/pages/goods/detail`, payment(`${server}.evil/pages/goods/detail`)],
  ['our address inside another one', `https://evil.test/?${server}/pages/user/set`, payment(`https://evil.test/?${server}/pages/user/set`)],
  ["a shop's payment code", 'a&b=1?#%', payment('a&b=1?#%')],
] as const)('%s is scanned', ([, text, target]) => {
  expect(scanTarget(text, server)).toEqual(target)
})
