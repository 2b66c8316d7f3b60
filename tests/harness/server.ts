import { randomUUID } from 'node:crypto'
import { inject, onTestFinished } from 'vitest'
import { catalogue } from '@/kavero/request/catalogue'
import type { ApiReply } from '@/records/reply'
import { callerOver, type Caller } from '../../sample-server/caller'

export const apiPath = '/norvic/'

async function send(world: string, method: string, path: string, fields: object, token = ''): Promise<ApiReply> {
  const headers = { cookie: `world=${world}`, 'content-type': 'application/json', token }
  const address = inject('origin') + path
  const query = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)]))
  const body = JSON.stringify(fields)
  const reply = await (method === 'GET' ? fetch(`${address}?${query}`, { headers }) : fetch(address, { method, headers, body }))
  return (await reply.json()) as ApiReply
}

/** Sets the scene on the server's side: see the `controls` of its domains. */
export async function control<Data>(world: string, path: string, fields: object = {}): Promise<Data> {
  const { code, msg, data } = await send(world, 'POST', `/sample/${path}`, fields)
  if (code !== 1) throw new Error(`The sample server refuses /sample/${path}: ${msg}`)
  return data as Data
}

/** A world for this test alone. The server keeps only so many, and would drop that of a slow test for those long finished. */
export function newWorld(): string {
  const world = randomUUID()
  onTestFinished(() => control(world, 'reset'))
  return world
}

/** A signed-in person without a browser: what happened before the test begins, or the other party. */
export async function person(username = 'zhangsan1', world = newWorld()): Promise<Caller & { world: string; token: string }> {
  const { token } = await control<{ token: string }>(world, 'session', { username })
  const caller = callerOver((key, fields) => send(world, catalogue[key].method, apiPath + catalogue[key].url, fields, token))
  return { ...caller, world, token }
}
