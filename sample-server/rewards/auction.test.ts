/*
 * Follows one lot through locking, purchase, waiting and resale between two users. The clock is
 * moved between the steps, since the opening of the sale, the lock and the holding time all depend
 * on it.
 */
import { expect, test } from 'vitest'
import { testWorld } from '../testing.ts'
import { balanceOf } from '../wallet/ledger.ts'

test('a lock keeps others out for a minute, may be renewed, and a resale pays the former owner', async () => {
  const { world, as, control } = testWorld()
  const [zhang, lisi] = [as(), as('lisi2024')]
  const purchase = { id: 5, paypass: '246810' }
  await control('balances', { username: 'lisi2024', GOLD: '25' })
  expect(await zhang.ask('user.reward_lock', { id: 5 })).toMatchObject({ msg: '抢拍时间还未开始!' })
  // The sale opens within this minute; before it the lock was refused.
  world.advance(60)
  await zhang.call('user.reward_lock', { id: 5 })
  // The holder may lock again, which must not count as being locked out.
  await zhang.call('user.reward_lock', { id: 5 })
  expect(await lisi.ask('user.purchase_lot_reward', purchase)).toMatchObject({ code: 0 })
  // One second more than the lock lasts.
  world.advance(61)
  await lisi.call('user.reward_lock', { id: 5 })
  await lisi.call('user.purchase_lot_reward', purchase)
  // Too early: the holding time has only begun.
  expect(await lisi.ask('user.purchase_lot_on', { id: 5 })).toMatchObject({ code: 0 })

  world.advance(24 * 3600)
  await lisi.call('user.purchase_lot_on', { id: 5 })
  // The resale is a new lot with an id of its own.
  const [resale] = (await zhang.call('user.sale_list')).list.data
  await zhang.call('user.purchase_lot_reward', { ...purchase, id: resale!.id })
  // User 8 has both paid for the lot and been paid for its resale, while user 7 bought it in the
  // end.
  expect([balanceOf(world, 7, 'GOLD'), balanceOf(world, 8, 'GOLD')]).toEqual(['53.7500', '26.2500'])
})
