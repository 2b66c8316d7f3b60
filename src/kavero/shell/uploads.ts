import { API_URL, STORAGE_REGION, STORAGE_URL, use_oss_upload } from '@/config'
import { $http } from '@/kavero/request'
import type { ApiReply } from '@/records/reply'
import type { UploadItem } from '@/records/storage'
import { forgetFile, readFile } from '@/runtime/files'
import { uploadFile as postFile } from '@/runtime/http'
import { storeObject } from '@/runtime/object-storage'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'

const uploading = 1
const done = 2
const failed = -1
const pauseAfterFailure = 5000

const statusKey = (uuid: string) => `aa_${uuid}_upload_status` as const
const failtimeKey = (uuid: string) => `aa_${uuid}_upload_failtime` as const

/** The uploads of this run. Any other item that is "uploading" was cut off by a reload, and waits again. */
const underWay = new Set<string>()

/** Year, month and day without leading zeros: the folder of today's uploads. */
function fileDate(): string {
  const today = new Date()
  return `${today.getFullYear()}${today.getMonth() + 1}${today.getDate()}`
}

async function sendToStorage(item: UploadItem, file: Blob): Promise<void> {
  const { uuid, type, name } = item
  const credentials = await $http('imchat.sample', {}, '', false)
  if (credentials.code !== 1 || !credentials.data) throw new Error(credentials.msg)
  const extension = name.slice(name.lastIndexOf('.') + 1)
  const { key, url } = await storeObject({
    bucket: STORAGE_URL,
    region: STORAGE_REGION,
    credentials: credentials.data,
    file,
    folder: `norvic/chat_uploads/${fileDate()}/`,
    name: `${uuid}.${extension}`,
  })
  const { code } = await $http(
    'imchat.Preload',
    {
      uuid,
      width: type === 'video' ? (item.width ?? 0) : 0,
      height: type === 'video' ? (item.height ?? 0) : 0,
      voice_time: type === 'voice' ? (item.voice_time ?? 0) : 0,
      url: key,
      filename: name,
      filesize: item.size,
      houzhui: extension,
      fullurl: url,
    },
    '',
    false,
  )
  // Until the server has heard of the file, its message stays empty.
  if (code === -1) throw new Error('the file was stored, but not announced')
  if (type === 'video') setStorage('videoImg', [...(getStorage('videoImg') ?? []), { uuid, content: url }])
  setStorage(statusKey(uuid), done)
}

async function sendToServer({ uuid, voice_time = 0, width = 0, height = 0, name }: UploadItem, file: Blob): Promise<void> {
  const query = new URLSearchParams(Object.entries({ uuid, voice_time, width, height }).map(([field, value]) => [field, String(value)]))
  const url = `${API_URL}index/Preload_upload?${query}`
  const reply = JSON.parse(await postFile({ url, file, fileName: name, fields: { user: 'test' } })) as ApiReply | null
  if (Number(reply?.code) !== 1) throw new Error(reply?.msg)
  setStorage(statusKey(uuid), done)
}

async function upload(item: UploadItem): Promise<void> {
  const { uuid, content } = item
  underWay.add(uuid)
  setStorage(statusKey(uuid), uploading)
  try {
    const file = await readFile(content)
    if (file) await (use_oss_upload ? sendToStorage : sendToServer)(item, file)
    // What no longer exists can't be sent, however often it is tried.
    else setStorage(statusKey(uuid), done)
  } catch {
    setStorage(failtimeKey(uuid), Date.now())
    setStorage(statusKey(uuid), failed)
  } finally {
    underWay.delete(uuid)
  }
}

function forget({ uuid, content }: UploadItem): void {
  removeStorage(statusKey(uuid))
  removeStorage(failtimeKey(uuid))
  void forgetFile(content).catch(() => {})
}

function isDue(uuid: string): boolean {
  if (underWay.has(uuid)) return false
  if (getStorage(statusKey(uuid)) !== failed) return true
  return Date.now() - (getStorage(failtimeKey(uuid)) ?? 0) > pauseAfterFailure
}

/** One pass over the queue of chat media: drops what has arrived, and starts what waits. */
export function uploadFile(): void {
  const list = getStorage('uploadList') ?? []
  const left = list.filter(({ uuid }) => getStorage(statusKey(uuid)) !== done)
  if (left.length < list.length) {
    setStorage('uploadList', left)
    for (const item of list) if (!left.includes(item)) forget(item)
  }
  for (const item of left) if (isDue(item.uuid)) void upload(item)
}

/** At launch: forgets what an earlier run has left. */
export function emptyUploads(): void {
  for (const item of getStorage('uploadList') ?? []) forget(item)
  setStorage('uploadList', [])
  setStorage('videoImg', [])
}
