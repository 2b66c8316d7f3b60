import type { ChatMessage, ContentKind, Contents, LiveMessage, MessageBody } from '@/records/message'
import { isOn, type ServerNumber } from '@/records/reply'
import { traitsOf } from './message-kinds'

export type Content = { [Kind in ContentKind]: { type: Kind; msg: Contents[Kind] } }[ContentKind]

interface EntryDetails {
  uuid: string
  /** The id by which the server is told of it. Echoes and most live messages go by their uuid. */
  id?: ServerNumber
  /** Its place in the history, which is the id of its message. Missing while the server hasn't shown that it has it. */
  order?: number
  /** Seconds or milliseconds. */
  date?: number
  /** The server wrote it as a notice: it isn't a recalled message. */
  isServerLine?: boolean
  isMine: boolean
  isDeleted: boolean
  /** A join request, which only the owner and the administrators see. */
  isForAdmins?: boolean
  senderId: string
  face: string
  name: string
  /** The file of an own picture, voice or video on this device. */
  local?: string
}

/** One message on the screen. */
export type ChatEntry = EntryDetails & Content
export type EntryOf<Kind extends ContentKind> = Extract<ChatEntry, { type: Kind }>

const labelEvery = 6
const labelAfter = 300_000

function readRecord(content: unknown): object | undefined {
  try {
    const record: unknown = typeof content === 'string' ? JSON.parse(content) : content
    return typeof record === 'object' && record !== null && !Array.isArray(record) ? record : undefined
  } catch {
    return undefined
  }
}

/** Undefined for what can't be shown. */
function readContent(type: string, content: unknown): Content | undefined {
  const form = traitsOf(type)?.form
  if (form === 'text') return typeof content === 'object' && content !== null ? undefined : ({ type, msg: String(content ?? '') } as Content)
  const msg = readRecord(content) ?? ((type === 'voice' || type === 'video') && !content ? {} : undefined)
  return form === 'record' && msg ? ({ type, msg } as Content) : undefined
}

function entryOf(type: string, body: MessageBody, details: Pick<EntryDetails, 'id' | 'isMine' | 'isDeleted'>): ChatEntry | undefined {
  const content = readContent(type, type === 'system' ? body.message || body.content : body.content)
  return (
    content && {
      ...content,
      ...details,
      uuid: String(body.uuid ?? ''),
      order: Number(body.id) || undefined,
      date: Number(body.time) || undefined,
      isServerLine: type.startsWith('system'),
      isForAdmins: isOn(body.is_admin),
      senderId: String(body.user_info?.uid ?? ''),
      face: body.user_info?.face ?? '',
      name: body.user_info?.name ?? '',
    }
  )
}

const isOff = (flag: unknown): boolean => flag === 0 || flag === '0'

export function entryOfRecord({ type, msg, is_self, display_status }: ChatMessage): ChatEntry | undefined {
  return msg ? entryOf(String(type), msg, { id: msg.id, isMine: isOn(is_self), isDeleted: isOff(display_status) }) : undefined
}

export function entryOfFrame({ msg, is_self }: LiveMessage): ChatEntry | undefined {
  if (!msg?.type) return undefined
  const isNamed = traitsOf(msg.type)?.hasIdWhenLive === true
  const details = { id: isNamed ? msg.id : undefined, isMine: isOn(msg.is_self ?? is_self), isDeleted: isNamed && isOff(msg.display_status) }
  return entryOf(String(msg.type), msg, details)
}

/** Where the server keeps its picture, voice, video or file: empty until the upload is there, undefined for other kinds. */
export function addressOf(entry: Content): string | undefined {
  if (entry.type === 'image') return entry.msg
  if (entry.type === 'voice') return entry.msg.url ?? ''
  return entry.type === 'video' || entry.type === 'file' ? (entry.msg.content ?? '') : undefined
}

/** `size` is that of a document. */
export function fillAddress(entry: Content, address: string, size: ServerNumber = ''): void {
  if (entry.type === 'image') entry.msg = address
  if (entry.type === 'voice') entry.msg = { ...entry.msg, url: address }
  if (entry.type === 'video') entry.msg = { ...entry.msg, content: address }
  if (entry.type === 'file') entry.msg = { ...entry.msg, content: address, size }
}

export const isEmpty = (entry: Content): boolean => entry.msg === '' || addressOf(entry) === ''

export const isNotice = (entry: ChatEntry): entry is EntryOf<'system' | 'system_v2'> => entry.type === 'system' || entry.type === 'system_v2'

export const hasBubble = (entry: ChatEntry): boolean => !isNotice(entry) && !entry.isDeleted && (!isEmpty(entry) || Boolean(entry.local))

export const isUnheard = (entry: ChatEntry): boolean => entry.type === 'voice' && !entry.isMine && isOff(entry.msg.is_voice_read)

export const inMilliseconds = (date: number): number => (String(Math.trunc(date)).length === 10 ? date * 1000 : date)

/** Every sixth entry may have its time above it … */
export const isLabelPlace = (index: number): boolean => index % labelEvery === 0

/** … once it is five minutes old. */
export const isOldEnough = (date: number | undefined, now: number): boolean => date !== undefined && now - inMilliseconds(date) >= labelAfter

let lastTime = 0

function uuidOf(ids: ServerNumber[], decimals: number): string {
  lastTime = Math.max(Date.now(), lastTime + 1)
  return `${ids.join('')}${(Math.random() * 10_000).toFixed(decimals)}${lastTime}`
}

/** A message's name for good: the given ids, a random number and the time, which is never the same twice. */
export const newUuid = (...ids: ServerNumber[]): string => uuidOf(ids, 0)

/** The random number of a transfer has two decimals. */
export const newTransferUuid = (...ids: ServerNumber[]): string => uuidOf(ids, 2)
