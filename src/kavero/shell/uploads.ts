import { shallowReactive } from 'vue'
import { holdSession } from '@/kavero/request'
import type { ServerNumber } from '@/records/reply'
import { uploadPrefix, type UploadItem } from '@/records/storage'
import { forgetFile, keepFile, readFile } from '@/runtime/device/files'
import { getStorage, removeStorage, setStorage, storageKeys } from '@/runtime/device/storage'
import { pause } from '@/runtime/device/pause'
import { doAlone } from '@/runtime/device/windows'
import { noteFailure } from '@/runtime/network/faults'
import { showToast } from '@/runtime/screen/feedback'
import { isSignedInAs, seemsSignedIn } from './sender'
import { deliverFile, RefusedFile } from './upload-routes'

/** The states of an item, as the storage writes them. "failed" is tried again by itself, "refused" at a tap; "gone" has lost its file. */
const statuses = { waiting: 0, uploading: 1, done: 2, failed: -1, gone: -2, refused: -3 } as const

export type UploadState = keyof typeof statuses

export type UploadDetails = Omit<UploadItem, 'content' | 'name' | 'user_id'> & { file: Blob; name?: string }

export interface Upload {
  state: UploadState
  /** Once it is done: the file's address on the server. Empty when the server didn't name one. */
  url: string
  /** Of a document, as the server words it. */
  size?: ServerNumber
  /** How much of it has left this window. */
  percent?: number
}

const pauseAfterFailure = 5000
const rememberedAddresses = 100
const timeToSpread = 200

const statusKey = (uuid: string) => `aa_${uuid}_upload_status` as const
const failtimeKey = (uuid: string) => `aa_${uuid}_upload_failtime` as const
const ownKey = (uuid: string) => `${uploadPrefix}${uuid}` as const
const droppedKeys = () => storageKeys(uploadPrefix).filter(key => getStorage(key) === null)

/** The list, whatever another window has just made of it. */
function queue(): UploadItem[] {
  const listed = (getStorage('uploadList') ?? []).filter(({ uuid }) => getStorage(ownKey(uuid)) !== null)
  const own = storageKeys(uploadPrefix).flatMap(key => getStorage(key) ?? [])
  return [...listed, ...own.filter(({ uuid }) => !listed.some(item => item.uuid === uuid))]
}

export const queuedUpload = (uuid: string): UploadItem | undefined => queue().find(item => item.uuid === uuid)
const isQueued = (uuid: string): boolean => queuedUpload(uuid) !== undefined

function stateOf(uuid: string): UploadState {
  const status = getStorage(statusKey(uuid))
  return (Object.keys(statuses) as UploadState[]).find(state => statuses[state] === status) ?? 'waiting'
}

const shown = shallowReactive(new Map<string, Upload>())

/** How far a message's file has come; undefined when the queue knows nothing of it. Templates and watchers follow it. */
export const uploadOf = (uuid: string): Upload | undefined => shown.get(uuid)

/** The storage holds the truth, since other windows work on the queue too. */
export function showUploads(): void {
  const uploads = new Map<string, Upload>(droppedKeys().map(key => [key.slice(uploadPrefix.length), { state: 'done', url: '' }]))
  for (const { uuid } of queue()) uploads.set(uuid, { state: stateOf(uuid), url: '' })
  for (const { uuid, content, size } of getStorage('videoImg') ?? []) uploads.set(uuid, { state: 'done', url: content, size })
  for (const [uuid, { state }] of shown) if (!uploads.has(uuid) && state !== 'done') shown.delete(uuid)
  for (const [uuid, upload] of uploads) if (shown.get(uuid)?.state !== upload.state) shown.set(uuid, upload)
}

function setState(uuid: string, state: UploadState): void {
  if (!isQueued(uuid)) return
  if (state === 'failed') setStorage(failtimeKey(uuid), Date.now())
  setStorage(statusKey(uuid), statuses[state])
  showUploads()
}

/** A file is sent only in the name of its sender: while somebody else is signed in, it waits. */
function isSendersTurn({ user_id }: UploadItem): boolean {
  return user_id === undefined ? Boolean(getStorage('token')) : seemsSignedIn(user_id)
}

/** "uploading" is due as well: when no window is at it, a reload has cut it off. */
function isDue(item: UploadItem): boolean {
  const state = stateOf(item.uuid)
  if (state === 'done' || state === 'gone' || state === 'refused' || !isSendersTurn(item) || !isQueued(item.uuid)) return false
  return state !== 'failed' || Date.now() - (getStorage(failtimeKey(item.uuid)) ?? 0) > pauseAfterFailure
}

function setProgress(uuid: string, percent: number): void {
  const upload = shown.get(uuid)
  if (upload?.state === 'uploading' && upload.percent !== percent) shown.set(uuid, { ...upload, percent })
}

async function upload(item: UploadItem, isAlone: () => boolean): Promise<void> {
  const { uuid, content } = item
  const isSameSession = holdSession()
  setState(uuid, 'uploading')
  try {
    const file = await readFile(content)
    if (!isSameSession()) return setState(uuid, 'waiting')
    if (!file) {
      // Another window may have just sent it, and the news of that takes a moment.
      await pause(timeToSpread)
      if (!isQueued(uuid)) return showUploads()
      setState(uuid, 'gone')
      return showToast('文件已不存在，发送失败')
    }
    const isWanted = () => isAlone() && isSameSession() && isQueued(uuid)
    const { url, size } = await deliverFile(item, file, isWanted, percent => setProgress(uuid, percent))
    setStorage('videoImg', [...(getStorage('videoImg') ?? []), { uuid, content: url, size }].slice(-rememberedAddresses))
    setState(uuid, 'done')
  } catch (error) {
    if (!isAlone()) return
    // A bad line passes, and so does a fit of the phone's store of files. A fault of the app's own would turn for ever.
    const isRefused = error instanceof RefusedFile
    if (!isRefused && (error instanceof DOMException || !noteFailure(error))) return setState(uuid, 'failed')
    setState(uuid, 'refused')
    const reason = isRefused ? error.message : '应用出错了'
    showToast(reason ? `有消息未发送：${reason}` : '有消息未发送')
  }
}

function start(item: UploadItem): void {
  void doAlone(`upload ${item.uuid}`, async isAlone => {
    if ((item.user_id === undefined || (await isSignedInAs(item.user_id))) && isDue(item)) await upload(item, isAlone)
  })
}

/** Keeps a message's file on the device, for `queueUpload`. */
export function keepForUpload({ file, ...details }: UploadDetails, user_id: ServerNumber): UploadItem {
  const content = keepFile(file)
  // A recording has no name of its own.
  const name = details.name || (details.type === 'voice' ? `${content}.mp3` : content)
  return { ...details, name, content, user_id }
}

/**
 * The server joins file and message by their uuid: a picture, voice or video is queued only once the server has its message.
 * A document goes first, since its message names the address.
 */
export function queueUpload(item: UploadItem): void {
  // A slow window may hear of the message when its file has been sent and dropped.
  if (!isQueued(item.uuid) && getStorage(ownKey(item.uuid)) !== null) {
    setStorage('uploadList', [...queue(), item])
    setStorage(ownKey(item.uuid), item)
  }
  showUploads()
  start(item)
}

export function retryUpload(uuid: string): void {
  const item = queuedUpload(uuid)
  if (!item || stateOf(uuid) !== 'refused') return
  setState(uuid, 'waiting')
  start(item)
}

/** Takes a file off the queue and off the device. */
export function dropUpload({ uuid, content }: UploadItem): void {
  setStorage(ownKey(uuid), null)
  setStorage('uploadList', queue().filter(item => item.uuid !== uuid))
  removeStorage(statusKey(uuid))
  removeStorage(failtimeKey(uuid))
  showUploads()
  void forgetFile(content).catch(() => {})
}

let droppedBefore: string[] = []

/** By the next pass, no window still writes back a list that has a dropped file. */
function forgetDropped(): void {
  const dropped = droppedKeys()
  for (const key of dropped) if (droppedBefore.includes(key)) removeStorage(key)
  droppedBefore = dropped
}

/** One pass over the queue of chat media: drops what has arrived, and starts what waits. */
export function uploadFile(): void {
  for (const item of queue()) {
    if (stateOf(item.uuid) === 'done') dropUpload(item)
    else if (isDue(item)) start(item)
  }
  if (storageKeys(uploadPrefix).length) setStorage('uploadList', queue())
  forgetDropped()
  showUploads()
}
