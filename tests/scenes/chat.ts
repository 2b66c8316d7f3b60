import { expect } from 'vitest'
import { openApp, type App, type AppOptions } from '../app'
import { patience } from '../harness/patience'

export const withLisi = '/pages/user/group_chat/message?user_id=8&list_id=31'
export const withZhangsan = '/pages/user/group_chat/message?user_id=7&list_id=31'
export const groupPage = (list_id: number): string => `/pages/user/group_chat/group/group_message?list_id=${list_id}`

export const eventually = <Value>(read: () => Value | Promise<Value>) => expect.poll(read, { timeout: patience })

export async function connected(app: App, username = 'zhangsan1'): Promise<void> {
  await eventually(async () => (await app.control<{ connected: string[] }>('gateway')).connected).toContain(username)
}

/** Opens a page of the chat, and waits until the gateway knows the phone. */
export async function openChat(route: string, options: AppOptions = {}): Promise<App> {
  const app = await openApp(route, { signedIn: true, ...options })
  await connected(app, typeof options.signedIn === 'string' ? options.signedIn : undefined)
  await app.page.locator('.chat-scroller, .white-page').first().waitFor()
  return app
}

export async function write(app: App, text: string): Promise<void> {
  await app.type('输入消息', text)
  await app.tap('发送')
}

export async function sendPictures(app: App, count = 1): Promise<void> {
  await app.tap('更多')
  await app.choosePictures('图片 / 拍摄', count)
}

/** Says something of so many seconds. The phone must be opened with `microphone` and `now`. */
export async function speak(app: App, seconds: number): Promise<void> {
  await app.tap('语音')
  const finger = await app.hold('按住 说话')
  await app.sees('松开 结束')
  await app.pass(seconds)
  await finger.release()
  await app.tap('键盘')
}

/** What the server has of a conversation, the oldest first: texts, the kinds of the rest, and "empty" for media without their file. */
export async function onServer(app: App, list_id = 31): Promise<string[]> {
  const { list } = await (await app.person('lisi2024')).call('imchat.messageListChat_V2', { list_id, page_size: 500 })
  return list.map(({ type, msg }) => (type === 'text' ? String(msg.content) : msg.content ? type : 'empty')).reverse()
}

/** Somebody without a phone says these things. Answers with their uuids. */
export const say = (app: App, username: string, list_id: number, contents: unknown[], more = {}): Promise<string[]> =>
  app.control('chat/say', { username, list_id, contents, ...more })

/** The bubbles from top to bottom: their texts, "图片" and "语音". */
export const bubbles = (app: App): Promise<string[]> =>
  app.page
    .locator('.page:not(.hidden) .entry .content > *')
    .evaluateAll(all => all.map(bubble => /图片|语音/.exec(bubble.ariaLabel ?? '')?.[0] ?? bubble.textContent))

/** The outbox pauses before it posts again: the clock runs fast until the server has exactly this. */
export const arrive = (app: App, messages: string[], list_id?: number) =>
  expect.poll(() => app.pass(0.5).then(() => onServer(app, list_id)), { interval: 100, timeout: 20_000 }).toEqual(messages)
