/*
 * Turns ids and request fields into people as the caller sees them. Lists go through peopleFound,
 * which names and filters them, and where sections are wanted on through inSections. The readers
 * throw Refused, so a handler stops without checking a result.
 */
import type { LetterSection, Person } from '../../src/records/contacts.ts'
import { Refused, type Fields, type SignedInCall } from '../answer.ts'
import { nameFor, nameIn } from '../chat/friends.ts'
import type { Conversation } from '../chat/state.ts'
import { compareNames, initialOf } from '../people/initial.ts'
import { faceOf, findUser, uidTitle, type User } from '../people/users.ts'
import type { World } from '../world.ts'

const longestName = 16

/**
 * An empty search is part of every name and so keeps everybody.
 */
export const holdsText = (name: string, search: string): boolean => name.toLowerCase().includes(search.toLowerCase())

export function readUser(world: World, id: number): User {
  const user = findUser(world, id)
  if (!user) throw new Refused('用户不存在')
  return user
}

export function readName(fields: Fields, field: string): string {
  const name = fields.text(field)
  // Spreading counts code points, so an emoji made of one surrogate pair counts as 1, where
  // `length` would say 2.
  if ([...name].length > longestName) throw new Refused(`最多${longestName}个字`)
  return name
}

export const namesOf = (world: World, userIds: number[]): string => userIds.map(id => nameIn(world, id)).join('、')

/** Those of these people whom the request's `search` finds: by a part of a name, or by their whole mobile number or UID. */
export function peopleFound({ world, fields, user }: SignedInCall, userIds: number[], group?: Conversation): (Person & { user_id: number })[] {
  const search = fields.text('search')
  return userIds.flatMap(id => {
    const other = readUser(world, id)
    const name = nameFor(world, user.id, id, group)
    // The last `includes` is the array's and compares whole values. The nickname is tried as well,
    // so that people shown under another name are still found by it.
    const isFound = holdsText(name, search) || holdsText(other.nickname, search) || [other.mobile, uidTitle(other)].includes(search)
    return isFound ? { user_id: id, photo: faceOf(other), name } : []
  })
}

/** From A to Z, then "#". */
export function inSections(people: Person[]): LetterSection[] {
  // Sorted before the split, so every section is in order. Whoever's initial is none of the 27
  // signs below would be in no section.
  const sorted = people.toSorted((one, other) => compareNames(one.name, other.name))
  return [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#']
    .map(letter => ({ letter, data: sorted.filter(({ name }) => initialOf(name) === letter) }))
    .filter(({ data }) => data.length > 0)
}
