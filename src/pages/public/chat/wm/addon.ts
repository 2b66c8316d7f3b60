/*
 * Makes the add-on's web requests, which fetch the start data and the cards and upload files. Each
 * takes its address from `addon` and the token from storage at the moment of the call, and passes
 * through `replyOf`, so callers check for a missing reply instead of catching errors.
 */
import { BASE_URL, KEFU_EMOJI, KEFU_URL, STAND_INS } from '@/config'
import type { ApiReply } from '@/records/reply'
import type { KefuCard, KefuStart } from '@/records/service'
import { getStorage } from '@/runtime/device/storage'
import { noteFailure } from '@/runtime/network/faults'
import { readAnswer, request, uploadFile } from '@/runtime/network/http'
import { addonAddresses, emojiTable } from './addresses'

/** The add-on's web requests. Each completes with the reply, or with nothing when none came. */
type Answer<Data> = Promise<ApiReply<Data | null> | undefined>

/**
 * The sample faces need both: `STAND_INS`, and an add-on that lives on the app's own server.
 */
export const addon = addonAddresses(KEFU_URL, emojiTable(KEFU_EMOJI, STAND_INS && KEFU_URL === BASE_URL))

const token = (): string => getStorage('token') ?? ''

async function replyOf<Data>(call: Promise<unknown>): Answer<Data> {
  const reply = (await call.catch(error => void noteFailure(error))) as ApiReply<Data> | null | undefined
  // The code may arrive as text; as a number it can be compared strictly with 1.
  return reply ? { ...reply, code: Number(reply.code) } : undefined
}

export function askStart(fixed_csr: string): Answer<KefuStart> {
  const data = { token: token(), kefu_tourists_token: getStorage('kefu_tourists_token') ?? '', fixed_csr }
  return replyOf(request({ url: addon.initialize, data }))
}

export const askCards = (address: string): Answer<{ data?: KefuCard[] }> =>
  replyOf(request({ url: addon.whole(address), data: { token: token() } }))

/**
 * `readAnswer` runs inside the same chain, so an unreadable answer is noted like a failed upload.
 */
export const upload = (file: Blob): Answer<{ url: string; fullurl: string }> =>
  replyOf(uploadFile({ url: addon.upload, file, fields: { token: token() } }).then(readAnswer))
