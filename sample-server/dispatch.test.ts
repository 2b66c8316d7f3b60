/*
 * Drives the sample server through dispatch, by method, path and fields, and checks sessions,
 * cart, search, paging and shared paths. The helpers share `world` and `token`: beforeEach sets a
 * new world and an empty token, and signIn stores the token that later requests send. A test that
 * needs a user therefore signs in first, and does so again after changing the world.
 */
import { randomUUID } from 'node:crypto'
import { beforeEach, expect, test } from 'vitest'
import type { CartGroup } from '../src/records/cart.ts'
import type { GoodsInfo } from '../src/records/goods.ts'
import type { PagedList } from '../src/records/reply.ts'
import { samplePassword } from './people/data/users.ts'
import { dispatch } from './dispatch.ts'

let world: string
let token: string

/**
 * `token` and `world` are read at the time of the call, so a new value applies from the next
 * request on.
 */
const get = (path: string, fields = {}) => dispatch({ method: 'GET', path, fields, token, world })
const post = (path: string, fields = {}) => dispatch({ method: 'POST', path, fields, token, world })

async function signIn(): Promise<void> {
  const reply = await post('user/accountLogin', { account: 'zhangsan1', password: samplePassword, login_type: 'username' })
  token = (reply.data as { token: string }).token
}

async function cart(): Promise<Record<number, unknown>> {
  const { list } = (await post('cart/index_v2')).data as { list: CartGroup[] }
  // Goods id to quantity. Two lines for the same goods would fall together here, and the later one
  // would win.
  return Object.fromEntries(list.flatMap(group => group.cart.map(line => [line.goods_id, line.goods_num])))
}

/**
 * 100 is more than the 60 goods there are, so everything found fits on one page.
 */
const idsOf = async (fields: object) =>
  ((await get('goods/lists', { per_page: 100, ...fields })).data as PagedList<GoodsInfo>).data.map(({ id }) => id)

beforeEach(() => {
  world = randomUUID()
  token = ''
})

test('a session opens with the right password only, and ends with the sign-out', async () => {
  expect(await get('user')).toMatchObject({ code: 401 })
  expect(await post('user/accountLogin', { account: 'zhangsan1', password: 'wrong' })).toMatchObject({ code: 0 })
  expect(await post('user/accountLogin', { account: '', password: '', login_type: 'mobile' })).toMatchObject({ code: 0 })
  await signIn()
  const { code, data } = await get('user')
  expect({ code, data }).toMatchObject({ code: 1, data: { username: 'zhangsan1', token } })
  // Searches the whole reply as text, so the password would be noticed at any depth.
  expect(JSON.stringify(data)).not.toContain(samplePassword)
  await post('user/logout')
  // The old token is still sent here; the 401 shows that the server itself has ended the session.
  expect(await get('user')).toMatchObject({ code: 401 })
})

test('what is put into the cart stays there, up to the stock, and only in its own world', async () => {
  await signIn()
  expect(await cart()).toEqual({ 25: 1 })
  const apples = { goods_id: 1, sku_price_id: 100, goods_num: 2 }
  await post('cart/add', { goods_list: [apples] })
  await post('cart/add', { goods_list: [apples] })
  // Adding the same goods again raises its quantity: 2 + 2 = 4.
  expect(await cart()).toEqual({ 25: 1, 1: 4 })

  // Every attempt must be refused and leave the cart as it was. In 'one line of two' the first
  // line is valid by itself, so adding it before checking the second would show as 6 instead of 4.
  const attempts = [
    ['more than the stock', 'cart/add', { goods_list: [{ ...apples, goods_num: 5000 }] }],
    ['a negative number', 'cart/add', { goods_list: [{ ...apples, goods_num: -9 }] }],
    ['goods on offer', 'cart/add', { goods_list: [{ goods_id: 3, sku_price_id: 300, goods_num: 1 }] }],
    ['one line of two', 'cart/add', { goods_list: [apples, { ...apples, sku_price_id: 9 }] }],
    ['a quantity above the stock', 'cart/edit', { cart_list: [51], value: 10, act: 'change' }],
    ["somebody else's line", 'cart/edit', { cart_list: [52], act: 'delete' }],
  ] as const
  const accepted: string[] = []
  for (const [name, path, fields] of attempts) if ((await post(path, fields)).code !== 0) accepted.push(name)
  // Names are collected rather than checked one at a time, so a failure lists all the attempts
  // that got through.
  expect(accepted).toEqual([])
  expect(await cart()).toEqual({ 25: 1, 1: 4 })

  // 'change' sets the quantity and doesn't add to it: 1 becomes 3, not 4.
  await post('cart/edit', { cart_list: [51], value: 3, act: 'change' })
  expect(await cart()).toEqual({ 25: 3, 1: 4 })
  await post('cart/edit', { cart_list: [51], value: null, act: 'delete' })
  expect(await cart()).toEqual({ 1: 4 })

  // The same user in another world finds the cart from the start, without the changes made above.
  world = randomUUID()
  await signIn()
  expect(await cart()).toEqual({ 25: 1 })
})

test('goods are found by words, category and ids, and sorted as asked', async () => {
  expect((await idsOf({ keywords: '耳机' })).toSorted()).toEqual([36, 40])
  // Words parted by a space must all fit: the first alone finds 36 and 40, both together just 36.
  expect(await idsOf({ keywords: '耳机 降噪' })).toEqual([36])
  expect(await idsOf({ keywords: '没有这种东西' })).toEqual([])
  expect(await idsOf({ goods_ids: '12,30' })).toEqual([12, 30])
  expect(await idsOf({ category_id: 1 })).toHaveLength(8)
  expect(await idsOf({ category_id: 412, order: 'price_desc' })).toEqual([26])
  // 50 costs more than 25, but is on sale today.
  expect((await idsOf({ order: 'price_asc' })).slice(0, 2)).toEqual([50, 25])
  expect((await idsOf({ order: 'sales' }))[0]).toBe(30)
})

test('the pages of a list hold every goods once', async () => {
  const seen = new Set<unknown>()
  for (let page = 1; page <= 6; page++) {
    // Sent as text, as a query string would carry it; the request after the loop sends a number.
    const list = (await get('goods/lists', { page: String(page) })).data as PagedList<GoodsInfo>
    expect(list).toMatchObject({ current_page: page, last_page: 6 })
    for (const { id } of list.data) seen.add(id)
  }
  // 60 different ids over the six pages mean that none was lost between two pages.
  expect(seen.size).toBe(60)
  // A page past the end is an empty list, not an error.
  expect((await get('goods/lists', { page: 7 })).data).toMatchObject({ data: [] })
})

test('a path that several keys share is open when one of them is', async () => {
  // The company back office asks for the same list, signed in.
  expect(await get('goods/lists')).toMatchObject({ code: 1 })
  expect(await get('/goods/lists')).toMatchObject({ code: 1 })
  // The method is part of the address: the same path by POST is refused with 0, though nobody is
  // signed in, and not with 401.
  expect(await post('goods/lists')).toMatchObject({ code: 0 })
})
