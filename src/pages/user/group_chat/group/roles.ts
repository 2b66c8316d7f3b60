import type { ServerNumber } from '@/records/reply'

/** A role is 0 for a member, 1 for the owner and anything else for an administrator. */
export const isOwner = (role: ServerNumber | undefined): boolean => Number(role) === 1

export const isInCharge = (role: ServerNumber | undefined): boolean => Number(role ?? 0) !== 0
