/*
 * Turns a member's empty slots into places that can be chosen, and names their side.
 */
import type { DesignatedPosition, PlaceableMember } from '@/records/invitation'

export function placesOf({ uid, nickname, invite_code, empty_slots }: PlaceableMember): DesignatedPosition[] {
  // A position of 0 or "0" is the left slot, and whatever else is the right one.
  return empty_slots.map(({ position, position_label }) => ({
    nodeId: uid,
    nodeName: nickname,
    slot: Number(position) === 0 ? 'left' : 'right',
    slotName: position_label,
    inviteCode: invite_code,
    position,
  }))
}

export const sideName = ({ slot }: DesignatedPosition): string => (slot === 'left' ? '左' : '右')
