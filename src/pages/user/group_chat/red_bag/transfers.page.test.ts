/*
 * Plays money transfers in a chat from end to end: composing and paying, accepting or returning,
 * and what the conversation shows afterwards. Where both sides matter, a second phone joins the
 * first one's `world`, so that what one person does can be read from the other's bubbles and
 * balance. Single replies are lost, held back or replaced to see how the pages cope. The last
 * tests open the composer or the detail page by its address instead of going through the
 * conversation.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, person, type App } from '../../../../../tests/app'
import { bubbles, eventually, groupPage, openChat, withLisi, withZhangsan } from '../../../../../tests/scenes/chat'
import { giveTransfer, openTile } from '../../../../../tests/scenes/packets'
import { balancesOf, enterPassword } from '../../../../../tests/scenes/wallet'

const pages = '/pages/user/group_chat/red_bag'
const bothHave = async (app: App) => [(await balancesOf(app)).VT, (await balancesOf(app, 'lisi2024')).VT]

/**
 * Taps `amount` character by character on the page's own keypad, so it may hold only characters
 * that have a key there. The exact match keeps a key from being found by part of another one's
 * text.
 */
async function keyIn(app: App, amount: string): Promise<void> {
  await app.sees('余额 ')
  await app.tap('.amount input')
  for (const key of amount) await app.page.locator('.keypad').getByText(key, { exact: true }).tap()
  await app.tap('.keypad .confirm')
}

test('a transfer is sent, called to mind and accepted, and both phones show it', async () => {
  const app = await openChat(withLisi)
  const lisi = await openChat(withZhangsan, { signedIn: 'lisi2024', world: app.world })
  await openTile(app, '转账')
  await app.tap('生态积分')
  await app.tap('消费积分(余额:100.00)')
  // The third decimal is dropped, not rounded: 12.509 goes out as 12.50, which at the end has
  // taken 100.00 to 87.50 and 500.00 to 512.50.
  await keyIn(app, '12.509')
  await enterPassword(app)
  expect(await app.sends('imchat.textMsgV2')).toMatchObject({ voice_time: 0, type: 0, uuid: expect.stringMatching(/^318\d+\.\d{15}$/) })
  await app.tap('你发起一笔转账')
  await app.tap('提醒对方收款')
  await app.tap('发送提醒')

  await lisi.tap('.entry .transfer:not(.money-bubble)')
  await lisi.tap('收款')
  // The message that tells of the collection leaves `voice_time` out altogether, while the payer's
  // own message above carries it as 0.
  expect(await lisi.sends('imchat.textMsgV2')).not.toHaveProperty('voice_time')
  await lisi.sees('查看钱包资产')
  const shown = ['12.50已被接收Tovami转账—消费积分', '12.50已收款Tovami转账—消费积分']
  for (const phone of [app, lisi]) await eventually(() => bubbles(phone)).toEqual(shown)
  expect(await bothHave(app)).toEqual(['87.50', '512.50'])
})

test('a returned transfer goes back, and the conversation hears of it though the answer was lost', async () => {
  // A lost answer doesn't undo the refusal: the balances at the end are back at 100.00 and 500.00.
  // The page has to find that out and still tell the conversation.
  const app = await openChat(withLisi, { replies: { 'imchat.transfer_refuse': 'lost' } })
  const lisi = await openChat(withZhangsan, { signedIn: 'lisi2024', world: app.world })
  await giveTransfer(app)
  await app.tap('请收款')
  await app.tap('退还')
  await app.tap('确定')
  await app.sees('已退款到钱包。')
  const shown = [expect.stringContaining('已被退还'), expect.stringContaining('5.00已退还')]
  for (const phone of [app, lisi]) {
    await eventually(() => bubbles(phone)).toEqual(shown)
    expect(await phone.find('.transfer .van-icon-revoke').count()).toBe(2)
  }
  expect(await bothHave(app)).toEqual(['100.00', '500.00'])
})

test('a transfer from the history asks to be collected, and one settled while the gateway was away says so', async () => {
  const app = await openChat(withLisi)
  const { log_id, uuid } = await giveTransfer(app)
  await app.reload()
  await app.sees('5.00 请收款')
  await app.control('gateway', { away: true })
  // The refusal is made in zhangsan1's name but not through the page, and while the gateway is
  // away. The open conversation has to catch up once the gateway is back, without a reload.
  await (await app.person('zhangsan1')).call('imchat.transfer_refuse', { log_id, list_id: 31, uuid })
  await app.control('gateway', { away: false })
  await app.sees('5.00 已被退还')
  await app.reload()
  await app.sees('5.00 已被退还')
})

test('in a group the payee is picked first; other members read who paid whom, and no more', async () => {
  const app = await openChat(groupPage(41))
  const other = await openChat(groupPage(41), { signedIn: 'anran101', world: app.world })
  await openTile(app, '转账')
  await app.tap('李四')
  await keyIn(app, '5')
  await enterPassword(app)
  expect(await app.sends('imchat.chat_transfer')).toMatchObject({ is_group: 1, type: 1, to_user_id: 8, total_money: '5.00' })
  await app.sees('向李四转账1.6666')
  await app.seesNot('选择收款人')
  await eventually(() => bubbles(other)).toEqual(['张三向李四转账你无需收款Tovami转账'])
  await other.tap('.money-bubble')
  await other.sees('您无需领取')
})

test('the composer goes only after its message and then the payee’s name, and offers no second payment meanwhile', async () => {
  const [message, name] = [heldReply(), heldReply()]
  const app = await openChat(withLisi, { replies: { 'imchat.textMsgV2': message, 'imchat.get_user_remarks': name } })
  await openTile(app, '转账')
  await keyIn(app, '5')
  await enterPassword(app)
  await app.sends('imchat.textMsgV2')
  await app.seesNot('将扣除')
  // The message's reply is still held at this point. A name requested ahead of it would already
  // stand in this list.
  expect(app.sent('imchat.get_user_remarks')).toEqual([])
  message.release()
  await app.sends('imchat.get_user_remarks')
  await app.sees('转账给 李四')
  name.release()
  await app.seesNot('转账给 李四')
})

test('without any names a transfer in a group still shows, and its collection is told', async () => {
  const app = await openChat(groupPage(41), { replies: { 'imchat.get_user_remarks': 'offline' } })
  const { uuid } = await giveTransfer(app, { list_id: 41 })
  await app.tap('请收款')
  await app.tap('收款')
  expect(await app.sends('imchat.textMsgV2')).toMatchObject({ type: 1, content: { status: 1, uuid } })
  await eventually(() => bubbles(app)).toEqual([expect.stringContaining('已被接收'), expect.stringContaining('来自李四的转账5.00已收款')])
})

test('a transfer that is collected in a muted group does not stay on the screen as a failure', async () => {
  const app = await openChat(groupPage(41))
  await giveTransfer(app, { list_id: 41 })
  await app.control('chat/group', { list_id: 41, settings: { isMuted: true } })
  await app.tap('请收款')
  await app.tap('收款')
  await app.sends('imchat.textMsgV2')
  await eventually(() => app.find('.sending, .failed').count()).toBe(0)
  await app.reload()
  await eventually(() => bubbles(app)).toHaveLength(1)
  // The count is taken after the reload, so it also shows that the collection message isn't sent a
  // second time.
  expect([await app.find('.failed').count(), app.sent('imchat.textMsgV2').length]).toEqual([0, 1])
})

test('an amount that the tap itself corrects is paid only after another tap', async () => {
  // The text `false` in the address doesn't make this a payment between two people: the request is
  // expected with `is_group: 1`, and the page leads back to the group.
  const app = await openApp(`${pages}/transfer?is_group=false&list_id=41&user_id=8`, { signedIn: true })
  await app.sees('余额 ')
  await app.tap('.amount input')
  // The figures fit a price of 3 for the coin: 0.5 / 3 is shown as 0.16. The first tap raises the
  // amount to 1.00, and 1 / 3 is shown as 0.33. Since the cost has just changed, that tap must not
  // lead on to the password.
  await app.page.keyboard.type('0.5')
  await app.sees('将扣除0.16生态积分')
  await app.tap('.van-button--primary')
  await app.sees('将扣除0.33生态积分')
  await app.seesNot('请输入支付密码')
  await app.tap('.van-button--primary')
  await enterPassword(app)
  expect(await app.sends('imchat.chat_transfer')).toMatchObject({ is_group: 1, total_money: '1.00' })
  await app.arrives(groupPage(41))
})

test('whoever sets the trading password first pays in the coin that they have chosen', async () => {
  const app = await openApp(`${pages}/transfer?from=one&list_id=31&user_id=8`, { signedIn: true })
  for (const target of ['生态积分', '消费积分(余额:100.00)', '.amount input']) await app.tap(target)
  await app.page.keyboard.type('5')
  // Going away and coming back must lose neither the amount nor the chosen coin. A purse without
  // its `chosenId` falls back to the first coin of the list, and the request would then name that
  // one.
  await app.open('/pages/user/info')
  await app.back()
  await app.tap('.van-button--primary')
  await enterPassword(app)
  expect(await app.sends('imchat.chat_transfer')).toMatchObject({ coin_id: 1, total_money: '5.00' })
})

test('the detail page accepts once, tells the conversation and leads there, though the answer was lost', async () => {
  const payer = await person('lisi2024')
  const { log_id } = await payer.call('imchat.chat_transfer', { coin_id: 1, total_money: '5', list_id: 31, paypass: '246810' })
  const route = `${pages}/transfer_result?from=one&list_id=31&user_id=8&uuid=u&log_id=${log_id}`
  const app = await openApp(route, { signedIn: true, world: payer.world, replies: { 'imchat.transfer_receive': 'lost' } })
  await app.page.getByRole('button', { name: '收款', exact: true }).dblclick()
  await app.arrives('/pages/user/group_chat/message?list_id=31&user_id=8')
  await app.sees('已收款')
  // One entry, although the button was clicked twice and the answer was lost. The ids are strings
  // because they come from the address, hence `String(log_id)`.
  expect(app.sent('imchat.transfer_receive')).toEqual([{ log_id: String(log_id), list_id: '31', uuid: 'u' }])
})

test('a transfer that still waits tells of no time at which it was received', async () => {
  // `end_time` and `transfer_note` are both 0 here, which means that there is none: neither may
  // appear as a labelled row.
  const data = { status: 0, status_note: '待你收款', amount: '5', send_user_id: 8, transfer_note: 0, create_time: '2026-03-08 09:05', end_time: 0 }
  const app = await openChat(withLisi, { replies: { 'imchat.transfer_detail': { code: 1, data } } })
  await giveTransfer(app)
  await app.tap('请收款')
  await app.sees('转账时间 2026-03-08 09:05')
  await app.seesNot('收款时间')
  await app.seesNot('转账说明')
})
