/*
 * Plays red packets through the running app, from the form and the password to the bubble, the
 * claim and the wallet. A test opens one or two phones on one world, drives them by the texts on
 * screen, then compares what was sent, what the server holds and what the balances say. Replies
 * set for single calls break the path at a chosen point: "offline" fails the call, while after
 * "lost" the server has acted but its answer never arrives. Many tests turn on that difference,
 * since a payment that got through must not be made twice.
 */
import { expect, test } from 'vitest'
import { users } from '../../../../../sample-server/people/data/users'
import { heldReply, lateReply, openApp, pagedReply, type App } from '../../../../../tests/app'
import { bubbles, eventually, groupPage, openChat, withLisi, withZhangsan } from '../../../../../tests/scenes/chat'
import { givePacket, openTile } from '../../../../../tests/scenes/packets'
import { balancesOf, enterPassword } from '../../../../../tests/scenes/wallet'

const pages = '/pages/user/group_chat/red_bag'
/**
 * Hands back a waiting expectation, not a number, so the caller has to end it with a matcher such
 * as toBe(1).
 */
const paleBubbles = (app: App) => eventually(() => app.find('.money-bubble.pale').count())

/**
 * Needs an open form with its kind and receiver already chosen. It waits for the balance before
 * typing, because the checks need the coin's price and balance.
 */
async function payPacket(app: App, amount: string): Promise<void> {
  await app.sees('余额 ')
  await app.type('0.00', amount)
  await app.tap('塞钱进红包')
  await enterPassword(app)
}

/**
 * Asks the server as the other person, so a bubble that exists only on the sender's phone doesn't
 * count.
 */
async function postedIn(app: App, list_id: number): Promise<string[]> {
  const { list } = await (await app.person('lisi2024')).call('imchat.messageListChat_V2', { list_id })
  return list.map(({ type }) => type)
}

test('a red packet goes from phone to phone, and both balances are right to the last decimal', async () => {
  const app = await openChat(withLisi)
  // Both phones share one world; without that the second would never see the packet.
  const lisi = await openChat(withZhangsan, { signedIn: 'lisi2024', world: app.world })
  await openTile(app, '红包')
  await payPacket(app, '2')
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ coin_id: 3, is_group: 0, type: 0, total_money: '2', count: '' })

  await lisi.tap('恭喜发财，大吉大利')
  await lisi.tap('開')
  await lisi.sees('0.6666 已存入钱包余额')
  await app.sees('李四领取了你的红包')
  // 2 at a price of 3 is cut to 0.6666. The sender goes from 100 to 99.3334 and the receiver from
  // 200 to 200.6666, so no digit is lost between them.
  expect([(await balancesOf(app)).VQC, (await balancesOf(app, 'lisi2024')).VQC]).toEqual(['99.3334', '200.6666'])
  expect(await app.page.evaluate(() => JSON.stringify([localStorage, sessionStorage]))).not.toContain('246810')
  await lisi.tap('已存入钱包余额')
  await lisi.arrives('/pages/wallet/jifen/ecology?from=chat&id=803')
})

test('when the line drops between payment and message, the friend gets exactly one packet', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.textMsgV2': 'offline' } })
  await openTile(app, '红包')
  await payPacket(app, '5')
  await app.page.getByLabel('未发送，点击重发').waitFor()
  await app.seesNot('塞钱进红包')
  // From here on the server stores the message but the phone doesn't learn of it. After the reload
  // the phone has to send again, and the server must still hold one envelope.
  await app.reply('imchat.textMsgV2', 'lost')
  await app.reload()
  await eventually(() => postedIn(app, 31)).toEqual(['envelope'])
  await eventually(() => app.find('.sending, .failed').count()).toBe(0)
  // Asked once more when no bubble is pending, as a repeated sending could have added a second
  // envelope after the first look.
  expect(await postedIn(app, 31)).toEqual(['envelope'])
  // One payment of 5 at a price of 3: 100 less 1.6666.
  expect((await balancesOf(app)).VQC).toBe('98.3334')
})

test('a packet that is paid after its composer was closed is still sent', async () => {
  const payment = heldReply()
  const app = await openChat(withLisi, { replies: { 'imchat.red_packet_send': payment } })
  await openTile(app, '红包')
  await payPacket(app, '5')
  // The payment is still unanswered while the composer goes away. Its answer is released only
  // after that, so the message can't depend on the form being there.
  await app.tap('取消')
  await app.back()
  await app.seesNot('塞钱进红包')
  payment.release()
  await eventually(() => postedIn(app, 31)).toEqual(['envelope'])
})

test('a payment without an answer is called unconfirmed, beside the new balance, and is not repeated', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.red_packet_send': 'lost' } })
  await openTile(app, '红包')
  await payPacket(app, '5')
  await app.sees('上一笔支付的结果尚未确认')
  // The money is gone, 100 less 1.6666, though no answer came. The new balance lets the person
  // judge whether the payment went through.
  await app.sees('余额 98.3334')
  // One payment and no message: without the answer there is no packet to put into one.
  expect([app.sent('imchat.red_packet_send').length, app.sent('imchat.textMsgV2').length]).toEqual([1, 0])
})

test('after a reload in the middle of a payment the form warns before anything is paid again', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.red_packet_send': lateReply() } })
  await openTile(app, '红包')
  // The point is typed on purpose: the request must carry "5", not "5.".
  await payPacket(app, '5.')
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ total_money: '5' })
  // The payment has no answer yet at this moment, so the warning after the reload has to come from
  // something kept across it.
  await app.reload()
  await openTile(app, '红包')
  await app.sees('上一笔支付的结果尚未确认')
})

test('another kind clears the form; a normal packet costs its single amount times its count', async () => {
  const app = await openChat(groupPage(41))
  await openTile(app, '红包')
  await app.tap('生态积分')
  await app.tap('消费积分(余额:100.00)')
  // The group has twelve members, so 13 is one too many.
  await app.type('填写个数', '13')
  await app.sees('红包个数不可超过当前群聊人数')
  await app.tap('拼手气红包')
  await app.tap('普通红包')
  await app.type('单个金额', '60')
  await app.sees('将扣除60.00消费积分')
  await app.type('填写个数', '3.7')
  // Three shares of 60 cost 180 against a balance of 100, so the dialog about the balance opens
  // instead of the keyboard.
  await app.tap('塞钱进红包')
  await app.tap('我知道了')
  await payPacket(app, '2')
  // The request carries the single amount in both money fields, and the count as the whole number
  // left of 3.7.
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ is_group: 1, type: 2, total_money: '2', one_money: '2', count: '3' })
  await app.tap('.money-bubble')
  await app.sees('张三发的红包')
  // 2 times 3 at a price of 1 takes 6 from 100.
  expect((await balancesOf(app)).VT).toBe('94.00')
})

test('a member without a picture can be given an exclusive packet', async () => {
  const members = pagedReply([{ user_id: 8, photo: '', nickname: '李四' }])
  const app = await openChat(groupPage(41), { replies: { 'imchat.group_user_v2': members } })
  await openTile(app, '红包')
  // A group's form starts with the lucky kind, and a tap on its name opens the choice of kinds.
  // The receiver can be picked only once the exclusive kind is set.
  for (const target of ['拼手气红包', '专属红包', '发给谁', '李四']) await app.tap(target)
  await payPacket(app, '5')
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ type: 3, to_user_id: 8 })
})

test('an exclusive packet names its receiver to everybody, and another member can neither open it nor look inside', async () => {
  const app = await openChat(groupPage(41))
  const other = await openChat(groupPage(41), { signedIn: 'anran101', world: app.world })
  await openTile(app, '红包')
  await app.tap('拼手气红包')
  await app.tap('专属红包')
  await app.tap('发给谁')
  await app.type('搜索', '李')
  await app.tap('李四')
  await payPacket(app, '5')
  await app.sees('给李四的专属红包')
  await other.tap('给李四的专属红包')
  await other.sees('仅李四可领取')
  await other.seesNot('查看领取详情')
  // Being refused doesn't count as opening, so the bubble keeps its colour.
  await paleBubbles(other).toBe(0)
})

test('a lost status opens nothing and leaves the bubble bright; after a lost claim the server is asked what holds', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.red_packet_status': 'offline', 'imchat.red_packet_receive': 'lost' } })
  await givePacket(app)
  await app.tap('请你喝茶')
  await app.sees('网络不给力')
  await app.seesNot('发的红包')
  await paleBubbles(app).toBe(0)
  // Gives the status call its ordinary answer back; the claim's answer stays lost.
  await app.reply('imchat.red_packet_status', undefined)
  await app.tap('请你喝茶')
  await app.tap('開')
  await app.sees('5.00 已存入钱包余额')
  // The amount on screen can't come from the claim, whose answer was lost. It was learned by
  // asking for the status, without a second claim.
  expect(app.sent('imchat.red_packet_receive')).toHaveLength(1)
})

test('who comes too late in a group is told so, and can ask again', async () => {
  const app = await openChat(groupPage(41))
  const { packet_id } = await givePacket(app, { type: 1, count: 1, list_id: 41 })
  await app.tap('请你喝茶')
  // The open button has to be there before the other member claims. Were the only share gone
  // earlier, the status would say so at once and the late claim would never be tried.
  await app.sees('開')
  await (await app.person('wangwu3')).call('imchat.red_packet_receive', { packet_id })
  await app.tap('開')
  await app.sees('来晚了，红包已被抢完')
  await paleBubbles(app).toBe(1)
  await app.tap('关闭')
  await app.tap('.money-bubble')
  await app.sees('手慢了，红包派完了')
  await app.tap('查看领取详情')
  await app.sees('手气最佳')
  // The details show another member's share, so no line about money received may appear.
  await app.seesNot('已存入钱包余额')
})

test('a long receive list goes on at its end', async () => {
  const app = await openChat(groupPage(41))
  const { packet_id } = await givePacket(app, { type: 1, count: 12, list_id: 41 })
  const { data: members } = await (await app.person('zhangsan1')).call('imchat.group_user', { list_id: 41 })
  for (const { user_id } of members) {
    // The list gives user ids, while signing in as a person takes a username.
    const { username } = users.find(({ id }) => id === user_id)!
    await (await app.person(username)).call('imchat.red_packet_receive', { packet_id })
  }
  await app.tap('请你喝茶')
  await app.tap('開')
  await app.sees('已被领完')
  // Further rows load when the pane reaches its end; the twelve shares aren't all there before.
  await app.find('.scroll-pane').evaluate(pane => pane.scrollTo(0, pane.scrollHeight))
  await eventually(() => app.find('.scroll-pane .media-row').count()).toBe(12)
})

test('an expired packet says so, and shows that nothing was taken', async () => {
  const app = await openChat(withLisi, { now: new Date() })
  await givePacket(app)
  // The bubble must be on screen before the clock moves on a day, so that the packet runs out
  // while the conversation is open.
  await app.sees('请你喝茶')
  await app.skip(24 * 3600)
  await app.tap('请你喝茶')
  await app.tap('查看领取详情')
  await app.sees('该红包已过期，领取0/1个，共0.00/5.00消费积分')
})

test('the page of its own, once paid, only sends its message again, also after a reload', async () => {
  const route = `${pages}/hand_redbag?from=group&list_id=41&member_count=12`
  const app = await openApp(route, { signedIn: true, replies: { 'imchat.textMsgV2': 'offline' } })
  await app.tap('拼手气红包')
  await app.tap('专属红包')
  await app.tap('发给谁')
  await app.tap('李四')
  // The receiver is picked away from the form, and payment may start only when its route is back.
  await app.arrives(route)
  await payPacket(app, '5')
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ type: 3, to_user_id: 8, memo: '恭喜发财,大吉大利' })
  await app.sees('消息还未发出')
  await app.reload()
  await app.tap('重新发送')
  // The message goes through now with no further tap.
  await app.reply('imchat.textMsgV2', undefined)
  await app.arrives(groupPage(41))
  await eventually(() => bubbles(app)).toEqual([expect.stringContaining('给李四的专属红包')])
  // Every attempt carries the same uuid, which lets the server know a repeat from a new message.
  expect(new Set(app.sent('imchat.textMsgV2').map(({ uuid }) => uuid)).size).toBe(1)
  // What was kept for sending again is removed once the message is out; left behind, it would
  // offer a packet already delivered.
  expect(await app.stored('private_redbag')).toBeNull()
})

test('a link to a red packet says who would get it, and offers none where that isn’t the one in the conversation', async () => {
  const app = await openApp(`${pages}/hand_redbag?from=one&list_id=31&user_id=8`, { signedIn: true })
  await app.sees('红包发给 李四')
  await payPacket(app, '5')
  // The ids are strings here because they come straight from the link's query.
  expect(await app.sends('imchat.red_packet_send')).toMatchObject({ is_group: 0, to_user_id: '8', list_id: '31' })
  // User 101 isn't in conversation 31, and the second link names nobody. Each has its own reason,
  // and neither shows a pay button.
  for (const [query, reason] of [['list_id=31&user_id=101', '收款人不在该会话中'], ['list_id=31', '用户不存在']] as const) {
    await app.open(`${pages}/hand_redbag?from=one&${query}`)
    await app.sees(reason)
    await app.seesNot('塞钱进红包')
  }
})
