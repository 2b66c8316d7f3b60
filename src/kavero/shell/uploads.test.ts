/*
 * Sends files through the upload queue to a local HTTP server that runs the sample server's
 * request handler, and checks both ends. Before each test the clock is set, a session is opened,
 * empty messages are posted for the files to join, and the queue's module is imported afresh. A
 * test then fills the stored list or calls the queue, runs passes with `uploadFile`, and waits:
 * `becomes` follows the status in the device's storage, `arrived` the files that the server has
 * joined. The session and the messages have to exist before a pass, or the item waits or is
 * refused.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setImmediate as nextTurn } from 'node:timers/promises'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { postMessage } from '../../../sample-server/chat/messages'
import { chatsOf } from '../../../sample-server/chat/state'
import { answerRequest } from '../../../sample-server/index'
import { usersOf } from '../../../sample-server/people/users'
import { chatFileArrived, uploadsOf, type ChatFile } from '../../../sample-server/uploads/uploads'
import { worldNamed } from '../../../sample-server/worlds'
import type { UploadItem } from '@/records/storage'
import { getStorage, setStorage, storageKeys } from '@/runtime/device/storage'
import { silentPhone } from '../../../tests/harness/silent-phone'
import type * as uploads from './uploads'

/*
 * The queue in front of the sample server itself. The browser's storage is stood in for, and its upload; files
 * come as "data:" addresses, which need no device to keep them.
 */
const network = globalThis.fetch
/**
 * Twelve base64 characters with one padding sign make 3 × 3 − 1 = 8 bytes, the `filesize` expected
 * below.
 */
const content = 'data:image/png;base64,iVBORw0KGgo='
const voice: UploadItem = { uuid: 'v1', type: 'voice', content, name: '_doc/1.amr.mp3', voice_time: 4 }
const video: UploadItem = { uuid: 'v2', type: 'video', content, name: 'holiday.mp4', width: 720, height: 1280 }

let server: Server
let origin: string
/** What the network loses on its way to the server. */
let lost: RegExp | undefined
let queue: typeof uploads
/**
 * Gathers the headers of all uploads and is not emptied between tests, so a name holds the value
 * that was set last.
 */
const fileHeaders: Record<string, string> = {}
/** The files that the server has joined to their messages. */
const joined = new Map<string, ChatFile>()
chatFileArrived.on((_, { uuid, file }) => joined.set(uuid, file))

/**
 * Does the work of XMLHttpRequest with `fetch`. Nothing here calls a handler on `upload`, so no
 * progress is reported. An answer with an error status still ends in `onload`, as in a browser;
 * `onerror` is for a request that got no answer.
 */
class FileRequest {
  upload = {}
  status = 0
  responseText = ''
  onload = () => {}
  onerror = () => {}
  private method = ''
  private url = ''
  private readonly headers: Record<string, string> = {}
  open(method: string, url: string) {
    // `private` holds for the type checker alone, so this fills the two fields of the same names.
    Object.assign(this, { method, url })
  }
  setRequestHeader(name: string, value: string) {
    fileHeaders[name] = this.headers[name] = value
  }
  send(body: Blob | FormData) {
    // `fetch` is looked up at the time of the call, so uploads pass through the stub too and can
    // be lost by `lost`.
    fetch(this.url, { method: this.method, body, headers: this.headers })
      .then(async answer => {
        this.status = answer.status
        this.responseText = await answer.text()
        this.onload()
      })
      .catch(() => this.onerror())
  }
}

beforeAll(async () => {
  server = createServer((request, response) => void answerRequest(request, response, () => response.writeHead(404).end()))
  // Port 0 lets the system pick a free one, so the origin is known only once the server listens.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => void server.close())

/**
 * The environment is set before the import, for modules that read it while they load. The reset
 * gives the queue a new `shown` map and a new `droppedBefore`, as after a reload; what is in the
 * storage stays. `settings` win over the two addresses.
 */
async function start(settings: Record<string, string> = {}): Promise<void> {
  const all = { VITE_BASE_URL: origin, VITE_STORAGE_URL: `${origin}/storage`, ...settings }
  for (const [name, value] of Object.entries(all)) vi.stubEnv(name, value)
  vi.resetModules()
  queue = await import('./uploads')
}

function postEmpty(uuid: string): void {
  const world = worldNamed()
  postMessage(world, chatsOf(world).conversations.get(31)!, { senderId: 7, kind: 'image', content: '', uuid })
}

beforeEach(async () => {
  silentPhone()
  lost = undefined
  // The file's own data address gets through even when `lost` matches everything: the sending is
  // to fail, not the reading. `network` was taken before the stub, so the call doesn't come back
  // here.
  vi.stubGlobal('fetch', (address: string | Request, options?: RequestInit) =>
    address !== content && lost?.test(address instanceof Request ? address.url : address)
      ? Promise.reject(new TypeError('offline'))
      : network(address, options),
  )
  vi.stubGlobal('XMLHttpRequest', FileRequest)
  // Only `Date` stands still. Timers stay real, since the queue's pause, `vi.waitFor` and the
  // server need them to run.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.parse('2025-03-07T10:00:00') })
  const world = worldNamed()
  // `voice` and `video` name no user, and such items are due only while there is a token.
  setStorage('token', world.openSession(usersOf(world)[0]!))
  joined.clear()
  // "q0" and "q1" are left out on purpose: the test of refused files needs uuids without a
  // message.
  for (const uuid of ['v1', 'v2', 'd1', 'f1', 'r1', 'r2', 'o1']) postEmpty(uuid)
  await start()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

const statusOf = (uuid: string) => getStorage(`aa_${uuid}_upload_status`)
const becomes = (uuid: string, status: number) => vi.waitFor(() => expect(statusOf(uuid)).toBe(status))
/**
 * Throws, and so is tried again, until the server has reported the file. That can be earlier than
 * the status "done", which waits for the answer to get back.
 */
const arrived = (uuid: string) =>
  vi.waitFor(() => {
    const file = joined.get(uuid)
    expect(file).toBeDefined()
    return file!
  })

test('chat media reach the object storage, are announced with their message, and leave the queue', async () => {
  setStorage('uploadList', [voice, video])
  queue.uploadFile()
  // Both items are still due at this second pass, as just "done", "gone" and "refused" rule an
  // item out for good.
  queue.uploadFile()
  expect(await arrived('v1')).toMatchObject({ voice_time: 4, width: 0, filename: voice.name })
  const { fullurl, ...file } = await arrived('v2')
  expect(file).toMatchObject({ voice_time: 0, width: 720, height: 1280 })
  // The folder is the date of the fixed clock without leading zeros: 2025, 3, 7.
  expect(fullurl).toBe(`${origin}/storage/norvic/chat_uploads/202537/v2.mp4`)
  expect(Buffer.from(await (await network(fullurl)).arrayBuffer()).toString('base64')).toBe('iVBORw0KGgo=')
  await Promise.all([becomes('v1', 2), becomes('v2', 2)])

  // A finished item stays listed until the next pass, which drops it together with its status.
  expect(getStorage('uploadList')).toHaveLength(2)
  queue.uploadFile()
  expect(getStorage('uploadList')).toEqual([])
  expect(statusOf('v1')).toBeUndefined()
  // `showUploads` keeps entries that are done, so a message still finds its address after the item
  // has left the queue.
  expect(queue.uploadOf('v2')).toEqual({ state: 'done', url: fullurl })
})

test('without object storage they go straight to the server', async () => {
  await start({ VITE_USE_OSS_UPLOAD: '0' })
  setStorage('uploadList', [{ ...voice, uuid: 'd1' }])
  queue.uploadFile()
  const { fullurl, ...file } = await arrived('d1')
  expect(file).toMatchObject({ voice_time: 4, width: 0, height: 0, filesize: 8 })
  expect((await network(fullurl)).status).toBe(200)
  expect(fileHeaders.token).toBe(getStorage('token'))
  await becomes('d1', 2)
})

// The second pattern lets the file through and loses just the request that announces it, so the
// whole delivery has to be repeatable.
test.each([
  ['without network', /./],
  ['when only the news of it was lost', /preload$/i],
])('a failed upload is tried again after five seconds, also %s', async (_name, onItsWay) => {
  setStorage('uploadList', [{ ...voice, uuid: 'f1' }])
  lost = onItsWay
  queue.uploadFile()
  await becomes('f1', -1)
  lost = undefined
  const failure = getStorage('aa_f1_upload_failtime')!
  // The pause must be exceeded: after 4900 ms the item isn't due, nor would it be at exactly 5000,
  // but at 5001 it is. The network is back already, so the clock alone holds the item.
  vi.setSystemTime(failure + 4900)
  queue.uploadFile()
  expect(statusOf('f1')).toBe(-1)
  vi.setSystemTime(failure + 5001)
  queue.uploadFile()
  await becomes('f1', 2)
  await arrived('f1')
})

test('an upload that a reload cut off starts again, and a file that is gone fails visibly', async () => {
  setStorage('uploadList', [{ ...voice, uuid: 'r1' }, { ...voice, uuid: 'r2', content: 'blob:http://gone/1' }])
  // Status 1 with no window at work is what a reload leaves behind; `isDue` lets it start again.
  setStorage('aa_r1_upload_status', 1)
  queue.uploadFile()
  await arrived('r1')
  await vi.waitFor(() => expect(queue.uploadOf('r2')?.state).toBe('gone'))
  // Imported here, after the reset in `start`, to get the same copy of the module that the queue
  // writes its toast to.
  expect((await import('@/runtime/screen/feedback')).feedback.toast?.title).toBe('文件已不存在，发送失败')
  expect(joined.has('r2')).toBe(false)
})

test('nobody is told that a file is gone when another window has just sent it', async () => {
  const { feedback } = await import('@/runtime/screen/feedback')
  const sent = { ...voice, content: 'blob:http://gone/2' }
  queue.queueUpload(sent)
  await becomes('v1', 1)
  // Plays the other window: the drop falls into the 200 ms that the upload waits after it found no
  // file.
  queue.dropUpload(sent)
  await vi.waitFor(() => expect(queue.uploadOf('v1')?.state).toBe('done'))
  // The drop itself already shows "done". The upload's second look comes later, and 400 ms leave
  // time for it to go wrong.
  await new Promise(resolve => setTimeout(resolve, 400))
  expect([feedback.toast?.title, statusOf('v1')]).toEqual([undefined, undefined])
})

test('a window that writes back an older list loses no file, and sends none again', async () => {
  const listBefore = getStorage('uploadList') ?? []
  queue.queueUpload(voice)
  const listThen = getStorage('uploadList')!
  // The older list lacks the file, but its own key still holds the item, and `queue` adds it back
  // from there.
  setStorage('uploadList', listBefore)
  await arrived('v1')
  await becomes('v1', 2)
  queue.uploadFile()
  joined.clear()
  // Now the list names a file that was sent. Its own key is null since the drop, which hides it
  // from `queue`.
  setStorage('uploadList', listThen)
  // This pass writes the list without the file first and removes the null mark after that, as the
  // pass before had seen the mark already. The other way round the file would be queued again.
  queue.uploadFile()
  await nextTurn()
  expect([getStorage('uploadList'), statusOf('v1'), joined.size]).toEqual([[], undefined, 0])
  queue.uploadFile()
  expect(storageKeys('chatUpload_')).toEqual([])
})

test.each([
  ['through the storage', '1'],
  ['straight to it', '0'],
])('a file that the server refuses, sent %s, stays on the device and goes again only when asked to', async (_name, VITE_USE_OSS_UPLOAD) => {
  await start({ VITE_USE_OSS_UPLOAD })
  const uuid = `q${VITE_USE_OSS_UPLOAD}`
  queue.queueUpload({ ...voice, uuid })
  // The server has no message with this uuid yet, so it refuses the file.
  await becomes(uuid, -3)
  postEmpty(uuid)
  // A minute is far beyond the pause after a failure, and the message exists by now; still a
  // refused item doesn't start by itself.
  vi.setSystemTime(Date.now() + 60_000)
  queue.uploadFile()
  await nextTurn()
  expect(queue.uploadOf(uuid)?.state).toBe('refused')
  queue.retryUpload(uuid)
  await arrived(uuid)
})

test("a file is never sent in somebody else's name: it waits for its sender", async () => {
  const senders = getStorage('token')!
  const { id } = usersOf(worldNamed())[0]!
  setStorage('userInfo', { id })
  const { watchStorage } = await import('@/runtime/device/storage')
  // Signs somebody else in at the moment the upload begins. It stops watching first, or the
  // sender's later attempt would be interrupted in the same way.
  const stop = watchStorage('aa_o1_upload_status', () => {
    stop()
    setStorage('token', 'another')
    setStorage('userInfo', { id: 2 })
  })
  queue.queueUpload(queue.keepForUpload({ file: new Blob(['hello']), uuid: 'o1', type: 'image', name: 'cat.png' }, id))
  await vi.waitFor(() => expect(getStorage('token')).toBe('another'))
  await vi.waitFor(() => expect(statusOf('o1')).not.toBe(1))
  vi.setSystemTime(Date.now() + 60_000)
  queue.uploadFile()
  await nextTurn()
  // Waiting (0) and failed (−1) are both fine here; uploading (1) and done (2) are not.
  expect(statusOf('o1')).toBeLessThan(1)

  setStorage('token', senders)
  setStorage('userInfo', { id })
  queue.uploadFile()
  await arrived('o1')
})

test('the object storage takes no file without valid credentials', async () => {
  const { storeObject } = await import('@/runtime/network/object-storage')
  const world = worldNamed()
  // The space and the umlaut can't stand in an address as they are, yet the key has to come back
  // unchanged.
  const upload = { bucket: `${origin}/storage`, region: 'us-east-1', file: new Blob(['x']), folder: 'a/', name: 'ü b.txt' }
  const credentials = uploadsOf(world).openStorage(world.now())
  expect(await storeObject({ ...upload, credentials })).toMatchObject({ key: 'a/ü b.txt' })
  // Each set differs from the accepted one in a single respect: the secret, the token, or the time
  // it was opened, 3600 earlier.
  const wrong = [
    { ...credentials, accessKeySecret: 'guessed' },
    { ...credentials, securityToken: 'guessed' },
    uploadsOf(world).openStorage(world.now() - 3600),
  ]
  for (const credentials of wrong) await expect(storeObject({ ...upload, credentials })).rejects.toThrow('403')
})
