/*
 * Makes red packets, hands out their shares and refunds what is left after a day. makePacket deals
 * all shares in advance, takes the whole amount from the sender and starts the expiry timer. claim
 * then pays the next share in line, after obstacle has found no reason against it. The packet's
 * list of claims is the shared record: its length picks the next share and tells when the packet
 * is empty.
 */
import Big from 'big.js'
import { refuse, Refused, type Refusal } from '../answer.ts'
import { nameIn } from '../chat/friends.ts'
import { postMessage } from '../chat/messages.ts'
import { day } from '../time.ts'
import { credit, debit, sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import type { Gift } from './paying.ts'

export const bagTypes = { oneToOne: 0, lucky: 1, normal: 2, exclusive: 3 }

interface Claim {
  id: number
  userId: number
  amount: string
  time: number
}

type PacketOrder = Gift & { type: number; count: number; /** Only this person may open it. */ receiverId?: number }

export interface Packet extends PacketOrder {
  id: number
  /** Dealt when it is made, so that they add up whoever comes when. */
  shares: string[]
  claims: Claim[]
  isExpired: boolean
  /** Its message stands in the conversation. */
  isAnnounced: boolean
}

export const packetsOf = defineState(() => new Map<number, Packet>())

/** In whole units of the coin's last decimal, at least one each. */
function deal({ amount, coin, count, type }: PacketOrder): string[] {
  // Counting in whole units keeps fractions out of the split: at four decimals, 3.3333 becomes
  // 33333 units.
  const unitsInCoin = 10 ** coin.decimals
  let left = Big(amount).times(unitsInCoin).toNumber()
  if (left < count) throw new Refused('单个红包金额过低')
  return Array.from({ length: count }, (_, place) => {
    const takers = count - place
    const mean = Math.floor(left / takers)
    // A lucky share lies between 1 and 2 × mean − 1, so it averages the mean and leaves at least
    // one unit for everyone after it. With 10 units for 4 takers the mean is 2 and the first share
    // is 1 to 3. The last taker's mean is all that is left, so the shares add up. Equal packets
    // work out the mean anew each time and push the remainder to the end: 2, 2, 3, 3.
    const units = type === bagTypes.lucky && takers > 1 ? 1 + Math.floor(Math.random() * (2 * mean - 1)) : mean
    left -= units
    return Big(units).div(unitsInCoin).toFixed(coin.decimals)
  })
}

export const isEmptied = ({ claims, count }: Packet): boolean => claims.length === count

export const claimOf = ({ claims }: Packet, userId: number): Claim | undefined => claims.find(claim => claim.userId === userId)

function expire(world: World, packet: Packet): void {
  // An emptied packet never becomes expired, so late comers still hear that it is empty.
  if (isEmptied(packet)) return
  packet.isExpired = true
  const amount = Big(packet.amount).minus(sumOf(packet.claims)).toFixed()
  credit(world, { userId: packet.senderId, coin: packet.coin.shortname, amount, note: '红包过期退款', kind: 'refund' })
}

export function makePacket(world: World, order: PacketOrder): Packet {
  // deal throws when the amount is too small, and does so before any money moves.
  const packet: Packet = { ...order, id: world.newId(), shares: deal(order), claims: [], isExpired: false, isAnnounced: false }
  // Comes before the packet is stored: if the debit throws, there is neither a packet to open nor
  // a timer to refund it.
  debit(world, { userId: order.senderId, coin: order.coin.shortname, amount: order.amount, note: '发出红包', kind: 'red_packet' })
  packetsOf(world).set(packet.id, packet)
  world.after(day, () => expire(world, packet))
  return packet
}

/** Why this person can't open it now. */
export function obstacle(world: World, packet: Packet, userId: number): Refusal | undefined {
  const { receiverId, conversation } = packet
  // The order decides the answer: who has already claimed hears that first, even if the packet is
  // expired or empty by now.
  if (claimOf(packet, userId)) return refuse('你已领取过该红包', 4)
  if (packet.isExpired) return refuse('该红包已超过24小时，已过期', -1)
  if (receiverId && receiverId !== userId) return refuse(`仅${nameIn(world, receiverId, conversation)}可领取`, 3)
  return isEmptied(packet) ? refuse('手慢了，红包派完了', -1) : undefined
}

export function claim(world: World, packet: Packet, userId: number): void {
  // Nothing is awaited between this check and the push below, so two claims at once can't get the
  // same share.
  const problem = obstacle(world, packet, userId)
  if (problem) throw new Refused(problem.msg)
  const { conversation, senderId } = packet
  // Shares go out in the order dealt. One is left here, because obstacle refuses an emptied
  // packet.
  const amount = packet.shares[packet.claims.length]!
  const [send_user_name, get_user_name] = [senderId, userId].map(id => nameIn(world, id, conversation))
  const { id, time } = credit(world, { userId, coin: packet.coin.shortname, amount, note: `领取${send_user_name}的红包`, kind: 'red_packet' })
  packet.claims.push({ id, userId, amount, time })
  const notice = { type: 'envelope', send_user: senderId, get_user: userId, send_user_name, get_user_name, packet_id: packet.id }
  // Built after the push, so the claim that takes the last share is announced with status 1.
  postMessage(world, conversation, { senderId: 0, kind: 'system_v2', content: { ...notice, status: Number(isEmptied(packet)) } })
}
