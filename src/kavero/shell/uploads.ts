import { shallowReactive } from 'vue'
import { holdSession } from '@/kavero/request'
import type { UploadItem } from '@/records/storage'
import { showToast } from '@/runtime/feedback'
import { forgetFile, keepFile, readFile } from '@/runtime/files'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'
import { doAlone } from '@/runtime/windows'
import { deliverFile } from './upload-routes'

/** The states of an item, as the storage writes them. "failed" is tried again by itself; "gone" has lost its file. */
const statuses = { waiting: 0, uploading: 1, done: 2, failed: -1, gone: -2 } as const

export type UploadState = keyof typeof statuses

export type UploadDetails = Omit<UploadItem, 'content' | 'name' | 'user_id'> & { name?: string }

export interface Upload {
  state: UploadState
  /** Once it is done: the file's address on the server. Empty when the server didn't name one. */
  url: string
}

const pauseAfterFailure = 5000
const rememberedAddresses = 100

const statusKey = (uuid: string) => `aa_${uuid}_upload_status` as const
const failtimeKey = (uuid: string) => `aa_${uuid}_upload_failtime` as const
const queue = (): UploadItem[] => getStorage('uploadList') ?? []
const isQueued = (uuid: string): boolean => queue().some(item => item.uuid === uuid)

function stateOf(uuid: string): UploadState {
  const status = getStorage(statusKey(uuid))
  return (Object.keys(statuses) as UploadState[]).find(state => statuses[state] === status) ?? 'waiting'
}

const shown = shallowReactive(new Map<string, Upload>())

/** How far a message's file has come; undefined when the queue knows nothing of it. Templates and watchers follow it. */
export const uploadOf = (uuid: string): Upload | undefined => shown.get(uuid)

/** The storage holds the truth, since other windows work on the queue too. */
function showStates(): void {
  const uploads = new Map<string, Upload>(queue().map(({ uuid }) => [uuid, { state: stateOf(uuid), url: '' }]))
  for (const { uuid, content } of getStorage('videoImg') ?? []) uploads.set(uuid, { state: 'done', url: content })
  for (const [uuid, { state }] of shown) if (!uploads.has(uuid) && state !== 'done') shown.delete(uuid)
  for (const [uuid, upload] of uploads) if (shown.get(uuid)?.state !== upload.state) shown.set(uuid, upload)
}

function setState(uuid: string, state: UploadState): void {
  if (!isQueued(uuid)) return
  if (state === 'failed') setStorage(failtimeKey(uuid), Date.now())
  setStorage(statusKey(uuid), statuses[state])
  showStates()
}

/** A file is sent only in the name of its sender: while somebody else is signed in, it waits. */
function isSendersTurn({ user_id }: UploadItem): boolean {
  return Boolean(getStorage('token')) && (user_id === undefined || String(user_id) === String(getStorage('userInfo')?.id))
}

/** "uploading" is due as well: when no window is at it, a reload has cut it off. */
function isDue(item: UploadItem): boolean {
  const state = stateOf(item.uuid)
  if (state === 'done' || state === 'gone' || !isSendersTurn(item) || !isQueued(item.uuid)) return false
  return state !== 'failed' || Date.now() - (getStorage(failtimeKey(item.uuid)) ?? 0) > pauseAfterFailure
}

async function upload(item: UploadItem): Promise<void> {
  const { uuid, content } = item
  const isSameSession = holdSession()
  setState(uuid, 'uploading')
  try {
    const file = await readFile(content)
    if (!isSameSession()) return setState(uuid, 'waiting')
    if (!file) {
      setState(uuid, 'gone')
      return showToast('文件已不存在，发送失败')
    }
    const url = await deliverFile(item, file, () => isSameSession() && isQueued(uuid))
    setStorage('videoImg', [...(getStorage('videoImg') ?? []), { uuid, content: url }].slice(-rememberedAddresses))
    setState(uuid, 'done')
  } catch {
    setState(uuid, 'failed')
  }
}

function start(item: UploadItem, messageSent?: Promise<unknown>): void {
  void doAlone(`upload ${item.uuid}`, async () => {
    await messageSent?.catch(() => {})
    if (isDue(item)) await upload(item)
  })
}

/**
 * Keeps a message's file on the device and queues its upload. The server joins the two by their uuid, so the upload
 * starts the moment that `messageSent` has ended, and not before.
 */
export function queueUpload(file: Blob, details: UploadDetails, messageSent?: Promise<unknown>): UploadItem {
  const content = keepFile(file)
  // A recording has no name of its own.
  const name = details.name || (details.type === 'voice' ? `${content}.mp3` : content)
  const item = { ...details, name, content, user_id: getStorage('userInfo')?.id }
  requeueUpload(item, messageSent)
  return item
}

/** Takes a file off the queue, as when its message was refused. It stays on the device for `requeueUpload`. */
export function unqueueUpload(uuid: string): void {
  setStorage('uploadList', queue().filter(item => item.uuid !== uuid))
  removeStorage(statusKey(uuid))
  removeStorage(failtimeKey(uuid))
  showStates()
}

export function requeueUpload(item: UploadItem, messageSent?: Promise<unknown>): void {
  unqueueUpload(item.uuid)
  setStorage('uploadList', [...queue(), item])
  showStates()
  start(item, messageSent)
}

/** Takes a file off the queue and off the device. */
export function dropUpload({ uuid, content }: UploadItem): void {
  unqueueUpload(uuid)
  void forgetFile(content).catch(() => {})
}

/** One pass over the queue of chat media: drops what has arrived, and starts what waits. */
export function uploadFile(): void {
  for (const item of queue()) {
    if (stateOf(item.uuid) === 'done') dropUpload(item)
    else if (isDue(item)) start(item)
  }
  showStates()
}
