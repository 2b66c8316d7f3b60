import { catalogue, type ApiKey } from '../src/kavero/request/catalogue.ts'
import type { ApiReply } from '../src/records/reply.ts'
import { Fields, refuse, sessionExpired } from './answer.ts'
import { answers } from './answers/index.ts'
import { worldNamed } from './world.ts'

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

/** Several keys can share a path: any of them may hold the answer, and one open key opens the path. */
const keysByPath = new Map<string, ApiKey[]>()
for (const key of Object.keys(catalogue) as ApiKey[]) {
  const { method, url } = catalogue[key]
  const address = addressOf(method, url)
  keysByPath.set(address, [...(keysByPath.get(address) ?? []), key])
}

function addressOf(method: string, path: string): string {
  return `${method} ${path.replace(/^\/+/, '')}`
}

const unanswered = new Set<string>()

export async function dispatch(request: ApiRequest): Promise<ApiReply> {
  const keys = keysByPath.get(addressOf(request.method, request.path))
  if (!keys) return refuse('接口不存在')

  const world = worldNamed(request.world)
  const token = request.token ?? ''
  const user = world.userOfSession(token)
  if (!user && keys.every(key => catalogue[key].auth)) return sessionExpired()

  const answer = keys.map(key => answers[key]).find(Boolean)
  if (!answer) {
    const names = keys.join(', ')
    if (!unanswered.has(names)) console.info(`sample server: no answer yet for ${names}`)
    unanswered.add(names)
    return refuse('示例服务器暂不支持该功能')
  }
  return answer({ fields: new Fields(request.fields), world, user, token, origin: request.origin ?? '' })
}
