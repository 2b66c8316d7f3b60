import { GarbledAnswer, NoAnswer } from './faults'

export interface HttpRequest {
  url: string
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  data?: Record<string, unknown>
  /** Sends the fields as a form instead of JSON. */
  form?: boolean
  /** Milliseconds after which the call counts as lost. */
  patience?: number
}

export interface FileUpload {
  url: string
  file: Blob
  /** The form field that carries the file. */
  name?: string
  fileName?: string
  headers?: Record<string, string>
  fields?: Record<string, string>
  method?: 'POST' | 'PUT'
  onProgress?: (percent: number) => void
}

/** Milliseconds after which a call counts as lost. */
export const timeLimit = 60_000

/** With these, something on the way says that it couldn't reach the server. */
const gatewayFailures = [502, 503, 504]

/** A video needs its time: on a slow line some 10 KB pass in a second. */
export const uploadTimeLimit = (file: Blob): number => timeLimit + Math.round(file.size / 10)

function writeForm(data: Record<string, unknown>): string {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(data)) {
    if (value !== undefined && value !== null) form.set(name, typeof value === 'object' ? JSON.stringify(value) : String(value))
  }
  return form.toString()
}

export function withQuery(url: string, data: Record<string, unknown>): string {
  const text = writeForm(data)
  return text ? `${url}${url.includes('?') ? '&' : '?'}${text}` : url
}

/** The answer to the very same question, which index.html asked while the app's code was still on its way (early.ts). */
function takeEarlyAnswer(address: string, question: RequestInit): Promise<unknown> | undefined {
  const { early } = globalThis as { early?: Map<string, Promise<unknown>> }
  if (!early?.size) return undefined
  const key = address + JSON.stringify(question)
  const answer = early.get(key)
  early.delete(key)
  return answer?.catch(() => undefined)
}

/** The JSON body of the answer; fails with `NoAnswer` when none arrives in time. */
export async function request(call: HttpRequest): Promise<unknown> {
  const { url, method = 'GET', headers = {}, data = {}, form = false, patience = timeLimit } = call
  const address = method === 'GET' ? withQuery(url, data) : url
  const question: RequestInit = {
    method,
    // Without a header of ours, other companies' services answer a GET at once; with one, browsers ask them first.
    headers: method === 'GET' ? headers : { 'content-type': 'application/json', ...headers },
    body: method === 'GET' ? undefined : form ? writeForm(data) : JSON.stringify(data),
  }
  const early = takeEarlyAnswer(address, question)
  // Anything else leaves at once: a window that closes would not send it a moment later.
  const earlyAnswer = early && (await early)
  if (earlyAnswer) return earlyAnswer
  const answer = fetch(address, { ...question, signal: AbortSignal.timeout(patience) })
  const arrived = await answer.catch(() => Promise.reject(new NoAnswer('no answer')))
  return arrived.json().catch(({ name }: Error) => {
    throw name === 'SyntaxError' && !gatewayFailures.includes(arrived.status) ? new GarbledAnswer('no JSON') : new NoAnswer('no answer')
  })
}

/** The JSON in the text of an answer. */
export function readAnswer(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    throw new NoAnswer('no JSON')
  }
}

/** Sends a file, alone or in a form, and tells how far it has come; answers with the text of the reply. */
export function sendFile(body: Blob | FormData, { url, file, headers = {}, method = 'POST', onProgress }: FileUpload): Promise<string> {
  return new Promise((resolve, reject) => {
    const call = new XMLHttpRequest()
    call.open(method, url)
    call.timeout = uploadTimeLimit(file)
    for (const [header, value] of Object.entries(headers)) call.setRequestHeader(header, value)
    call.upload.onprogress = event => onProgress?.(Math.round((event.loaded / event.total) * 100))
    call.onload = () => (call.status < 400 ? resolve(call.responseText) : reject(new NoAnswer(`upload refused: ${call.status}`)))
    call.onerror = call.ontimeout = () => reject(new NoAnswer('upload failed'))
    call.send(body)
  })
}

/** Sends a file as a form; answers with the text of the reply. */
export function uploadFile(upload: FileUpload): Promise<string> {
  const { file, name = 'file', fileName, fields = {} } = upload
  const form = new FormData()
  for (const [field, value] of Object.entries(fields)) form.set(field, value)
  form.set(name, file, fileName ?? (file instanceof File ? file.name : 'file'))
  return sendFile(form, upload)
}
