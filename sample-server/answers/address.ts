/*
 * Reads the addresses of the signed-in user: the whole list, the default one, or one by id. The id
 * is searched among the user's own addresses only, so a foreign id gets the same refusal as an
 * unknown one.
 */
import { ok, refuse, signedIn, type Answers } from '../answer.ts'
import type { Address } from '../data/addresses.ts'
import type { User, World } from '../world.ts'

const addressesOf = (world: World, user: User): Address[] => world.addresses.filter(({ userId }) => userId === user.id)

export const addressAnswers: Answers = {
  'address.list': signedIn(({ world, user }) => ok(addressesOf(world, user))),
  'address.defaults': signedIn(({ world, user }) => {
    const address = addressesOf(world, user).find(({ is_default }) => is_default === '1')
    // Having no default address is a success with null, not a refusal.
    return ok(address ?? null)
  }),
  'address.info': signedIn(({ fields, world, user }) => {
    const address = addressesOf(world, user).find(({ id }) => id === fields.number('id'))
    return address ? ok(address) : refuse('地址不存在')
  }),
}
