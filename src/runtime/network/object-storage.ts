import type { StorageCredentials } from '@/records/upload'
import { sendFile } from './http'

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
  onProgress?: (percent: number) => void
}

/** Stores a file with a signed PUT, as S3-compatible storages understand it. Fails when the storage refuses. */
export async function storeObject({ bucket, region, credentials, file, folder, name, onProgress }: ObjectUpload): Promise<StoredObject> {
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
  const signed = await storage.sign(url, { method: 'PUT', headers })
  await sendFile(file, { url: signed.url, file, method: 'PUT', headers: Object.fromEntries(signed.headers), onProgress })
  return { key, url }
}
