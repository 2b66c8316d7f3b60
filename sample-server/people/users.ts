import { defineEvent, defineState, type World } from '../world.ts'
import { newcomer, users, type UserSeed } from './data/users.ts'

export type User = UserSeed

export const usersOf = defineState((): User[] => structuredClone(users))

export const findUser = (world: World, id: number | undefined): User | undefined => usersOf(world).find(user => user.id === id)

export const userNamed = (world: World, name: string): User | undefined => usersOf(world).find(({ username }) => username === name)

export const userOfSession = (world: World, token: string): User | null => findUser(world, world.userIdOfSession(token)) ?? null

export function addUser(world: World, details: Pick<User, 'username' | 'nickname' | 'password'> & Partial<User>): User {
  const id = world.newId()
  const user = { ...newcomer, mobile: '', inviteCode: `TV${id}`, ...details, id }
  usersOf(world).push(user)
  return user
}

/** Somebody has named their inviter, and maybe the member beneath whom a link has promised them a place. */
export const userInvited = defineEvent<{ user: User; inviter: User; beneath?: User; position?: number }>()

/** A drawn face: the same name always has the same. */
export const avatarOf = (name: string | number): string => `/imgs/avatar/${name}.png`

export const faceOf = ({ id, avatar }: User): string => avatar ?? avatarOf(id)

export const uidTitle = ({ id }: User): string => String(10_000 + id)

export const hideMobile = (mobile: string): string => mobile.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')
