/*
 * Checks that what a person sends in a chat reaches the server once and in order, whatever befalls
 * the line, the page, the window or the app. A test sets how posts are answered (offline, lost,
 * held or late), writes, and then puts the line right. It compares the bubbles on the screen, the
 * messages on the server and the requests that were sent. Where a retry or a second look has to
 * come due, the test moves the page's clock with pass.
 */
import { expect, test } from 'vitest'
import { heldReply, lateReply, openApp, type App } from '../app'
import { arrive, bubbles, connected, eventually, groupPage, onServer, openChat, say, sendPictures, speak, withLisi, withZhangsan, write } from '../scenes/chat'

const post = 'imchat.textMsgV2'
/**
 * Where the app can learn whether a post without an answer has arrived. Taking this away together
 * with the answer leaves a message in doubt.
 */
const history = 'imchat.messageListChat_V2'
const chatTab = '/pages/index/chat'

/**
 * Gives a polling expectation, not a number: the caller ends it with toBe and awaits that.
 */
const marks = (app: App) => eventually(() => app.find('.failed').count())
const isAtRest = (app: App) => eventually(() => app.find('.sending, .failed').count()).toBe(0)
/**
 * Fires the event only. The replies must have been put right before, or whatever the event sets
 * off fails again.
 */
const networkReturns = (app: App) => app.page.evaluate(() => dispatchEvent(new Event('online')))

/**
 * Undefined lifts whatever was set for these four keys, be it 'offline', 'lost' or a late reply,
 * so one call ends an outage of any kind used here.
 */
async function setLine(app: App, reply: 'offline' | undefined): Promise<void> {
  for (const key of [post, history, 'imchat.sample', 'imchat.Preload'] as const) await app.reply(key, reply)
}

async function leave(app: App): Promise<void> {
  // Waiting for the chat list makes sure that what follows happens with the conversation closed.
  await app.tap('返回')
  await app.arrives(chatTab)
}

test('pictures that a restart on another page finds unsent arrive, each file after its message', async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: lateReply() } })
  await sendPictures(app, 4)
  // The first message is on the server without its file, and the other three still wait behind it.
  await eventually(() => onServer(app)).toEqual(['empty'])
  await leave(app)
  await app.reply(post, undefined)
  await app.reload()
  await arrive(app, ['image', 'image', 'image', 'image'])
  // The count spans the restart: four posts for four pictures, so the first was recognised as
  // arrived and got just its file.
  expect([app.sent(post).length, app.sent('imchat.Preload').length]).toEqual([4, 4])
})

test('a picture gets its file when only a later look into the history shows that its message has arrived', async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: 'lost' } })
  await say(app, 'lisi2024', 31, ['在吗'])
  await app.sees('在吗')
  // The post reaches the server but its answer is lost, and the history can't be read either, so
  // the app has to mark the picture.
  await app.reply(history, 'offline')
  await sendPictures(app)
  await marks(app).toBe(1)
  await app.reply(history, undefined)
  await arrive(app, ['在吗', 'image'])
  await isAtRest(app)
  // A single post shows that the history settled the matter; only the file was still to send.
  expect(app.sent(post)).toHaveLength(1)
})

test('a message that fails after its page was left is told of, and goes when the network returns', async () => {
  // The failure comes when release is called, which lets the test leave the page first.
  const failing = heldReply('offline')
  const app = await openChat(withLisi, { replies: { [post]: failing } })
  await write(app, '路上')
  await leave(app)
  await app.reply(history, 'offline')
  failing.release()
  await app.sees('有消息未发送')
  await setLine(app, undefined)
  await networkReturns(app)
  await eventually(() => onServer(app)).toEqual(['路上'])
})

test.each(['broken', 'offline'] as const)('one message that always ends %s keeps its mark and its tap, and later ones pass', async ending => {
  // The reply depends on the text: only '坏' fails, so the messages behind it show whether one bad
  // message blocks the rest.
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: ({ content }) => (content === '坏' ? ending : undefined) } })
  for (const text of ['坏', '一', '二']) await write(app, text)
  await arrive(app, ['一', '二'])
  await app.reply(post, undefined)
  await app.reload()
  await write(app, '三')
  await arrive(app, ['一', '二', '三'])
  await marks(app).toBe(1)
  await app.tap('未发送，点击重发')
  // Written first, it arrives last: it lost its place when the others passed it, and it went only
  // at the tap.
  await arrive(app, ['一', '二', '三', '坏'])
})

test('however long no message gets through, none is given up or overtaken', async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: 'offline' } })
  for (const text of ['一', '二']) await write(app, text)
  // Each round lets one second pass and looks at the latest post. Once that is '二', the app has
  // tried the second message after failing with the first, and so had a chance to let it overtake.
  await expect.poll(() => app.pass(1).then(() => app.sent(post).at(-1)?.content), { interval: 100, timeout: 20_000 }).toBe('二')
  await app.reply(post, undefined)
  await arrive(app, ['一', '二'])
})

test('leaving and reopening on a slow line posts nothing twice', async () => {
  const slow = heldReply()
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: slow } })
  for (const text of ['一', '二', '三']) await write(app, text)
  await leave(app)
  await app.tap('李四')
  // The posts are still unanswered, so the reopened page has to show messages that the server
  // hasn't confirmed.
  await eventually(() => bubbles(app)).toEqual(['一', '二', '三'])
  // Ten seconds give a retry the time to come due; three posts at the end show that none was made.
  for (let second = 0; second < 10; second++) await app.pass(1)
  slow.release()
  await isAtRest(app)
  expect(await onServer(app)).toEqual(['一', '二', '三'])
  expect(app.sent(post)).toHaveLength(3)
})

test('after a lost post, a conversation without any history goes on', async () => {
  // The history succeeds with null in place of a list, which must count neither as a failed load
  // nor as an obstacle to sending.
  const app = await openChat(withLisi, { replies: { [post]: 'offline', [history]: { code: 1, data: null } } })
  await app.seesNot('加载失败')
  await write(app, '在吗')
  await marks(app).toBe(1)
  await app.reply(post, undefined)
  await write(app, '晚上见')
  await networkReturns(app)
  await eventually(() => onServer(app)).toEqual(['在吗', '晚上见'])
})

test("a message that is still in the server's hands at a restart is not posted again", async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: heldReply() } })
  await write(app, '慢')
  await write(app, '后')
  await leave(app)
  // Set before the restart, so that a hasty second post would get through and be noticed.
  await app.reply(post, undefined)
  // The wait starts before the reload, or the response could slip by unseen.
  const looked = app.page.waitForResponse(/messageListChat_V2/)
  await app.reload()
  await looked
  // Plays the slow server: after the app has looked in vain, the original post arrives with its
  // own content. '慢' must then stand there once, and before '后'.
  await (await app.person('zhangsan1')).call(post, app.sent(post)[0])
  await arrive(app, ['慢', '后'])
})

test('a message whose answer was lost is found also when much has been said since', async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: 'lost', [history]: 'offline' } })
  await app.control('gateway', { away: true })
  await write(app, '早')
  await marks(app).toBe(1)
  await write(app, '晚')
  await leave(app)
  // Seventy later messages push '早' far back, so a glance at the latest few wouldn't find it.
  const since = Array.from({ length: 70 }, (_, place) => `话${place}`)
  await say(app, 'lisi2024', 31, since)
  await setLine(app, undefined)
  // A 'lost' post does reach the server. Had '晚' been posted while '早' was in doubt, it would
  // stand before the seventy.
  await arrive(app, ['早', ...since, '晚'])
})

test.each(['with', 'without'])('two windows %s locks send each message once, in the order of writing', async locks => {
  const app = await openChat(withLisi, { now: new Date() })
  // The script runs at the start of each page load, so the window that is already open needs the
  // reload to lose its locks.
  if (locks === 'without') await app.page.context().addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'locks'))
  await app.reload()
  const other = await app.secondWindow(withLisi)
  await other.find('.page-foot textarea').waitFor()
  const slow = heldReply()
  // Both windows share one held reply, so a single release frees whichever of them is posting.
  for (const window of [app, other]) await window.reply(post, slow)
  await write(app, '一')
  await other.sees('一')
  await write(other, '二')
  await app.sees('二')
  await sendPictures(app)
  await eventually(() => bubbles(other)).toEqual(['一', '二', '图片'])
  for (let second = 0; second < 12; second++) await app.pass(1)
  slow.release()
  await arrive(app, ['一', '二', 'image'])
  for (const window of [app, other]) await isAtRest(window)
  // Added up over both windows: it doesn't matter which one sends, as long as three messages make
  // three posts and one picture one file.
  for (const [key, count] of [[post, 3], ['imchat.Preload', 1]] as const) expect([...app.sent(key), ...other.sent(key)]).toHaveLength(count)
})

test.each(['with', 'without'])('a window %s locks that sleeps in the middle of a post holds up no other, and sends nothing twice', async locks => {
  const app = await openChat(withLisi)
  if (locks === 'without') await app.page.context().addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'locks'))
  await app.reload()
  const other = await app.secondWindow(withLisi)
  await other.find('.page-foot textarea').waitFor()
  // Here the message gets to the server and just the answer is held back, so the window falls
  // asleep between the two.
  const late = lateReply()
  await app.reply(post, late)
  await write(app, '一')
  await eventually(() => onServer(app)).toEqual(['一'])
  const wake = await app.fallAsleep()
  await write(other, '二')
  // The other window has to stop waiting for the sleeper, yet put its own message after the one
  // that the sleeper had posted.
  await expect.poll(() => onServer(other), { timeout: 20_000 }).toEqual(['一', '二'])
  await wake()
  late.release()
  for (const window of [app, other]) await isAtRest(window)
  // One post from each window: the sleeper doesn't repeat its own after waking.
  expect([app.sent(post).length, other.sent(post).length, await onServer(app)]).toEqual([1, 1, ['一', '二']])
})

test.each(['never', 'at once', 'late'])('a text that is recalled while its post fails, and reaches the server %s, is read by nobody', async arrival => {
  // With 'lost' the text has reached the server although the post seems to fail; with 'offline' it
  // hasn't.
  const failing = heldReply(arrival === 'at once' ? 'lost' : 'offline')
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: failing } })
  await write(app, '手快了')
  await app.longPress('手快了')
  await app.tap('撤回')
  failing.release()
  await app.reply(post, undefined)
  await write(app, '好了')
  await expect.poll(() => app.pass(1).then(() => onServer(app)), { timeout: 20_000 }).toContain('好了')
  await app.sees('撤回了一条消息')
  // Delivers the recalled text after all, as a delayed request would; the app must then withdraw
  // it.
  if (arrival === 'late') await (await app.person('zhangsan1')).call(post, app.sent(post)[0])
  for (let round = 0; round < 5; round++) await app.pass(3)
  expect(await onServer(app)).not.toContain('手快了')
  // One post for each text, so the recalled one wasn't tried again.
  expect(app.sent(post)).toHaveLength(2)
})

test('a recall that the server refuses leaves the text where everybody sees it', async () => {
  const failing = heldReply('lost')
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: failing, 'imchat.withdraw': { code: 0, msg: '超过两分钟不能撤回' } } })
  await write(app, '留下')
  await app.longPress('留下')
  await app.tap('撤回')
  failing.release()
  await app.sees('超过两分钟不能撤回')
  await isAtRest(app)
  // The refused recall must undo itself: the text is back in its bubble, still on the server, and
  // without a mark.
  expect([await bubbles(app), await onServer(app)]).toEqual([['留下'], ['留下']])
})

test('a message whose fate a group no longer tells keeps its mark, and doesn’t go by itself when the person is back', async () => {
  const app = await openChat(groupPage(41), { now: new Date(), replies: { [post]: 'offline', [history]: 'offline' } })
  await write(app, '还在吗')
  await marks(app).toBe(1)
  const owner = await app.person('anran101')
  // Outside the group the person can't read its history, so the app can't find out whether the
  // message arrived.
  await owner.call('imchat.removeChat', { list_id: 41, users: [7] })
  await setLine(app, undefined)
  await expect.poll(() => app.pass(1).then(() => app.screen())).toContain('不在')
  await owner.call('imchat.addChat', { list_id: 41, users: [7] })
  // Twenty-four seconds as a member again, and still one post: sending unasked could double the
  // message, so that is left to the tap.
  for (let round = 0; round < 8; round++) await app.pass(3)
  expect(app.sent(post)).toHaveLength(1)
  await app.tap('未发送，点击重发')
  await eventually(() => onServer(app, 41)).toContain('还在吗')
})

test("waiting messages never go in another person's name, also while the phone doesn't know yet whose session it has", async () => {
  const app = await openChat(withLisi, { now: new Date() })
  await setLine(app, 'offline')
  await write(app, '我的')
  await marks(app).toBe(1)
  await leave(app)
  async function restartWith(token: string): Promise<void> {
    // The token is stored as JSON, quotes included. Only a restart makes the app take up the
    // changed session.
    await app.page.evaluate(text => localStorage.setItem('token', text), JSON.stringify(token))
    await app.reload()
  }
  // The line is still offline at this start, so the app has another person's token before it can
  // ask whose it is.
  await restartWith((await app.person('lisi2024')).token)
  await setLine(app, undefined)
  await connected(app, 'lisi2024')
  for (let round = 0; round < 10; round++) await app.pass(3)
  expect(await onServer(app)).toEqual([])
  // The message wasn't thrown away under the other session: it goes once its writer is back.
  await restartWith((await app.person('zhangsan1')).token)
  await arrive(app, ['我的'])
})

test('what waited when the app ended goes out at a launch: in its order, once, and files after their messages', async () => {
  const content = 'data:image/png;base64,iVBORw0KGgo='
  const upload = { uuid: 'b', type: 'image', content, name: 'cat.png', user_id: 7 } as const
  const group = { user_id: '7', list_id: '41', list_type: 1, inDoubtUntil: 4 } as const
  const text = (uuid: string, date: number) =>
    ({ ...group, uuid, type: 'text', msg: uuid, content: uuid, voice_time: 0, date, state: 'unanswered' }) as const
  const picture = { ...text('b', 2), type: 'image', msg: '', content: '', state: 'sending', upload } as const
  const app = await openApp('', { signedIn: true, now: new Date() })
  // Puts 'a' on the server under the same uuid that the phone will hold as unanswered, so the app
  // has to recognise it.
  await (await app.person('zhangsan1')).call(post, { list_id: 41, content_type: 'text', content: 'a', uuid: 'a' })
  await app.sees('为你推荐')
  // Stored in the order c, b, a while the dates run a, b, c: the order of sending has to come from
  // the dates.
  const stored = { chatOutbox_7_41_c: text('c', 3), chatOutbox_7_41_b: picture, chatOutbox_7_41_a: text('a', 1) }
  // Writing and reloading in one script leaves the running app no moment to react to the entries.
  await app.page.evaluate(all => {
    for (const [key, value] of Object.entries(all)) localStorage.setItem(key, JSON.stringify(value))
    location.reload()
  }, stored)
  await app.sends('imchat.Preload')
  await arrive(app, ['a', 'image', 'c'], 41)
  // The list must match in length too: 'a' had arrived and isn't posted, 'b' goes before 'c'.
  expect(app.sent(post)).toMatchObject([{ uuid: 'b', type: 1 }, { uuid: 'c', type: 1 }])
})

test('a picture whose file the server refuses keeps its mark through a reload, and a tap sends the file alone', async () => {
  const app = await openChat(withLisi, { replies: { 'imchat.Preload': { code: 0, msg: '稍后再试' } } })
  await sendPictures(app)
  await marks(app).toBe(1)
  await app.reply('imchat.Preload', undefined)
  await app.reload()
  await app.tap('未发送，点击重发')
  // If the tap posted the message again, two pictures would stand here.
  await eventually(() => onServer(app)).toEqual(['image'])
  await isAtRest(app)
})

test('a picture whose file has left the phone is shown as unsent, and nobody gets an empty message', async () => {
  const app = await openChat(withLisi, { now: new Date(), replies: { [post]: lateReply() } })
  await app.control('gateway', { away: true })
  // The file can't be kept in the phone's database, so it lives only as long as this page. The
  // reload also brings back the real put.
  await app.page.evaluate(() => (IDBObjectStore.prototype.put = () => { throw new Error('no room') }))
  await write(app, '前')
  await sendPictures(app)
  await eventually(() => bubbles(app)).toHaveLength(2)
  await write(app, '后')
  await app.reply(post, undefined)
  await app.reload()
  // '前' had reached the server without an answer, so the picture was still waiting behind it at
  // the reload. Now its file is gone, and it must neither be posted empty nor hold up '后'.
  await arrive(app, ['前', '后'])
  await app.sees('未发送')
})

test.each([31, 41])('a document on a slow line is in sight until it has arrived in %i, and then stands there once', async list_id => {
  const uploading = heldReply()
  const app = await openChat(list_id === 31 ? withLisi : groupPage(list_id), { replies: { 'common.upload': uploading } })
  await app.tap('更多')
  await app.chooseFiles('文件', { name: '清单.txt', type: 'text/plain', content: 'hello' })
  await app.sees('清单.txt')
  await write(app, '给你')
  // The text was written after the document but arrives first: a slow upload doesn't hold up the
  // conversation.
  await eventually(() => onServer(app, list_id)).toEqual(['给你'])
  await leave(app)
  await app.tap(list_id === 31 ? '李四' : '幸福里邻居群')
  await eventually(() => bubbles(app)).toHaveLength(2)
  await app.reload()
  // The reload interrupts the upload, which must be taken up again and not end in a mark.
  await eventually(() => app.find('.sending').count()).toBe(1)
  uploading.release()
  await eventually(() => onServer(app, list_id)).toEqual(['给你', 'file'])
  await isAtRest(app)
  // The bubble's text is the name joined to the size: 'hello' has 5 bytes.
  await eventually(() => bubbles(app)).toEqual(['给你', '清单.txt5B'])
  expect(app.sent(post)).toHaveLength(2)
})

test('another window doesn’t call a document unsent that is on its way', async () => {
  const app = await openChat(withLisi, { replies: { 'common.upload': heldReply() } })
  const other = await app.secondWindow(withLisi)
  await other.page.locator('.chat-scroller').waitFor()
  await other.rests()
  await app.tap('更多')
  await app.chooseFiles('文件', { name: '清单.txt', type: 'text/plain', content: 'hello' })
  // The other window learns of the document while the upload is still held, so it sees an
  // unfinished message that it isn't sending itself.
  await other.sees('清单.txt')
  expect(await other.screen()).not.toContain('未发送')
})

test('a document that the server refuses keeps its mark and its tap, and one that is deleted never arrives', async () => {
  const app = await openChat(withLisi, { replies: { 'common.upload': { code: 0, msg: '格式不支持' } } })
  for (const name of ['一.txt', '二.txt']) {
    await app.tap('更多')
    await app.chooseFiles('文件', { name, type: 'text/plain', content: 'hello' })
    await app.sees('格式不支持')
  }
  await marks(app).toBe(2)
  await app.longPress('一.txt')
  await app.tap('多选')
  await app.tap('一.txt')
  await app.tap('删除')
  await app.reply('common.upload', undefined)
  // The deletion left one mark, so the tap can only mean '二.txt'.
  await app.tap('未发送，点击重发')
  await eventually(() => bubbles(app)).toEqual(['二.txt5B'])
  expect(await onServer(app)).toEqual(['file'])
})

test('a phone whose storage is full still sends', async () => {
  const app = await openChat(withLisi)
  // From here on each write to localStorage throws, so sending mustn't depend on a message having
  // been stored there first.
  await app.page.evaluate(() => (Storage.prototype.setItem = () => { throw new Error('full') }))
  await write(app, '满了')
  await sendPictures(app)
  await eventually(() => onServer(app)).toEqual(['满了', 'image'])
  await isAtRest(app)
})

test.each([
  'one window',
  'two windows',
  'two windows without locks',
])('through outages and restarts, with the sender on another page of %s, nothing is lost, doubled or reordered', { timeout: 180_000 }, async open => {
  const mine = await openChat(withLisi, { microphone: true, now: new Date() })
  if (open.endsWith('without locks')) {
    await mine.page.context().addInitScript(() => Reflect.deleteProperty(Navigator.prototype, 'locks'))
    await mine.reload()
  }
  const windows = open === 'one window' ? [mine] : [mine, await mine.secondWindow(withLisi)]
  // Shares the world of the first phone, so that the friend's screen shows what really came
  // through.
  const theirs = await openChat(withZhangsan, { world: mine.world, signedIn: 'lisi2024' })
  const inEach = (change: (window: App) => Promise<unknown>) => Promise.all(windows.map(change))
  // Three kinds of outage: nothing gets out; posts and files arrive but their answers are lost,
  // with no history to look in; and answers that come late.
  const outages = [
    () => inEach(window => setLine(window, 'offline')),
    () => inEach(window => Promise.all([window.reply(post, 'lost'), window.reply(history, 'offline'), window.reply('imchat.Preload', 'lost')])),
    () => inEach(window => window.reply(post, lateReply())),
  ]
  const said: string[] = []
  for (const [round, begin] of outages.entries()) {
    await mine.control('gateway', { away: round !== 1 })
    await begin()
    await write(mine, `前${round}`)
    await sendPictures(mine)
    // Waiting for each bubble before the next input fixes the order of writing. In the second
    // round 4 messages stand already, so it waits for 6 and then 7.
    await eventually(() => bubbles(mine)).toHaveLength(said.length + 2)
    await speak(mine, 2)
    await eventually(() => bubbles(mine)).toHaveLength(said.length + 3)
    await write(mine, `后${round}`)
    said.push(`前${round}`, 'image', 'voice', `后${round}`)
    await leave(mine)
    await inEach(window => setLine(window, undefined))
    // Only the last round restarts the app, while the answers to its posts are still outstanding.
    if (round === 2) await mine.reload()
    await mine.control('gateway', { away: false })
    // Compares everything said so far, so a later round would also reveal a doubled or moved
    // message from an earlier one.
    await arrive(mine, said)
    await mine.tap('李四')
  }
  // Leaves a needless retry the time to show before the final comparison.
  await mine.pass(15)
  // The server names the kind of a message, the bubble shows a word for it: 'image' becomes '图片',
  // while a text stays as it is.
  const shown = said.map(word => ({ image: '图片', voice: '语音' })[word] ?? word)
  for (const phone of [mine, theirs]) await eventually(() => bubbles(phone)).toEqual(shown)
  await isAtRest(mine)
  // Files that have arrived mustn't stay behind in the phone's list of uploads.
  expect(await mine.stored('uploadList')).toEqual([])
})
