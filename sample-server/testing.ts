import { randomUUID } from 'node:crypto'
import { catalogue } from '../src/kavero/request/catalogue.ts'
import { callerOver, type Caller } from './caller.ts'
import { control } from './control.ts'
import { dispatch } from './dispatch.ts'
import { userNamed } from './people/users.ts'
import { worldNamed } from './worlds.ts'

/** For the tests of a domain: a world of their own, and its people, who call it without a network. */
export function testWorld() {
  const name = randomUUID()
  const world = worldNamed(name)
  return {
    world,
    control: (path: string, fields: Record<string, unknown> = {}) => control(path, fields, name),
    /** Signed in as this user; null for a visitor. */
    as(username: string | null = 'zhangsan1'): Caller {
      const token = username === null ? '' : world.openSession(userNamed(world, username)!)
      return callerOver(async (key, fields) => {
        const { method, url } = catalogue[key]
        // A copy, as over the wire: what the server changes later must not change a reply.
        return structuredClone(await dispatch({ method, path: url, fields: { ...fields }, token, world: name, origin: 'http://localhost' }))
      })
    },
  }
}
