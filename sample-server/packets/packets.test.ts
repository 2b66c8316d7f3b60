/*
 * Plays red packets and transfers through the server's calls and checks the balances afterwards.
 * Each test has a world of its own, in which user 7 is the default caller, and moves its clock a
 * day ahead where expiry matters. The cases cover many claims at once, the return of what is left,
 * and refusals for the wrong person or a wrong payment.
 */
import { expect, test } from 'vitest'
import { findUser } from '../people/users.ts'
import { testWorld } from '../testing.ts'
import { day } from '../time.ts'
import { balanceOf, sumOf } from '../wallet/ledger.ts'

const paypass = '246810'
const lucky = { coin_id: 3, type: 1, total_money: '10', count: 8, list_id: 41, paypass }
const toLisi = { coin_id: 1, total_money: '5.00', list_id: 31, to_user_id: 8, paypass }

test('ten members open a lucky packet for eight at once: eight get a share, and the shares are the whole', async () => {
  const { world, as } = testWorld()
  const { packet_id } = await as().call('imchat.red_packet_send', lucky)
  const members = [8, 9, 101, 102, 104, 106, 110, 112, 114, 117]
  // The sum over all ten members, so the difference from before is what the packet paid out,
  // whoever got which share.
  const held = () => sumOf(members.map(id => ({ amount: balanceOf(world, id, 'VQC') })))
  const before = held()
  const claims = members.map(id => as(findUser(world, id)!.username).ask('imchat.red_packet_receive', { packet_id }))
  // Ten claims on eight shares must leave exactly two refusals.
  const refusals = (await Promise.all(claims)).filter(({ code }) => code !== 1)
  expect(refusals.map(({ msg }) => msg)).toEqual(['手慢了，红包派完了', '手慢了，红包派完了'])

  const { list } = await as().call('imchat.receive_detail', { packet_id })
  expect(list.data.filter(({ money }) => Number(money) > 0)).toHaveLength(8)
  expect(list.data.filter(({ is_max }) => is_max)).toHaveLength(1)
  // The expiry timer runs now and must refund nothing, as the packet is empty: the sender stays at
  // 96.6667.
  world.advance(day)
  expect([held().minus(before).toFixed(), balanceOf(world, 7, 'VQC')]).toEqual(['3.3333', '96.6667'])
})

test('what nobody has taken comes back after a day, and can be taken no more', async () => {
  const { world, as } = testWorld()
  const lisi = as('lisi2024')
  // Three shares of 2 cost 6 and the transfer below 5, which takes the sender from 100 to 89.
  const { packet_id } = await as().call('imchat.red_packet_send', { ...lucky, coin_id: 1, type: 2, one_money: '2', count: 3 })
  const { log_id } = await as().call('imchat.chat_transfer', toLisi)
  await lisi.call('imchat.red_packet_receive', { packet_id })
  expect(await lisi.ask('imchat.red_packet_receive', { packet_id })).toMatchObject({ code: 0 })
  expect(balanceOf(world, 7, 'VT')).toBe('89.00')

  // Two unopened shares and the transfer go back: 89 + 4 + 5 = 98. Lisi keeps the one share of 2.
  world.advance(day)
  expect(await as('wangwu3').ask('imchat.red_packet_status', { packet_id })).toMatchObject({ code: -1 })
  expect(await lisi.ask('imchat.transfer_receive', { log_id })).toMatchObject({ code: 0 })
  expect([7, 8].map(id => balanceOf(world, id, 'VT'))).toEqual(['98.00', '502.00'])
})

test("nobody takes another's money, or shows money that wasn't paid", async () => {
  const { as } = testWorld()
  // An exclusive packet for user 8, so wangwu3's claim below must fail.
  const packet = await as().call('imchat.red_packet_send', { ...lucky, type: 3, to_user_id: 8 })
  const { log_id } = await as().call('imchat.chat_transfer', toLisi)
  const announce = (uuid: string) => ({ list_id: 41, content_type: 'envelope', content: packet, uuid })
  // The first announcement succeeds, which is why the one with the uuid 'second' must be refused.
  await as().call('imchat.textMsgV2', announce('first'))
  // The last order splits 0.07 into eight shares. At two decimals that is 7 units, fewer than the
  // one unit each that deal asks for.
  const refused = await Promise.all([
    as('wangwu3').ask('imchat.red_packet_receive', packet),
    as('wangwu3').ask('imchat.transfer_detail', { log_id }),
    as().ask('imchat.transfer_receive', { log_id }),
    as('lisi2024').ask('imchat.textMsgV2', announce('stolen')),
    as().ask('imchat.textMsgV2', announce('second')),
    as().ask('imchat.red_packet_send', { ...lucky, paypass: '000000' }),
    as().ask('imchat.red_packet_send', { ...lucky, coin_id: 1, total_money: '0.07' }),
  ])
  expect(refused.map(({ code }) => code)).toEqual([0, 0, 0, 0, 0, 0, 0])
})
