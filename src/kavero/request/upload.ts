import { API_URL } from '@/config'
import type { ApiReply } from '@/records/reply'
import type { StoredFile } from '@/records/upload'
import { uploadFile } from '@/runtime/http'
import { getStorage } from '@/runtime/storage'
import { lookUp } from './catalogue'
import { fitData } from './shapes'

/** Hands a picture to the server. Completes like every call: code 1, or the reason why it was not kept. */
export async function uploadPicture(file: Blob): Promise<ApiReply<StoredFile>> {
  try {
    const text = await uploadFile({
      url: API_URL + lookUp('common.upload').url,
      file,
      headers: { platform: 'App', token: getStorage('token') ?? '' },
    })
    const reply = JSON.parse(text) as ApiReply<StoredFile>
    const code = Number(reply.code)
    const data = fitData('common.upload', reply.data) as StoredFile | undefined
    if (code !== 1) return { ...reply, code }
    if (data) return { ...reply, code, data }
  } catch {
    // No network, or no JSON.
  }
  return { code: -1, msg: '上传失败', data: { url: '', fullurl: '' }, lost: true }
}
