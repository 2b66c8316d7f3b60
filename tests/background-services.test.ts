/*
 * Checks two jobs that go on with no chat page open: finishing a picture's upload and reading out
 * a payment. Each test signs in at a fixed time, plants or triggers the event, lets time pass and
 * looks at what the phone requests.
 */
import { expect, test } from 'vitest'
import { openApp } from './app'

test('a picture that waits for its upload gets through, even when the app was reloaded before', async () => {
  const app = await openApp('', { signedIn: true, now: '2025-03-07T10:00:00+08:00' })
  await app.sees('为你推荐')
  // What a chat page leaves behind when it sends a picture.
  await app.page.evaluate(async () => {
    const opening = indexedDB.open('files', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('files')
    await new Promise(resolve => (opening.onsuccess = resolve))
    // The upload list holds only this key, so the blob must lie under the same 'file:1'.
    const keeping = opening.result.transaction('files', 'readwrite').objectStore('files').put(new Blob(['hello'], { type: 'image/png' }), 'file:1')
    await new Promise(resolve => (keeping.onsuccess = resolve))
    opening.result.close()
    const item = { uuid: 'm1', type: 'image', content: 'file:1', name: 'cat.png' }
    localStorage.setItem('uploadList', JSON.stringify([item]))
    localStorage.setItem('aa_m1_upload_status', '1')
  })
  await app.page.reload()
  await app.sees('为你推荐')
  await app.pass(3)
  const { fullurl } = await app.sends('imchat.Preload')
  // The folder is the date without leading zeros: 2025-03-07 gives 202537.
  expect(fullurl).toBe(`${app.origin}/storage/norvic/chat_uploads/202537/m1.png`)
  // This fetch runs outside the browser, so it must bring the world cookie itself.
  const stored = await fetch(String(fullurl), { headers: { cookie: `world=${app.world}` } })
  expect(await stored.text()).toBe('hello')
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
  // Order and repeats count: 30.05 becomes 3, ten, dot, 0, 5, then the coin.
  await expect.poll(() => clips).toEqual(['1', 'tts_3', 'tts_ten', 'tts_dot', 'tts_0', 'tts_5', 'VT'])
})
