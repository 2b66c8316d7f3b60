import type { StorageCredentials } from '@/records/upload'
import { NoAnswer } from './faults'
import { uploadTimeLimit } from './http'

export interface StoredObject {
  key: string
  /** The object's full address. */
  url: string
}

interface ObjectUpload {
  /** Address of the bucket, without a closing slash. */
  bucket: string
  region: string
  credentials: StorageCredentials
  file: Blob
  /** Ends in a slash. */
  folder: string
  name: string
}

/** Stores a file with a signed PUT, as S3-compatible storages understand it. Fails when the storage refuses. */
export async function storeObject({ bucket, region, credentials, file, folder, name }: ObjectUpload): Promise<StoredObject> {
  const { AwsClient } = await import('aws4fetch')
  const storage = new AwsClient({
    accessKeyId: credentials.accessKeyId,
    secretAccessKey: credentials.accessKeySecret,
    sessionToken: credentials.securityToken,
    service: 's3',
    region,
  })
  const key = folder + name
  const url = `${bucket}/${key.split('/').map(encodeURIComponent).join('/')}`
  const headers = { 'content-type': file.type || 'application/octet-stream' }
  const signal = AbortSignal.timeout(uploadTimeLimit(file))
  const signed = await storage.sign(url, { method: 'PUT', body: file, headers, signal })
  const answer = await fetch(signed).catch(() => undefined)
  if (!answer?.ok) throw new NoAnswer(`the object storage didn't take the file: ${answer?.status}`)
  return { key, url }
}
