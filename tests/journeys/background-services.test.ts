/*
 * Tests what the app does without being asked: finishing uploads, following a change of account in
 * another window, and playing sounds. The upload tests plant a waiting picture with `leavePicture`
 * and reload, so that the app finds it as it starts. The sound tests watch the requests for sound
 * files, and one of them also counts the playback inside the page.
 */
import { expect, test } from 'vitest'
import { heldReply, openApp, type App } from '../app'

/** What a chat page leaves behind when it sends a picture. */
function leavePicture(app: App): Promise<void> {
  // This function runs inside the page, so it can use nothing from the test's own scope.
  return app.page.evaluate(async () => {
    const opening = indexedDB.open('files', 1)
    // Runs only if the database doesn't exist yet in this version; otherwise the store of the app
    // is used as it is.
    opening.onupgradeneeded = () => opening.result.createObjectStore('files')
    await new Promise(resolve => (opening.onsuccess = resolve))
    const files = opening.result.transaction('files', 'readwrite').objectStore('files')
    files.put(new Blob(['hello'], { type: 'image/png' }), 'file:1')
    // The picture must be stored for good before the list below refers to it by its key `file:1`.
    await new Promise(resolve => (files.transaction.oncomplete = resolve))
    opening.result.close()
    localStorage.setItem('uploadList', JSON.stringify([{ uuid: 'm1', type: 'image', content: 'file:1', name: 'cat.png' }]))
    localStorage.setItem('aa_m1_upload_status', '1')
  })
}

test('a picture that waits for its upload gets through, even when the app was closed before', async () => {
  const app = await openApp('', { signedIn: true, now: '2025-03-07T10:00:00+08:00' })
  await app.sees('为你推荐')
  await leavePicture(app)
  // A reload keeps the session storage, which closing the app would not, so this entry is taken
  // out by hand.
  await app.page.evaluate(() => sessionStorage.removeItem('visiting'))
  await app.page.reload()
  const { fullurl } = await app.sends('imchat.Preload')
  // Month and day stand without leading zeros: 2025, 3 and 7 give `202537`. The file is named
  // after the entry's uuid, not after `cat.png`.
  expect(fullurl).toBe(`${app.origin}/storage/norvic/chat_uploads/202537/m1.png`)
  const stored = await fetch(String(fullurl), { headers: { cookie: `world=${app.world}` } })
  expect(await stored.text()).toBe('hello')
})

test('a second window neither throws away a picture that is on its way, nor sends it once more', async () => {
  const credentials = heldReply()
  const app = await openApp('', { signedIn: true, replies: { 'imchat.sample': credentials } })
  await app.sees('为你推荐')
  await leavePicture(app)
  await app.page.reload()
  // The first window is now in the middle of its upload, and the held reply keeps it there while
  // the second one starts.
  await app.sends('imchat.sample')
  const other = await app.secondWindow()
  await other.sees('为你推荐')
  expect(await other.page.evaluate(() => localStorage.getItem('uploadList'))).toContain('m1')
  credentials.release()
  await app.sends('imchat.Preload')
  expect(other.sent('imchat.sample')).toEqual([])
})

test('when another window changes the account, this one shows nothing more of the former person', async () => {
  const app = await openApp('/pages/user/address/list', { signedIn: true })
  await app.arrives('/pages/user/address/list')
  const other = await app.secondWindow()
  const { token } = await app.control<{ token: string }>('session', { username: 'lisi2024' })
  // The browser reports a storage change only to the other windows of the same origin, so the
  // write has to happen in `other` for `app` to hear of it.
  await other.page.evaluate(text => localStorage.setItem('token', text), JSON.stringify(token))
  await app.arrives('/pages/index/index')
  await expect.poll(() => app.page.evaluate(() => localStorage.getItem('userInfo'))).toContain('lisi2024')
})

test('a flood of messages fetches each notice sound once, and plays one sound at a time', async () => {
  const app = await openApp('', { signedIn: true })
  const fetched: string[] = []
  app.page.on('request', request => void (request.url().includes('/imgs/voice/') && fetched.push(request.url().split('/').at(-1)!)))
  let flood: ((from: number) => void) | undefined
  await app.sees('为你推荐')
  // Only sockets opened after this call are caught, hence the reload below. The page's connection
  // then sets `flood`.
  await app.page.routeWebSocket(/identify=chat/, socket => {
    flood = from => {
      for (let count = from; count < from + 200; count++) {
        socket.send(JSON.stringify({ data: { type: 'chat_num', message: { chat_num: count, baru_num: count } } }))
      }
    }
  })
  await app.page.reload()
  await expect.poll(() => flood).toBeDefined()
  // Browsers may keep a page silent until somebody touches it, and the reload has made this a new
  // page.
  await app.tap('为你推荐')
  // The handle points to the living object in the page, so each `jsonValue()` reads the counts as
  // they are then.
  const sounds = await app.page.evaluateHandle(() => {
    const counts = { playing: 0, most: 0, ended: 0 }
    const { start } = AudioBufferSourceNode.prototype
    AudioBufferSourceNode.prototype.start = function () {
      counts.most = Math.max(counts.most, ++counts.playing)
      this.addEventListener('ended', () => Object.assign(counts, { playing: counts.playing - 1, ended: counts.ended + 1 }))
      start.call(this)
    }
    return counts
  })
  // Empties the very array that the listener fills, so that only requests from the flood onwards
  // count.
  fetched.length = 0
  for (const round of [1, 2]) {
    flood!(round * 1000)
    // One sound must have ended after the first round and three after the second, so the second
    // round has to play something too.
    await expect.poll(async () => (await sounds.jsonValue()).ended, { timeout: 8000 }).toBeGreaterThanOrEqual(round * 2 - 1)
  }
  expect(fetched).toEqual(['chat.mp3', 'circle.mp3'])
  expect((await sounds.jsonValue()).most).toBe(1)
})

test('a shop owner hears a payment that comes in', async () => {
  const app = await openApp('', { signedIn: 'lisi2024', now: '2025-03-07T10:00:00+08:00' })
  await app.sees('为你推荐')
  const clips: string[] = []
  app.page.on('request', request => {
    const clip = /\/static\/video\/(.+)\.mp3$/.exec(request.url())?.[1]
    if (clip) clips.push(clip)
  })
  await app.control('payment', { username: 'lisi2024', amount: '30.05', coin: 'VT' })
  await app.pass(3)
  // The amount 30.05 is read out as 3, ten, dot, 0, 5, with clip `1` before it and the coin after
  // it.
  await expect.poll(() => clips).toEqual(['1', 'tts_3', 'tts_ten', 'tts_dot', 'tts_0', 'tts_5', 'VT'])
})
