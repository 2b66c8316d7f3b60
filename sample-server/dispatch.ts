/*
 * Turns one API request into one reply. Method and path lead to the catalogue keys that share
 * them; the session is checked against these keys, then the claims of the domains are asked, then
 * the answer filed under the address, and at last a refusal stands in. A successful reply with
 * data for a signed-in user also passes through the additions of the domains before it goes out.
 */
import { catalogue, type ApiKey } from '../src/kavero/request/catalogue.ts'
import type { ApiReply } from '../src/records/reply.ts'
import { Fields, refusalOf, refuse, sessionExpired, type Answer, type Call, type Refusal, type SignedInCall } from './answer.ts'
import { userOfSession } from './people/users.ts'
import { domains, gather } from './registry.ts'
import { worldNamed } from './worlds.ts'

interface ApiRequest {
  method: string
  /** Below the API address, without the query. */
  path: string
  fields?: Record<string, unknown>
  token?: string
  /** Name of the visitor's world: the value of the cookie "world". */
  world?: string
  origin?: string
}

/**
 * Leading slashes go, so "/a/b" and "a/b" give the same address under one method.
 */
const addressOf = (method: string, path: string): string => `${method} ${path.replace(/^\/+/, '')}`
const addressOfKey = (key: string): string => addressOf(catalogue[key as ApiKey].method, catalogue[key as ApiKey].url)

/** Several keys can share a path: any of them may hold the answer, and one open key opens the path. */
const keysByAddress = new Map<string, ApiKey[]>()
for (const key of Object.keys(catalogue) as ApiKey[]) {
  keysByAddress.set(addressOfKey(key), [...(keysByAddress.get(addressOfKey(key)) ?? []), key])
}

const answers = gather<Answer>(domain => domain.answers ?? [], addressOfKey)
const unanswered = new Set<string>()

export async function dispatch(request: ApiRequest): Promise<ApiReply> {
  const address = addressOf(request.method, request.path)
  const keys = keysByAddress.get(address)
  if (!keys) return refuse('接口不存在')

  const world = worldNamed(request.world)
  const token = request.token ?? ''
  const user = userOfSession(world, token)
  // One key without `auth` is enough to let a call without a user through, so an answer at such an
  // address must cope with an undefined user.
  if (!user && keys.every(key => catalogue[key].auth)) return sessionExpired()

  const call = { fields: new Fields(request.fields), world, user, token, origin: request.origin ?? '' }
  // The async wrapper turns a throw inside a claim or an answer into a rejection, which
  // `refusalOf` then makes into a reply.
  const answer = async () => claimed(keys, call) ?? answers.get(address)?.(call) ?? notYet(keys)
  const reply = await answer().catch(refusalOf)
  return reply.code === 1 && reply.data && user ? { ...reply, data: withAdditions(keys, { ...call, user }, reply.data) } : reply
}

function claimed(keys: ApiKey[], call: Call): ReturnType<Answer> | undefined {
  for (const claim of domains.flatMap(({ claims }) => keys.flatMap(key => claims?.[key] ?? []))) {
    const reply = claim(call)
    if (reply) return reply
  }
  return undefined
}

type Addition = (call: SignedInCall, record: object) => object

function withAdditions(keys: ApiKey[], call: SignedInCall, record: object): object {
  const additions = domains.flatMap(domain => keys.flatMap(key => (domain.additions?.[key] as Addition | undefined) ?? []))
  // Each addition sees what the earlier ones made, and on the same field the later one wins.
  return additions.reduce<object>((soFar, add) => ({ ...soFar, ...add(call, soFar) }), record)
}

function notYet(keys: ApiKey[]): Refusal {
  const names = keys.join(', ')
  // The set keeps the console to one line for each group of keys.
  if (!unanswered.has(names)) console.info(`sample server: no answer yet for ${names}`)
  unanswered.add(names)
  return refuse('示例服务器暂不支持该功能')
}
