import type { ServerNumber } from '@/records/reply'

interface Somebody {
  user_id: ServerNumber
}

export const idsOf = (people: Somebody[]): ServerNumber[] => people.map(({ user_id }) => user_id)

/** The ticked people after a tap on one of them, in the order of ticking. */
export function toggled<One extends Somebody>(ticked: One[], person: One): One[] {
  const others = ticked.filter(({ user_id }) => user_id !== person.user_id)
  return others.length < ticked.length ? others : [...ticked, person]
}
