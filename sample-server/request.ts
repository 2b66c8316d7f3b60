/*
 * Collects the fields of a request from its query and body into one plain object, and reads single
 * cookies. The body is gathered whole, up to a limit, before its content type and first character
 * decide how it is parsed.
 */
import type { IncomingMessage } from 'node:http'

const largestBody = 64 * 1024 * 1024

/** A GET's fields stand in its query; a POST sends JSON, a form, or files. */
export async function readFields(request: IncomingMessage, url: URL): Promise<Record<string, unknown>> {
  const query = Object.fromEntries(url.searchParams)
  if (request.method !== 'POST') return query
  // A field of the body replaces one of the same name in the query.
  return { ...query, ...(await parseBody(await readBody(request), request.headers['content-type'] ?? '')) }
}

export async function readBody(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length
    // Checked before the chunk is kept, so no more than 64 MiB are ever collected.
    if (size > largestBody) throw new Error('The request is too large')
    chunks.push(chunk)
  }
  return Buffer.concat(chunks)
}

async function parseBody(body: Buffer, contentType: string): Promise<Record<string, unknown>> {
  if (contentType.startsWith('multipart/form-data')) {
    // `Response` does the parsing and needs the original content type, which carries the boundary
    // between the parts.
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': contentType } }).formData()
    return Object.fromEntries(form)
  }
  const text = body.toString('utf8').trim()
  // What does not begin with a brace counts as a form, whatever its content type says; an empty
  // body gives no fields.
  if (!text.startsWith('{')) return Object.fromEntries(new URLSearchParams(text))
  try {
    return JSON.parse(text) as Record<string, unknown>
  } catch {
    // Broken JSON counts as no fields instead of failing the request.
    return {}
  }
}

export function readCookie(request: IncomingMessage, name: string): string | undefined {
  const pair = request.headers.cookie?.split(/;\s*/).find(part => part.startsWith(`${name}=`))
  // Cut by the length of the name, so an equals sign within the value survives. The value is not
  // decoded.
  return pair?.slice(name.length + 1)
}
