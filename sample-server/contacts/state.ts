import { defineState } from '../world.ts'

export type Stage = 'waiting' | 'accepted' | 'refused'

export const stageCodes: Record<Stage, number> = { waiting: 0, accepted: 1, refused: 2 }

export interface FriendRequest {
  id: number
  fromId: number
  toId: number
  reason: string
  /** What the sender will call the new friend. */
  remark: string
  stage: Stage
}

export interface JoinRequest {
  id: number
  groupId: number
  userId: number
  inviterId: number
  /** They asked themselves, with the inviter's card. */
  isByCard: boolean
  stage: Stage
}

export const contactsOf = defineState(() => ({
  /** The newest first, as are the join requests. */
  friendRequests: [] as FriendRequest[],
  joinRequests: [] as JoinRequest[],
  /** Who came into which group, and whether their list of groups has told them. */
  arrivals: [] as { groupId: number; userId: number; isByCard: boolean; isSeen: boolean }[],
  /** Who wrote a group's notice, by the group's id. */
  notices: new Map<number, { userId: number; time: number }>(),
}))
