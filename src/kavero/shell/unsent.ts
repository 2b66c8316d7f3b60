import { shallowReactive } from 'vue'
import type { ServerNumber } from '@/records/reply'
import { unsentPrefix, type UnsentMessage } from '@/records/storage'
import { getStorage, removeStorage, setStorage, storageKeys } from '@/runtime/device/storage'
import { dropUpload, showUploads } from './uploads'

/*
 * The own chat messages that the server isn't known to have. The storage holds the truth, since other windows work on
 * them too. Each has a key of its own, so that no window writes over what another has just added.
 */

type Name = Pick<UnsentMessage, 'user_id' | 'list_id' | 'uuid'>

const keyOf = ({ user_id, list_id, uuid }: Name) => `${unsentPrefix}${user_id}_${list_id}_${uuid}` as const
const inOrder = (one: UnsentMessage, other: UnsentMessage): number => one.date - other.date || one.uuid.localeCompare(other.uuid)

const shown = shallowReactive(new Map<string, UnsentMessage>())

/** Undefined once the server has the message. Templates and watchers follow it. */
export const unsentMessage = (uuid: string): UnsentMessage | undefined => shown.get(uuid)

/** Somebody's messages for one conversation, the oldest first. Templates and watchers follow them. */
export const unsentIn = (user_id: string, list_id: ServerNumber): UnsentMessage[] =>
  [...shown.values()].filter(message => message.user_id === user_id && String(message.list_id) === String(list_id)).sort(inOrder)

/** Messages whose document is being uploaded. Watchers follow them. */
export const uploadingMessages = (): UnsentMessage[] => [...shown.values()].filter(({ state }) => state === 'uploading')

/** It is on its way, or goes again by itself. */
export const isWaiting = (message?: UnsentMessage): message is UnsentMessage => message?.state === 'sending' || message?.state === 'unanswered'

/** The payee's answer to a transfer, which alone travels without `voice_time`. */
export const isStatusMessage = ({ type, voice_time }: UnsentMessage): boolean => type === 'transfer' && voice_time === undefined

/** The message as it stands at this moment. */
export const reread = (name: Name) => getStorage(keyOf(name))

export function keepUnsent(message: UnsentMessage): void {
  setStorage(keyOf(message), message)
  shown.set(message.uuid, message)
}

/** A message that has been taken out meanwhile stays out. */
export function amend(name: Name, changes: Partial<UnsentMessage>): void {
  const message = reread(name)
  if (message) keepUnsent({ ...message, ...changes })
}

export function forgetUnsent(name: Name): void {
  removeStorage(keyOf(name))
  shown.delete(name.uuid)
}

/** Nothing more is done for this message. Its last state stays for a moment, so that no window takes it for sent. */
export function dropUnsent(message: UnsentMessage, problem?: string): void {
  if (message.upload) dropUpload(message.upload)
  amend(message, { state: 'dropped', problem, date: Date.now() })
}

/** Everybody's messages as the storage has them now, the oldest first. */
export function readUnsent(): UnsentMessage[] {
  const messages = storageKeys(unsentPrefix).flatMap(key => getStorage(key) ?? [])
  const uuids = new Set(messages.map(({ uuid }) => uuid))
  // Another window may have handed a message's file to the upload queue.
  showUploads()
  for (const uuid of shown.keys()) if (!uuids.has(uuid)) shown.delete(uuid)
  for (const message of messages) if (shown.get(message.uuid)?.state !== message.state) shown.set(message.uuid, message)
  return messages.sort(inOrder)
}
