import { expect } from 'vitest'
import { openApp, type App, type AppOptions } from './app'
import { patience } from './harness/patience'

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

/** Somebody without a phone says these things. Answers with their uuids. */
export const say = (app: App, username: string, list_id: number, contents: unknown[], more = {}): Promise<string[]> =>
  app.control('chat/say', { username, list_id, contents, ...more })

/** The bubbles from top to bottom: their texts, "图片" and "语音". */
export const bubbles = (app: App): Promise<string[]> =>
  app.page
    .locator('.page:not(.hidden) .entry .content > *')
    .evaluateAll(all => all.map(bubble => /图片|语音/.exec(bubble.ariaLabel ?? '')?.[0] ?? bubble.textContent))
