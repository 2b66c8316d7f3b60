import type { ApiReply } from '../src/records/reply.ts'
import { Fields, ok, refusalOf, refuse } from './answer.ts'
import { gather } from './registry.ts'
import { forgetWorld, liveIn, worldNamed } from './worlds.ts'

const controls = gather(domain => [domain.controls])

/** Paths below /sample/, all POSTed with the cookie "world" of the visitor. Those of the world itself stand here. */
export function control(path: string, values: Record<string, unknown>, worldName?: string): ApiReply {
  const fields = new Fields(values)
  const world = worldNamed(worldName)
  switch (path) {
    case 'reset':
      forgetWorld(worldName)
      return ok(null)
    case 'seed':
      liveIn(world)
      return ok(null)
    case 'clock':
      world.advance(fields.number('seconds'))
      return ok({ now: world.now() })
    default:
      try {
        return controls.get(path)?.({ fields, world }) ?? refuse('接口不存在')
      } catch (error) {
        return refusalOf(error)
      }
  }
}
