import { cast } from '../people/data/cast.ts'
import { userInvited } from '../people/users.ts'
import { day } from '../time.ts'
import { credit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { castPlaces, invitedByHead } from './data/team.ts'

/** 0 is left, 1 right. */
export type Side = 0 | 1
export const sides: Side[] = [0, 1]

interface Place {
  parentId: number
  side: Side
}

/** Somebody who came by an invitation: whose it was, and where they hang in the tree. The two need not be the same person. */
export interface Member extends Place {
  userId: number
  inviterId: number
  joinedAt: number
  /** The red packet that the inviter got for them. */
  reward?: string
}

const headId = 7
const rewardPerFriend = '2.00'

export const membersOf = defineState((world): Member[] =>
  castPlaces.map((way, place) => {
    const parentId = cast[castPlaces.indexOf(way.slice(0, -1))]?.id ?? headId
    const inviterId = place < invitedByHead ? headId : parentId
    return { userId: cast[place]!.id, inviterId, parentId, side: way.endsWith('L') ? 0 : 1, joinedAt: world.now() - (88 - 2 * place) * day }
  }),
)

export const memberOf = (world: World, id: number): Member | undefined => membersOf(world).find(({ userId }) => userId === id)

export const childAt = (world: World, id: number, side: Side): number | undefined =>
  membersOf(world).find(member => member.parentId === id && member.side === side)?.userId

export const freeSidesOf = (world: World, id: number): Side[] => sides.filter(side => !childAt(world, id, side))

/** Somebody and all who hang beneath them, level by level and from left to right. */
export function branchOf(world: World, id: number | undefined): number[] {
  const branch = id ? [id] : []
  for (const memberId of branch) branch.push(...sides.flatMap(side => childAt(world, memberId, side) ?? []))
  return branch
}

/** The latest first. */
export const inviteesOf = (world: World, id: number): Member[] => membersOf(world).filter(({ inviterId }) => inviterId === id).reverse()

/** All who came by somebody's invitations, and by theirs. */
export const teamOf = (world: World, id: number): number[] => inviteesOf(world, id).flatMap(({ userId }) => [userId, ...teamOf(world, userId)])

function firstFreePlace(world: World, branchId: number): Place {
  const parentId = branchOf(world, branchId).find(id => freeSidesOf(world, id).length)!
  return { parentId, side: freeSidesOf(world, parentId)[0]! }
}

/** The place itself while it is free, else the first free one beneath it. */
function slideFrom(world: World, place: Place): Place {
  const occupant = childAt(world, place.parentId, place.side)
  return occupant ? firstFreePlace(world, occupant) : place
}

/** Automatic placement fills the side with fewer people. */
export function weakerSide(world: World, id: number): Side {
  const [left, right] = sides.map(side => branchOf(world, childAt(world, id, side)).length)
  return right! < left! ? 1 : 0
}

userInvited.on((world, { user, inviter, beneath, position }) => {
  // An inviter is for ever, and nobody joins their own team.
  if (memberOf(world, user.id) || branchOf(world, user.id).includes(inviter.id)) return
  const isPromised = beneath && branchOf(world, inviter.id).includes(beneath.id)
  const wanted: Place = isPromised
    ? { parentId: beneath.id, side: position ? 1 : 0 }
    : { parentId: inviter.id, side: weakerSide(world, inviter.id) }
  membersOf(world).push({ ...slideFrom(world, wanted), userId: user.id, inviterId: inviter.id, joinedAt: world.now(), reward: rewardPerFriend })
  credit(world, { userId: inviter.id, coin: 'VT', purse: 'share', kind: 'reward', amount: rewardPerFriend, note: `邀请${user.nickname}奖励` })
})
