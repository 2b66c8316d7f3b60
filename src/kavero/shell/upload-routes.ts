import { API_URL, STORAGE_REGION, STORAGE_URL, use_oss_upload } from '@/config'
import { $http } from '@/kavero/request'
import { uploadFile as handIn } from '@/kavero/request/upload'
import { isLost, type ApiReply } from '@/records/reply'
import type { UploadItem } from '@/records/storage'
import type { StoredFile } from '@/records/upload'
import { isPlainHttp } from '@/runtime/device/device'
import { getStorage } from '@/runtime/device/storage'
import { NoAnswer } from '@/runtime/network/faults'
import { readAnswer, uploadFile } from '@/runtime/network/http'
import { storeObject } from '@/runtime/network/object-storage'

/**
 * Brings a message's file to the server, and answers with its address there, when that is known, and of a document with its
 * size. Fails when it didn't arrive, and when `isWanted` says on the way that it no longer should.
 */
type UploadRoute = (
  item: UploadItem,
  file: Blob,
  isWanted: () => boolean,
  onProgress: (percent: number) => void,
) => Promise<Pick<StoredFile, 'size'> & { url: string }>

/** The server has heard of the file, and won't join it to its message. */
export class RefusedFile extends Error {}

/** Year, month and day without leading zeros: the folder of today's uploads. */
function fileDate(): string {
  const today = new Date()
  return `${today.getFullYear()}${today.getMonth() + 1}${today.getDate()}`
}

const throughStorage: UploadRoute = async (item, file, isWanted, onProgress) => {
  const { uuid, type, name } = item
  const credentials = await $http('imchat.sample', {}, '', false)
  if (credentials.code !== 1 || !credentials.data) throw new NoAnswer(credentials.msg)
  const extension = name.slice(name.lastIndexOf('.') + 1)
  const { key, url } = await storeObject({
    bucket: STORAGE_URL,
    region: STORAGE_REGION,
    credentials: credentials.data,
    file,
    folder: `norvic/chat_uploads/${fileDate()}/`,
    name: `${uuid}.${extension}`,
    onProgress,
  })
  if (!isWanted()) throw new NoAnswer('the file is not to be announced now')
  const { code, msg } = await $http(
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
  if (code === 0) throw new RefusedFile(msg)
  if (code !== 1) throw new NoAnswer('the file was stored, but not announced')
  return { url }
}

const straightToServer: UploadRoute = async ({ uuid, voice_time = 0, width = 0, height = 0, name }, file, _isWanted, onProgress) => {
  const query = new URLSearchParams({ uuid, voice_time: String(voice_time), width: String(width), height: String(height) })
  const text = await uploadFile({
    url: `${API_URL}index/Preload_upload?${query}`,
    file,
    fileName: name,
    headers: { platform: 'App', token: getStorage('token') ?? '' },
    fields: { user: 'test' },
    onProgress,
  })
  const reply = readAnswer(text) as ApiReply<{ fullurl?: string } | null> | null
  if (String(reply?.code) === '0') throw new RefusedFile(reply?.msg)
  if (Number(reply?.code) !== 1) throw new NoAnswer(reply?.msg)
  return { url: reply?.data?.fullurl ?? '' }
}

/** A document joins no message: that follows, and names its address. */
const aheadOfMessage: UploadRoute = async (_item, file, _isWanted, onProgress) => {
  const reply = await handIn(file, { user: 'test' }, onProgress)
  if (isLost(reply)) throw new NoAnswer(reply.msg)
  if (reply.code !== 1 || !reply.data.fullurl) throw new RefusedFile((reply.code !== 1 && reply.msg) || '暂不支持')
  return { url: reply.data.fullurl, size: reply.data.size }
}

/** The storage takes signed files only, and on plain http a browser signs nothing. */
const joinMessage = use_oss_upload && STORAGE_URL && !isPlainHttp() ? throughStorage : straightToServer

export const deliverFile: UploadRoute = (item, ...more) => (item.type === 'file' ? aheadOfMessage : joinMessage)(item, ...more)
