/*
 * Posts one blob to the upload address from the catalogue and turns whatever comes back into a
 * reply. The answer text goes through readAnswer and its data through fitData, then the code picks
 * the outcome: a refusal in the server's own words, the stored file, or the lost reply at the end,
 * where a thrown error arrives too once it is noted.
 */
import { API_URL } from '@/config'
import type { ApiReply } from '@/records/reply'
import type { StoredFile } from '@/records/upload'
import { getStorage } from '@/runtime/device/storage'
import { noteFailure } from '@/runtime/network/faults'
import { readAnswer, uploadFile as postFile } from '@/runtime/network/http'
import { lookUp } from './catalogue'
import { fitData } from './shapes'

/** Hands a file to the server. Completes like every call: code 1, or the reason why it was not kept. */
export async function uploadFile(
  file: Blob,
  fields: Record<string, string> = {},
  onProgress?: (percent: number) => void,
): Promise<ApiReply<StoredFile>> {
  try {
    const text = await postFile({
      url: API_URL + lookUp('common.upload').url,
      file,
      fields,
      headers: { platform: 'App', token: getStorage('token') ?? '' },
      onProgress,
    })
    const reply = (readAnswer(text) ?? {}) as ApiReply<StoredFile>
    // A code of "1" counts as 1. A missing code becomes NaN, which is neither an integer nor 1, so
    // it ends as the lost reply.
    const code = Number(reply.code)
    const data = fitData('common.upload', reply.data) as StoredFile | undefined
    if (Number.isInteger(code) && code !== 1) return { ...reply, code }
    // Code 1 alone is not enough: without data there is no stored file to name, so that answer
    // counts as lost, too.
    if (code === 1 && data) return { ...reply, code, data }
  } catch (error) {
    noteFailure(error)
  }
  return { code: -1, msg: '上传失败', data: { url: '', fullurl: '' }, lost: true }
}

export const uploadPicture = (picture: Blob): Promise<ApiReply<StoredFile>> => uploadFile(picture)
