import type { ApiReply } from '../../src/records/reply.ts'
import { refuse, type Fields } from '../answer.ts'
import type { Control } from '../domain.ts'
import type { World } from '../world.ts'
import { userNamed, type User } from './users.ts'

/** A control that is about the user whom its field `username` names. */
export const forUser =
  (control: (call: { fields: Fields; world: World; user: User }) => ApiReply): Control =>
  ({ fields, world }) => {
    const user = userNamed(world, fields.text('username'))
    return user ? control({ fields, world, user }) : refuse('用户不存在')
  }
