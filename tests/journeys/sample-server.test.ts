/*
 * Checks whom the sample server answers and how it treats uploaded files. statusOf sends a request
 * with freely chosen headers and resolves to its status, for a socket's upgrade as well. A table
 * of callers runs through it, and each caller must be admitted at three addresses or refused with
 * 403 at all of them. The last two tests upload with fetch, first with an invented token and then
 * as a signed-in person.
 */
import { request } from 'node:http'
import { expect, inject, test } from 'vitest'
import { person } from '../app'

/** The status with which the sample server meets a request; `fetch` wouldn't send these headers. */
function statusOf(method: string, path: string, headers: Record<string, string>): Promise<number | undefined> {
  // Node raises upgrade instead of response when the server answers 101, so either one settles the
  // promise. resume drains the unread body and destroy drops the socket, so neither holds a
  // connection open.
  return new Promise((resolve, reject) => {
    // The caller's headers are spread last and can replace the cookie.
    request(inject('origin') + path, { method, headers: { cookie: 'world=strangers', ...headers } })
      .on('response', response => resolve(response.resume().statusCode))
      .on('upgrade', ({ statusCode }, socket) => (socket.destroy(), resolve(statusCode)))
      .on('error', reject)
      .end()
  })
}

/**
 * The handshake wants a key of 16 bytes in Base64: 22 characters and two padding signs.
 */
const socket = { connection: 'Upgrade', upgrade: 'websocket', 'sec-websocket-version': '13', 'sec-websocket-key': 'A'.repeat(22) + '==' }

// The three numbers are the statuses for the clock, the goods list and the socket, in the order of
// attempts below.
test.each<[string, () => Record<string, string>, number[]]>([
  ['the app', () => ({ origin: inject('origin') }), [200, 200, 101]],
  ['a terminal', () => ({}), [200, 200, 101]],
  ['a foreign page', () => ({ origin: 'https://evil.example' }), [403, 403, 403]],
  ['a page on another port', () => ({ origin: 'http://127.0.0.1:1' }), [403, 403, 403]],
  ['a page without an origin', () => ({ origin: 'null' }), [403, 403, 403]],
  ['a picture on a foreign page', () => ({ 'sec-fetch-site': 'cross-site' }), [403, 403, 403]],
  ['a foreign name that points here', () => ({ host: 'evil.example', origin: 'http://evil.example' }), [403, 403, 403]],
])('only the app and the developer drive the sample server: %s', async (_, headers, statuses) => {
  const attempts = [
    statusOf('POST', '/sample/clock', headers()),
    statusOf('GET', '/norvic/goods/lists', headers()),
    statusOf('GET', '/', { ...socket, ...headers() }),
  ]
  expect(await Promise.all(attempts)).toEqual(statuses)
})

test('a socket with an unknown address is not taken for the chat gateway', async () => {
  // These headers name no origin, just like the terminal's above, which is let in; so the 404 is
  // due to the address alone.
  expect(await statusOf('GET', '/elsewhere/', socket)).toBe(404)
})

test('a chat file is taken from nobody who is not signed in', async () => {
  const body = new FormData()
  body.set('file', new File(['hello'], 'a.txt'))
  const address = `${inject('origin')}/norvic/index/Preload_upload?uuid=m1`
  const reply = await fetch(address, { method: 'POST', headers: { cookie: 'world=strangers', token: 'guessed' }, body })
  // The refusal is read from the code in the JSON body; the HTTP status isn't looked at.
  expect(await reply.json()).toMatchObject({ code: 401 })
})

test('any file can be uploaded and fetched again, but never runs as a page of the app', async () => {
  const { token, world } = await person()
  const headers = { token, cookie: `world=${world}` }
  const content = '<script>alert(1)</script>'
  const body = new FormData()
  body.set('file', new File([content], '合同.html', { type: 'text/html' }))
  // No content-type is set here, because fetch must add it itself with the form's boundary.
  const reply = await fetch(`${inject('origin')}/norvic/index/upload`, { method: 'POST', headers, body })
  const { data } = (await reply.json()) as { data: { fullurl: string } }
  // The size is the length of the content: 8 for the opening tag, 8 for the call and 9 for the
  // closing tag make 25.
  expect(data).toMatchObject({ size: '25B', title: '合同.html' })
  const file = await fetch(data.fullurl, { headers })
  // The file went up as text/html but must come back as application/octet-stream, which a browser
  // downloads instead of showing as a page.
  expect([await file.text(), file.headers.get('content-type')]).toEqual([content, 'application/octet-stream'])
})
