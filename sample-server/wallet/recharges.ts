/*
 * Keeps each world's recharges from order to payment. orderRecharge records an unpaid one for a
 * known tier; settleRecharge marks it paid and credits the VT, with the gift as an entry of its
 * own.
 */
import { Refused, type SignedInCall } from '../answer.ts'
import { defineState, type World } from '../world.ts'
import { rechargeTiers } from './data/recharges.ts'
import { credit } from './ledger.ts'

export interface Recharge {
  id: number
  userId: number
  tier: (typeof rechargeTiers)[number]
  withGift: boolean
  isPaid: boolean
  /** Of one that is paid outside the app: whether the proof has been handed in. */
  voucher?: 'due' | 'given'
}

export const rechargesOf = defineState((): Recharge[] => [])

export const hasRecharged = (world: World, userId: number): boolean => rechargesOf(world).some(one => one.isPaid && one.userId === userId)

/** For the tier whose id stands in this field. */
export function orderRecharge({ fields, world, user }: SignedInCall, field: string, terms: Pick<Recharge, 'withGift' | 'voucher'>): Recharge {
  const tier = rechargeTiers.find(({ id }) => id === fields.number(field))
  if (!tier) throw new Refused('请选择充值金额')
  const recharge = { id: world.newId(), userId: user.id, tier, isPaid: false, ...terms }
  rechargesOf(world).push(recharge)
  return recharge
}

/**
 * Credits on every call, so call it once per recharge; for outside payments, Payments.notice sees
 * to that.
 */
export function settleRecharge(world: World, recharge: Recharge): void {
  const { userId, tier, withGift, voucher } = recharge
  // Must come before isPaid is set: afterwards hasRecharged would count this very recharge, and
  // nobody would get first_gift.
  const gift = hasRecharged(world, userId) ? tier.givenum : tier.first_gift
  const add = (amount: string, note: string) => credit(world, { userId, coin: 'VT', amount, note, kind: 'recharge' })
  recharge.isPaid = true
  add(tier.num, voucher ? '线下充值' : '钱包充值')
  if (withGift) add(gift, '充值赠送')
}
