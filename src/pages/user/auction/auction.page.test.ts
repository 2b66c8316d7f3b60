/*
 * Plays the auction with two people in one shared world, then resells an item that has been held.
 * The first test goes from the closed sale through the race to the payment, and compares both
 * balances at the end.
 */
import { expect, test } from 'vitest'
import { openApp } from '../../../../tests/app'
import { balancesOf, enterPassword } from '../../../../tests/scenes/wallet'

const zone = '/pages/user/auction/index'
const grab = (name: string): string => `.lot-card:has-text("${name}") button`

test('two people grab one item at the same moment: one gets it, the other is told so and pays nothing', async () => {
  const zhang = await openApp(zone, { signedIn: true, now: new Date() })
  await zhang.control('balances', { username: 'lisi2024', GOLD: '80' })
  await zhang.tap(grab('复古黄铜台灯'))
  await zhang.sees('抢拍时间还未开始!')
  await zhang.skip(62)
  await zhang.sees('剩余抢拍时间：')
  await zhang.tap(grab('限量机械腕表'))
  await zhang.sees('您的拍卖积分不足')
  await zhang.tap('暂时忽略')

  // Sharing the world puts both on the same server state; otherwise each would get a lamp of their
  // own.
  const lisi = await openApp(zone, { signedIn: 'lisi2024', world: zhang.world })
  const both = [zhang, lisi]
  for (const app of both) await app.tap(grab('复古黄铜台灯'))
  // The waits are set up before the taps, so neither response can slip by.
  const outcomes = both.map(app => app.page.waitForResponse(/reward_lock/).then(response => response.json() as Promise<{ code: number }>))
  await Promise.all(both.map(app => app.tap('马上抢拍')))
  const [winner, loser] = (await outcomes[0])!.code === 1 ? [zhang, lisi] : [lisi, zhang]
  await loser.sees('该拍品已被他人抢先锁定')
  expect((await Promise.all(outcomes)).map(({ code }) => code).sort()).toEqual([0, 1])
  await enterPassword(winner)
  await winner.arrives('/pages/user/auction/my_order?id=1')
  await winner.sees('后可出售')
  const left = await Promise.all(['zhangsan1', 'lisi2024'].map(name => balancesOf(zhang, name)))
  // Either may win, so the balances are turned to put the winner first: 14 are left of 80 after
  // paying 66, while the loser keeps all 80.
  expect(winner === zhang ? left : left.reverse()).toMatchObject([{ GOLD: '14.0000' }, { GOLD: '80.0000' }])
})

test('an item that has been held long enough goes back on sale', async () => {
  const app = await openApp('/pages/user/auction/my_order', { signedIn: true, livedIn: true })
  await app.sees('分享购买两单等价值商品可生成拍品')
  await app.tap('持有拍品')
  await app.tap('出售')
  await app.tap('立即出售')
  await expect.poll(() => app.page.getByText('出售中').count()).toBe(2)
  await app.tap('已完成')
  await app.sees('价格：60.00 收益：3.00')
})
