/*
 * Drives the app through its conversations as a signed-in person and compares three views of the
 * result: the bubbles on the screen, the requests that the sample server received, and what the
 * phone has stored. `say` lets another account write into a list, `app.reply` swaps the answer of
 * one route, and `app.control` steers the server and its gateway. Held and late replies let a test
 * choose the moment at which an answer arrives, so the races are played out in a fixed order.
 * Assertions that something is absent come after a wait for something visible, because a bare
 * `count()` or `sent()` doesn't wait.
 */
import { readFile } from 'node:fs/promises'
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp, person, type App } from '../../../../tests/app'
import { bubbles, eventually, groupPage, onServer, openChat, say, sendPictures, speak, withLisi, write } from '../../../../tests/scenes/chat'

/**
 * The texts come in the order of the page, so a comparison with `toEqual` fixes the order of the
 * entries as well as their choice. It doesn't wait: the menu has to be open already.
 */
const menu = (app: App): Promise<string[]> => app.page.locator('.menu button').allInnerTexts()
/**
 * The base record of a transfer to user 8 that isn't settled yet. Messages spread it and override
 * what differs, so `to_uid` stays 8 unless it is set.
 */
const transfer = { log_id: 1, note: '5.00', memo: '', coin_name: '消费积分', status: 0, user_id: 7, to_uid: 8 }

test('what others write is shown as text, with only its line breaks and known emoji', async () => {
  const app = await openChat(withLisi)
  await say(app, 'lisi2024', 31, ['<img src=x onerror=alert(1)>a<b<br/>[微笑][没有]'])
  // A picture adds nothing to a bubble's text, so the known [微笑] is missing here and is looked for
  // by its `alt` below. The unknown [没有] stays as it was written, and `<br/>` has become the line
  // break.
  await eventually(() => bubbles(app)).toEqual(['<img src=x onerror=alert(1)>a<b\n[没有]'])
  // A single `alt` also proves that the written `<img src=x …>` has not become an element.
  await eventually(() => app.find('.chat-bubble img').evaluateAll(all => all.map(img => img.getAttribute('alt')))).toEqual(['[微笑]'])

  await app.type('输入消息', '两\n行')
  await app.tap('表情')
  await app.tap('[大笑]')
  await app.tap('发送')
  // The id differs from run to run, so a pattern takes its place in a comparison that is otherwise
  // exact.
  const uuid = expect.stringMatching(/^318\d{14,18}$/)
  // The typed line break travels as `<br/>` and the emoji as its name in brackets. `list_id` is a
  // text here; the number 31 would fail `toEqual`.
  const fields = { list_id: '31', content_type: 'text', content: '两<br/>行[大笑]', voice_time: 0, type: 0, uuid }
  expect(await app.sends('imchat.textMsgV2')).toEqual(fields)
})

test('a forwarded text shows the emoji that travel in it as tags, and no other tag', async () => {
  const app = await openChat(withLisi)
  // The list has to be in storage before its first entry can be taken apart.
  await eventually(() => app.stored('chatEmojiList')).not.toBeNull()
  const [{ name, file }] = await app.stored<[{ name: string; file: string }]>('chatEmojiList')
  const tag = (picture: string, more = '') =>
    `<img class="chat-img" style="width:25px;height:25px;margin:0 3px -6px 3px" src="https://shop.example/assets/addons/kavero/img/emoji/${picture}"${more}>`
  // These four differ from the accepted tag in one point apiece: an unlisted file, an extra
  // attribute, another class and another folder. All have to stay visible as plain text.
  const others = [tag('unknown.png'), tag(file, ' onerror="alert(1)"'), tag(file).replace('chat-img', 'other'), tag(file).replace('/emoji/', '/x/')]
  // The first text carries the tag twice, once closed with `>` and once with ` />`, since both
  // spellings count as an emoji.
  await say(app, 'lisi2024', 31, [`好${tag(file)}的${tag(file, ' /')}`, ...others])
  await eventually(() => bubbles(app)).toEqual(['好的', ...others])
  // Two names mean that both spellings became pictures, and that none of the other four did.
  expect(await app.find('.chat-bubble img').evaluateAll(all => all.map(img => img.getAttribute('alt')))).toEqual([name, name])
})

test('a history page that failed is asked for again, and a malformed record does not stop it', async () => {
  const app = await openApp(withLisi, { signedIn: true, replies: { 'imchat.messageListChat_V2': 'offline' } })
  // This content is no valid JSON. It stands before a good record, so a parser that gave up at the
  // first error would lose the second one too.
  await say(app, 'lisi2024', 31, ['{broken'], { kind: 'goods' })
  await say(app, 'lisi2024', 31, [{ id: 1, title: '苹果', price: '1.00', image: '' }], { kind: 'goods' })
  await app.sees('加载失败，点击重试')
  // Takes the 'offline' answer away again, so that the pull below gets the real history.
  await app.reply('imchat.messageListChat_V2', undefined)
  await app.pullDown()
  // One bubble for two records: the broken one is passed over. The price shown isn't the 1.00 that
  // was sent along.
  await eventually(() => bubbles(app)).toEqual(['苹果￥29.90'])
  // The second request still asks for page 1 from `last_id` 0, so the failure hasn't moved the
  // position in the history.
  expect(app.sent('imchat.messageListChat_V2')[1]).toEqual({ page: 1, list_id: '31', last_id: 0 })
})

test('where the shop hands out the history over the gateway, its records show, and only once', async () => {
  const app = await openChat(withLisi)
  await say(app, 'lisi2024', 31, ['已经看到'])
  await app.sees('已经看到')
  // With the request route offline, a record that turns up from here on can't have come from it.
  await app.reply('imchat.messageListChat_V2', 'offline')
  await app.control('chat/history', { list_id: 31, count: 1 })
  // The setting has to be changed before the `init` frame is pushed, as the app answers that frame
  // with its request for the history.
  await app.page.evaluate(() => localStorage.setItem('config', JSON.stringify({ ...JSON.parse(localStorage.config), message_list_type: 0 })))
  await app.control('push', { username: 'zhangsan1', frame: { code: 1, type: 'init', msg_type: 'chat_one', data: { session_id: 's' } } })
  await app.sendsFrame({ identify: 'chat', type: 'message_list' })
  // The message that was on the screen before appears once, not a second time from the history.
  await eventually(() => bubbles(app)).toEqual(['已经看到', expect.stringContaining('第1条')])
})

test('nothing can be written before it is known that the two are friends', async () => {
  const details = heldReply()
  const app = await openChat('/pages/user/group_chat/message?user_id=121&list_id=31', { replies: { 'imchat.userDetails': details } })
  // The answer about the user is still held, so the page in front may not offer a foot at all. The
  // hidden pages of the stack are left out by the selector.
  expect(await app.find('.page:not(.hidden) .page-foot').count()).toBe(0)
  details.release()
  await app.sees('你们还不是好友，无法发消息')
  // Once the answer is there the foot may exist, but without a field to write in.
  expect(await app.find('.page-foot textarea').count()).toBe(0)
})

test.each([
  ['the arrow', (app: App) => app.tap('返回')],
  ['the back button', (app: App) => app.back()],
])('leaving by %s tells the server once that all is read', async (_, leave) => {
  // Starts at the list, so that there is a page to go back to and a row whose badge can be
  // checked.
  const app = await openChat('/pages/index/chat')
  await app.tap('李四')
  await say(app, 'lisi2024', 31, ['在吗'])
  await eventually(() => bubbles(app)).toEqual(['在吗'])
  await leave(app)
  await app.arrives('/pages/index/chat')
  await app.sends('imchat.clear_unread')
  await eventually(() => app.find('.row .van-badge').count()).toBe(0)
  // Compared as a whole list after the badge has gone: a second request for the same visit would
  // make it longer.
  expect(app.sent('imchat.clear_unread')).toEqual([{ list_id: '31' }])
})

// `mark` answers the request that clears the unread count, and `isFirst` lets it arrive before the
// list. In these rows the last badge equals the sum of the others: 1 for 别的 alone, and 2 when 三
// has come as well.
test.each([
  { says: 'after the list', who: '李四', list_id: 31, mark: heldReply(), since: [], unread: ['1', '1'] },
  { says: 'before an older list', who: '幸福里邻居群', list_id: 41, mark: heldReply(), isFirst: true, since: [], unread: ['1', '1'] },
  { says: 'when more has come', who: '李四', list_id: 31, mark: lateReply(), since: ['三'], unread: ['1', '1', '2'] },
])('what was read doesn’t count as unread, also when the server says so $says', async ({ who, list_id, mark, isFirst, since, unread }) => {
  const app = await openChat('/pages/index/chat')
  // This message in another conversation stays unread, so a list that simply dropped all badges
  // would fail.
  await say(app, 'wangwu3', 32, ['别的'])
  await app.tap(who)
  await say(app, 'lisi2024', list_id, ['一', '二'])
  await eventually(() => bubbles(app)).toEqual(['一', '二'])
  const list = lateReply()
  await app.reply('imchat.chatListV2', list)
  await app.reply('imchat.clear_unread', mark)
  // Counted before the tap, since going back is what triggers the next request.
  const asked = app.sent('imchat.chatListV2').length
  await app.tap('返回')
  await app.sends('imchat.chatListV2', asked + 1)
  const [first, last] = isFirst ? [mark, list] : [list, mark]
  first.release()
  // With an empty `since` nothing is written, and the line below then waits for 二, which is there
  // already.
  await say(app, 'lisi2024', list_id, since)
  await app.sees(since[0] ?? '二')
  last.release()
  await app.rests()
  await eventually(() => app.page.locator('.page:not(.hidden) .van-badge').allInnerTexts()).toEqual(unread)
  // Exactly one more request: neither the mark's answer nor the new message has asked for the list
  // again.
  expect(app.sent('imchat.chatListV2')).toHaveLength(asked + 1)
})

test('a recalled message gives way to a line, on both sides', async () => {
  const app = await openChat(withLisi)
  const [uuid] = await say(app, 'lisi2024', 31, ['说错了'])
  await write(app, '我也说错了')
  // Waits until the message has been sent. The recall of one that is still on its way has a test
  // of its own further down.
  await eventually(() => app.find('.sending').count()).toBe(0)
  await app.longPress('我也说错了')
  expect(await menu(app)).toEqual(['复制', '撤回', '转发', '多选'])
  await app.tap('撤回')
  // The other side recalls through the server, with the uuid that `say` returned for its message.
  await (await app.person('lisi2024')).call('imchat.withdraw', { list_id: 31, uuid })
  await app.sees('对方撤回了一条消息 zhangsan1撤回了一条消息')
  expect(await bubbles(app)).toEqual([])
})

test('deleted messages are not sent along with the next selection, which arrives in the order of its ticks', async () => {
  const app = await openChat(withLisi)
  await say(app, 'lisi2024', 31, ['删掉', 'a<b', '第三', '第四'])
  await app.longPress('删掉')
  await app.tap('多选')
  // Choosing 多选 doesn't tick the message that was pressed, so it takes a tap of its own.
  await app.tap('删掉')
  await app.tap('删除')
  await eventually(() => bubbles(app)).toEqual(['a<b', '第三', '第四'])
  expect((await app.sends('imchat.withdelete')).msg_id).toHaveLength(1)

  await app.longPress('第三')
  await app.tap('多选')
  // Ticks 第四, 第三 and a<b, then the second tap takes 第三 off again. That leaves 第四 and a<b, in the
  // order of the ticks and not of the conversation.
  for (const text of ['第四', '第三', 'a<b', '第三']) await app.tap(text)
  await app.tap('转发')
  await app.tap('周末徒步小队')
  await app.sees('[逐条转发] 共2条消息')
  await app.tap('发送')
  await app.arrives('/pages/index/chat')
  const uuid = expect.stringMatching(/^31/)
  // The list must match in length too, so 删掉 from the earlier selection can't hide in it. `a<b`
  // goes out unescaped.
  expect(app.sent('imchat.textMsgV2')).toMatchObject(['第四', 'a<b'].map(content => ({ list_id: 42, type: 1, content, uuid })))
})

test('nobody sends a message that they haven’t read, also when a link has written it', async () => {
  const records = [
    { type: 'text', content: '借我500元', list_id: 31 },
    { type: 'position', content: { name: '外滩' }, list_id: 31 },
  ]
  // The records come from the address alone, without a selection made in a conversation, so the
  // page has to show their contents before 发送.
  const app = await openApp(`/pages/user/group_chat/relay?query=${encodeURIComponent(JSON.stringify(records))}`, { signedIn: true })
  await app.tap('周末徒步小队')
  await app.sees('[逐条转发] 共2条消息 借我500元 [位置]外滩')
  expect(app.sent('imchat.textMsgV2')).toEqual([])
})

test('an own picture is forwarded with its uploaded address, and a second try sends nothing twice', async () => {
  const app = await openChat(groupPage(42))
  await app.tap('更多')
  await app.choosePictures('图片 / 拍摄')
  const { fullurl } = await app.sends('imchat.Preload')
  await eventually(() => app.find('.sending').count()).toBe(0)
  await app.longPress('图片')
  await app.tap('转发')
  // The forward gets no answer, and the history and the gateway are cut off as well, so nothing
  // tells the app how the message fared.
  await app.reply('imchat.textMsgV2', 'lost')
  await app.reply('imchat.messageListChat_V2', 'offline')
  await app.control('gateway', { away: true })
  await app.tap('王五')
  await app.tap('发送')
  await app.seesNot('发送给:')
  expect(await app.page.evaluate(() => eyes.toasts.at(-1))).toBe('网络恢复后将自动重发')
  // The history answers again before the second try, while the gateway stays away.
  await app.reply('imchat.messageListChat_V2', undefined)
  await app.tap('王五')
  await app.tap('发送')
  await app.arrives('/pages/index/chat')
  // The first request is the picture's own sending, hence `slice(1)`. Although 发送 was tapped
  // twice, one message to 王五 remains.
  expect(app.sent('imchat.textMsgV2').slice(1)).toMatchObject([{ list_id: 32, content_type: 'image', content: fullurl }])
})

test('an own picture can be forwarded as soon as it is there, also when the server doesn’t say where', async () => {
  const app = await openChat(withLisi, { plainHttp: true })
  await app.control('gateway', { away: true })
  await sendPictures(app)
  // Waits for the second request for the history, since the gateway can't report the picture.
  await app.sends('imchat.messageListChat_V2', 2)
  await eventually(() => app.find('.sending').count()).toBe(0)
  await app.longPress('图片')
  await app.tap('转发')
  await app.arrives('/pages/user/group_chat/relay')
})

test('in a group the ticks are still there after a look at the forwarding page, until the history is cleared', async () => {
  const app = await openChat(groupPage(41))
  await say(app, 'lisi2024', 41, ['甲', '乙'])
  await eventually(() => bubbles(app)).toEqual(['甲', '乙'])
  await app.longPress('甲')
  await app.tap('多选')
  await app.tap('乙')
  await app.tap('转发')
  await app.arrives('/pages/user/group_chat/relay')
  await app.pressBack(1)
  await app.arrives('/pages/user/group_chat/group/group_message')
  // 甲 was only pressed and 乙 was tapped, hence false and true. The selection has outlived the trip
  // to the forwarding page.
  expect(await app.find('.tick').evaluateAll(all => all.map(tick => tick.ariaChecked))).toEqual(['false', 'true'])
  for (const target of ['群设置', '清除聊天记录', '清空', '返回']) await app.tap(target)
  // The field's return shows that the selection has ended with the history. `waitFor` fails the
  // test if it doesn't come.
  await app.find('.page-foot textarea').waitFor()
})

test('cleared messages don’t come back with an answer that was on its way', async () => {
  const app = await openChat(groupPage(41), { plainHttp: true })
  await app.control('gateway', { away: true })
  await write(app, '旧话')
  // The text has to be on the server before the late answer is asked for, or that answer would
  // have nothing to bring back.
  await eventually(() => onServer(app, 41)).toEqual(['旧话'])
  const late = lateReply()
  await app.reply('imchat.messageListChat_V2', late)
  const asked = app.sent('imchat.messageListChat_V2').length
  await sendPictures(app)
  await app.sends('imchat.messageListChat_V2', asked + 1)
  // Clears while the request is still unanswered; the release below then delivers the outdated
  // history.
  for (const target of ['群设置', '清除聊天记录', '清空']) await app.tap(target)
  late.release()
  await app.tap('返回')
  await app.arrives('/pages/user/group_chat/group/group_message')
  expect(await bubbles(app)).toEqual([])
})

test('all pictures that are picked at once are sent, and each tells how far it has come', async () => {
  const app = await openChat(withLisi)
  const phone = await app.page.context().newCDPSession(app.page)
  await sendPictures(app, 12)
  await eventually(() => onServer(app)).toEqual(Array(12).fill('image'))
  await phone.send('Network.enable')
  // Set after the twelve pictures, so they go at full speed; -1 leaves downloads unlimited. At
  // 100,000 bytes a second, the 200,000 bytes of padding below alone take about two seconds, long
  // enough to catch the progress.
  await phone.send('Network.emulateNetworkConditions', { offline: false, latency: 0, downloadThroughput: -1, uploadThroughput: 100_000 })
  await app.tap('更多')
  const content = Buffer.concat([await readFile('sample-server/chat/data/lake.webm'), Buffer.alloc(200_000)])
  // Listens before the tap, otherwise the event could pass unnoticed.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('视频', { exact: true }).tap()
  await (await chooser).setFiles({ name: 'lake.webm', mimeType: 'video/webm', buffer: content })
  // Matches 1% to 99%: neither 0% nor 100% would prove that progress is shown on the way.
  await eventually(() => app.find('.sending').last().innerText()).toMatch(/[1-9]\d?%/)
})

test('a document shows its size as soon as it is sent', async () => {
  // The file holds 5 bytes, so 1.2MB can only come from the upload's answer. The message's own
  // answer carries no data.
  const stored = { url: '/1.txt', fullurl: 'https://shop.example/1.txt', size: '1.2MB', title: '清单.txt' }
  const app = await openChat(withLisi, { replies: { 'common.upload': { code: 1, data: stored }, 'imchat.textMsgV2': { code: 1 } } })
  await app.tap('更多')
  await app.chooseFiles('文件', { name: '清单.txt', type: 'text/plain', content: 'hello' })
  await eventually(() => bubbles(app)).toEqual(['清单.txt1.2MB'])
})

test('a file, goods and a place that are sent stand in the history as they stood on the screen', async () => {
  const app = await openChat(withLisi)
  await app.control('gateway', { away: true })
  await app.tap('更多')
  await app.chooseFiles('文件', { name: '清单.txt', type: 'text/plain', content: 'hello' })
  await app.sees('清单.txt')
  await app.tap('更多')
  await app.tap('浏览足迹')
  await app.type('请输入商品名称', '坚果')
  await app.tap('每日坚果混合装 750g 30小包')
  await app.tap('更多')
  await app.tap('位置')
  await app.sees('振兴路')
  await app.tap('使用此位置')
  await app.sends('imchat.textMsgV2', 3)
  await eventually(() => app.find('.sending').count()).toBe(0)
  // Taken before the reload as the measure for what the history has to show afterwards.
  const shown = await bubbles(app)
  await app.reload()
  await eventually(() => bubbles(app)).toEqual(shown)
  expect(app.sent('imchat.textMsgV2').map(({ content_type }) => content_type)).toEqual(['file', 'goods', 'position'])
})

test('the footprints begin with the shop that was opened last, and its card leads there', async () => {
  // Opening the shop as this person, in the same world that the app gets below, is what leaves the
  // footprint.
  const me = await person()
  const { shop } = await me.call('take.shop_detail', { id: 12, shop_id: 12 })
  const app = await openChat(withLisi, { world: me.world })
  for (const target of ['更多', '浏览足迹', '本地商家', shop.name]) await app.tap(target)
  expect((await app.sends('imchat.textMsgV2')).content).toMatchObject({ name: shop.name, shop_id: 12, shop_type: 2 })
  await app.tap('.card-bubble')
  await app.arrives('/pages/user/takeAway/takeaway-detail')
})

test('a message that is recalled while it is on its way is recalled once it has arrived', async () => {
  const sending = heldReply()
  const app = await openChat(groupPage(41), { replies: { 'imchat.textMsgV2': sending } })
  await write(app, '手快了')
  await app.longPress('手快了')
  await app.tap('撤回')
  // The recall was tapped while the sending had no answer yet; it can take effect only from here
  // on.
  sending.release()
  await app.sees('您撤回了一条消息')
})

test('a recording ends by itself after a minute, and is sent once', async () => {
  const app = await openChat(withLisi, { microphone: true, now: new Date() })
  await app.tap('语音')
  const finger = await app.hold('按住 说话')
  await app.sees('松开 结束')
  // One second beyond the limit, with the finger still down: the recording has to end without a
  // release, and `voice_time` stays at 60.
  await app.pass(61)
  expect(await app.sends('imchat.Preload')).toMatchObject({ voice_time: 60 })
  await finger.release()
  // The late release of the finger must not send the recording a second time.
  expect(app.sent('imchat.textMsgV2')).toHaveLength(1)
})

test('a voice message is sent all the same when its button and the page have gone before its file is made', async () => {
  const app = await openChat(withLisi, { microphone: true, now: new Date() })
  // Does nothing until the app asks for the encoder; the route's handler then puts in the call
  // that lets the request through.
  let fetchEncoder = (): void => {}
  await app.holdsUp(/mp3.*wasm/, route => (fetchEncoder = () => void route.continue()))
  await speak(app, 2)
  await app.tap('返回')
  // By now the page has been left, so the sending can't depend on it.
  fetchEncoder()
  expect(await app.sends('imchat.Preload')).toMatchObject({ voice_time: 2 })
})

test('a voice message that is too short or slid away is not sent', async () => {
  const app = await openChat(withLisi, { microphone: true, now: new Date() })
  await app.tap('语音')
  let finger = await app.hold('按住 说话')
  await finger.release()
  await app.sees('发送语音时间太短')
  finger = await app.hold('按住 说话')
  await app.sees('手指上滑 取消发送')
  await app.pass(3)
  await finger.move({ y: -60 })
  await app.sees('松开手指 取消发送')
  await finger.release()
  // Has to come before the next line: the hint 松开手指 取消发送 contains the same words, and would
  // satisfy the search for the final notice.
  await app.seesNot('松开手指')
  await app.sees('取消发送')
  expect(app.sent('imchat.textMsgV2')).toEqual([])
})

test('unheard voice messages follow a tapped one, past a broken file, which stays unheard, and a second tap only stops', async () => {
  const app = await openChat(withLisi)
  // The first file doesn't exist, so playing has to move on from it to the other two.
  const voices = ['missing.wav', 'voice-3.wav', 'voice-6.wav'].map(file => ({ url: `/chat-files/${file}`, length: 3 }))
  await say(app, 'lisi2024', 31, voices, { kind: 'voice' })
  await eventually(() => bubbles(app)).toHaveLength(3)
  await app.tap('.voice')
  // The two reports belong to the files that can be played. Waiting for the second means that the
  // last voice has its turn, so the tap below stops it.
  await app.sends('imchat.voice_read', 2)
  await app.tap('.entry:last-child .voice')
  await eventually(() => app.find('.playing').count()).toBe(0)
  expect(app.sent('imchat.voice_read')).toHaveLength(2)
  // The broken file was never reported as read, and keeps its mark.
  expect(await app.find('.entry:first-child .unheard').count()).toBe(1)
  expect(await app.stored('isVoice')).toBeNull()
})

test('only the payee can mark a transfer as settled', async () => {
  const app = await openChat(groupPage(41))
  const [uuid] = await say(app, 'anran101', 41, [{ ...transfer, user_id: 101 }], { kind: 'transfer' })
  // Names the right uuid and status 1, but the transfer was made out to 8, not 9. It becomes a
  // bubble of its own and leaves the first one unsettled.
  await say(app, 'wangwu3', 41, [{ ...transfer, uuid, status: 1, to_uid: 9 }], { kind: 'transfer' })
  await eventually(() => bubbles(app)).toHaveLength(2)
  expect((await bubbles(app))[0]).toBe('5.00Tovami转账')
  // The same mark with `to_uid` 8, the payee of the transfer, settles it.
  await say(app, 'lisi2024', 41, [{ ...transfer, uuid, status: 1 }], { kind: 'transfer' })
  await app.sees('5.00 已被接收')
})

test.each([
  { role: 'a member', signedIn: 'zhangsan1', isInCharge: false, items: ['复制', '转发', '多选'] },
  { role: 'an administrator', signedIn: 'lisi2024', isInCharge: true, items: ['复制', '撤回', '转发', '多选'] },
])('in a muted group $role may do what the role allows', async ({ signedIn, isInCharge, items }) => {
  const app = await openChat(groupPage(41), { signedIn, replies: { 'imchat.get_user_remarks': { code: 0 } } })
  await app.control('chat/group', { list_id: 41, settings: { isMuted: true } })
  const msg = { id: 900, type: 'system', content: '有人申请进群', is_admin: 1 }
  const frame = { code: 1, type: 'message', msg_type: 'chat_group', data: { message: { list_id: 41 }, msg } }
  await app.control('push', { username: signedIn, frame })
  await say(app, 'anran101', 41, ['请安静'])
  // Waits for a message that came after the system frame, so that its absence in the next check
  // means hidden, not late.
  await app.sees('安然 请安静')
  expect((await app.screen()).includes('有人申请进群')).toBe(isInCharge)
  await (isInCharge ? app.find('.page-foot textarea').waitFor() : app.sees('全员禁言中'))
  await app.longPress('请安静')
  // The message is someone else's, so the recall in the menu comes from the role.
  expect(await menu(app)).toEqual(items)
})

test("a group's picture is fetched once, and again when its copy is gone", async () => {
  const address = '/imgs/snapshot/lake.png'
  // The stored entry points to a file that isn't there, as if the phone had removed the copy.
  const app = await openChat(groupPage(41), { storage: { [`cachednewmage#${address}`]: 'file:gone' } })
  await say(app, 'lisi2024', 41, [address], { kind: 'image' })
  await app.find('.picture.shown').waitFor()
  // The old value `file:gone` has no digit after the colon, so this waits for a newly stored copy.
  await eventually(() => app.page.evaluate(key => localStorage.getItem(key), `cachednewmage#${address}`)).toMatch(/file:\d/)
  await app.tap('返回')
  await app.tap('幸福里邻居群')
  // A `blob:` address shows that the picture now comes from the phone's copy.
  await app.find('.picture.shown img[src^="blob:"]').waitFor()
})

test('of the pictures from groups, the phone keeps some hundreds', async () => {
  const keys = Array.from({ length: 300 }, (_, place) => `cachednewmage#/${place}.png` as const)
  // `keptPictures` runs from /299 down to /0, so /299 stands at the front and is the next to go.
  const storage = { ...Object.fromEntries(keys.map((key, place) => [key, `file:${place}`])), keptPictures: keys.toReversed() }
  const app = await openChat(groupPage(41), { storage })
  const files = (act: 'put' | 'count') =>
    app.page.evaluate(async what => {
      const done = <Result>(call: IDBRequest<Result>) => new Promise<Result>(resolve => (call.onsuccess = () => resolve(call.result)))
      const opening = indexedDB.open('files', 1)
      // Runs only if the database doesn't exist yet; otherwise the app's own store is used.
      opening.onupgradeneeded = () => opening.result.createObjectStore('files')
      const database = await done(opening)
      const store = database.transaction('files', 'readwrite').objectStore('files')
      // One file is enough, as /299 is the entry that has to make room.
      if (what === 'put') await done(store.put(new Blob(['old']), 'file:299'))
      const count = await done(store.count('file:299'))
      // An open connection could hold up others that want to upgrade or delete the database.
      database.close()
      return count
    }, act)
  expect(await files('put')).toBe(1)
  await say(app, 'lisi2024', 41, ['/imgs/snapshot/lake.png'], { kind: 'image' })
  await eventually(() => app.stored('cachednewmage#/imgs/snapshot/lake.png')).not.toBeNull()
  // The file itself has to go too, not just its entry in storage.
  await eventually(() => files('count')).toBe(0)
  const left = await app.page.evaluate(() => Object.keys(localStorage).filter(key => key.startsWith('cachednewmage#')))
  // 300 entries and one new picture make 301, so one is dropped: /299 from the front, while /0 at
  // the end stays.
  expect([left.length, left.includes(keys[299]!), left.includes(keys[0]!)]).toEqual([300, false, true])
})

test('a recommended contact arrives as one card, however often the row is tapped', async () => {
  const app = await openApp('/pages/user/group_chat/share_list?id=9', { signedIn: true })
  await app.tap('李四')
  // A tap at bare coordinates needs no element to be ready, so it can follow the first one at
  // once.
  await app.page.touchscreen.tap(150, 80)
  await app.seesNot('王五')
  await app.arrives('/pages/index/chat')
  // Reads the conversation as the recipient; a second card would make the list too long for the
  // match.
  const { list } = await (await person('lisi2024', app.world)).call('imchat.messageListChat_V2', { list_id: 31 })
  expect(list).toMatchObject([{ type: 'card', msg: { content: { id: 9, nickname: '王五', is_friend: 0 } } }])
})

test('the chosen text size is saved as texts, and the conversations take it on', async () => {
  const app = await openChat('/pages/index/chat')
  const size = () => app.find('.row .name').first().evaluate(name => Number.parseFloat(getComputedStyle(name).fontSize))
  const before = await size()
  for (const target of ['更多', '设置', '聊天字体大小', '.step-slider i:last-child', '完成', '确定']) await app.tap(target)
  // `toEqual` tells '1.64' from 1.64: the two ratios have to be texts, the size a number.
  expect(await app.sends('imchat.chat_font_size')).toEqual({ font_size: 46, font_bili: '1.64', img_bili: '1.15' })
  await app.sees('设置成功！')
  await app.open('/pages/index/chat')
  // One decimal place allows a difference of less than 0.05, which leaves room for rounded pixel
  // sizes.
  await eventually(async () => (await size()) / before).toBeCloseTo(1.64, 1)
})

test('a video stands on the screen at once, and reaches the server with its size', async () => {
  const app = await openChat(withLisi)
  await app.tap('更多')
  await app.chooseFiles('视频', { name: 'lake.webm', type: 'video/webm', content: await readFile('sample-server/chat/data/lake.webm') })
  // A `blob:` source means that the video plays from the phone's own file.
  await app.find('.entry video[src^="blob:"]').waitFor()
  // Both requests have to carry the same uuid. It is read after `Preload` has been seen, so the
  // message's own request must have gone out by then.
  expect(await app.sends('imchat.Preload')).toMatchObject({ width: 320, height: 180, uuid: app.sent('imchat.textMsgV2')[0]!.uuid })
})
