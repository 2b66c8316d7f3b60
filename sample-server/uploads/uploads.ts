import { randomBytes, randomUUID } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { AwsV4Signer } from 'aws4fetch'
import type { StorageCredentials } from '../../src/records/upload.ts'
import type { Route } from '../domain.ts'
import { readBody } from '../request.ts'
import { sendStatus } from '../response.ts'
import { defineEvent, defineState } from '../world.ts'

interface StoredFile {
  bytes: Uint8Array
  type: string
  /** What its sender called it. */
  name?: string
}

/** What came with the file of a chat message. */
export interface ChatFile {
  fullurl: string
  filename: string
  filesize: number
  width: number
  height: number
  voice_time: number
}

const mostBytes = 128 * 1024 * 1024
const credentialsLast = 15 * 60

export function sizeText(bytes: number): string {
  if (bytes < 1024) return `${bytes}B`
  return bytes < 1024 ** 2 ? `${(bytes / 1024).toFixed(1)}KB` : `${(bytes / 1024 ** 2).toFixed(1)}MB`
}

/** Everything that people have uploaded, by its address. When there is too much, the oldest gives way. */
export class Uploads {
  private readonly files = new Map<string, StoredFile>()
  private readonly credentials = new Map<string, StorageCredentials & { until: number }>()
  private bytes = 0

  keep(path: string, file: StoredFile): void {
    this.drop(path)
    this.files.set(path, file)
    this.bytes += file.bytes.length
    for (const oldest of this.files.keys()) {
      if (this.bytes <= mostBytes) break
      this.drop(oldest)
    }
  }

  find(path: string): StoredFile | undefined {
    return this.files.get(path)
  }

  private drop(path: string): void {
    this.bytes -= this.files.get(path)?.bytes.length ?? 0
    this.files.delete(path)
  }

  /** Keeps the file of a form, and answers with its path on this server. */
  async keepForm(file: File, name: string = randomUUID()): Promise<string> {
    const extension = /\.(\w{1,8})$/.exec(file.name)?.[0] ?? ''
    const path = `/uploads/${name.replace(/[^\w-]/g, '')}${extension}`
    this.keep(path, { bytes: new Uint8Array(await file.arrayBuffer()), type: file.type, name: file.name })
    return path
  }

  openStorage(now: number): StorageCredentials {
    const credentials = {
      accessKeyId: `STS.${randomBytes(12).toString('hex')}`,
      accessKeySecret: randomBytes(24).toString('hex'),
      securityToken: randomBytes(48).toString('base64url'),
    }
    this.credentials.set(credentials.accessKeyId, { ...credentials, until: now + credentialsLast })
    return credentials
  }

  /** Signs the request once more with the credentials that it names: both signatures must agree. */
  async isAllowed({ method, headers }: IncomingMessage, path: string, now: number): Promise<boolean> {
    const [, accessKeyId = '', region] = /Credential=([^/]+)\/\d+\/([^/]+)\//.exec(headers.authorization ?? '') ?? []
    const credentials = this.credentials.get(accessKeyId)
    if (!credentials || credentials.until < now) return false
    const signer = new AwsV4Signer({
      method,
      url: `http://${headers.host}${path}`,
      headers: { 'x-amz-content-sha256': String(headers['x-amz-content-sha256']) },
      accessKeyId,
      secretAccessKey: credentials.accessKeySecret,
      sessionToken: credentials.securityToken,
      service: 's3',
      region,
      datetime: String(headers['x-amz-date']),
    })
    return (await signer.sign()).headers.get('authorization') === headers.authorization
  }
}

export const uploadsOf = defineState(() => new Uploads())

/** The file of a chat message is there. The chat refuses it unless its message has come before. */
export const chatFileArrived = defineEvent<{ uuid: string; file: ChatFile }>()

/** The object storage below /storage/, which takes signed uploads, and the files that the server itself has kept. */
export const answerUploads: Route = async ({ request, response, url: { pathname: path }, world }) => {
  const name = decodeURIComponent(path)
  if (request.method === 'PUT' && path.startsWith('/storage/')) {
    response.statusCode = (await uploadsOf(world).isAllowed(request, path, world.now())) ? 200 : 403
    const bytes = await readBody(request)
    if (response.statusCode === 200) uploadsOf(world).keep(name, { bytes, type: request.headers['content-type'] ?? '' })
    return void response.end()
  }
  const file = uploadsOf(world).find(name)
  if (!file) return sendStatus(response, 404)
  sendFile(request, response, file)
}

/** Videos ask for a part at a time. */
export function sendFile(request: IncomingMessage, response: ServerResponse, { bytes, type }: StoredFile): void {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? []
  const start = Number(from ?? 0)
  const end = Math.min(Number(to || bytes.length - 1), bytes.length - 1)
  if (from !== undefined) {
    response.statusCode = start <= end ? 206 : 416
    response.setHeader('content-range', start <= end ? `bytes ${start}-${end}/${bytes.length}` : `bytes */${bytes.length}`)
  }
  const isMedia = /^(image|audio|video)\/[\w.+-]+(;[ -~]*)?$/.test(type)
  response.setHeader('content-type', isMedia ? type : 'application/octet-stream')
  if (!isMedia) response.setHeader('content-disposition', 'attachment')
  response.setHeader('accept-ranges', 'bytes')
  // Somebody's upload must never run as a page of the app.
  response.setHeader('x-content-type-options', 'nosniff')
  response.setHeader('content-security-policy', "sandbox; default-src 'none'")
  response.end(bytes.subarray(start, end + 1))
}
