import type { ApiReply } from '../src/records/reply.ts'
import { Fields, ok, refuse } from './answer.ts'
import { forgetWorld, worldNamed } from './world.ts'

/** Paths below /sample/ with which tests set the scene: POST them with the cookie "world" of the visitor. */
export function control(method: string, path: string, values: Record<string, unknown>, name?: string): ApiReply {
  const fields = new Fields(values)
  const world = worldNamed(name)
  switch (`${method} ${path}`) {
    case 'POST reset':
      forgetWorld(name)
      return ok(null)
    case 'POST clock':
      world.advance(fields.number('seconds'))
      return ok({ now: world.now() })
    case 'POST session': {
      const user = world.users.find(({ username }) => username === fields.text('username'))
      return user ? ok({ token: world.openSession(user) }) : refuse('用户不存在')
    }
    case 'POST sms':
      return ok({ code: world.sms.lastCode(fields.text('mobile')) ?? '' })
    default:
      return refuse('接口不存在')
  }
}
