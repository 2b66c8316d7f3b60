import Big from 'big.js'
import { Refused, type SignedInCall } from '../answer.ts'
import { defineState, type World } from '../world.ts'
import { walletCoins } from './coins.ts'
import type { Coin, CoinName } from './data/coins.ts'
import { accountId, recordsOf, sumOf, type LedgerEntry } from './ledger.ts'

/** What an account's records say of an entry that somebody has to approve. Any other entry has simply succeeded. */
export interface Review {
  /** 0 waiting, 1 succeeded, 2 failed, -1 refused. */
  status: 0 | 1 | 2 | -1
  note?: string
  fee?: string
  address?: string
}

/** By the id of the ledger's entry. */
export const reviewsOf = defineState(() => new Map<number, Review>())

/** The coin of the caller's own account whose id stands in this field. */
export function readAccount({ fields, world, user }: SignedInCall, field: string): Coin {
  const coin = walletCoins(world).find(({ id }) => accountId(user.id, id) === fields.number(field))
  if (!coin) throw new Refused('账户不存在')
  return coin
}

const earningKinds = ['dividend', 'release', 'reward', 'advert']

export const isIncome = ({ amount }: LedgerEntry): boolean => Big(amount).gt(0)
export const isEarning = ({ kind }: LedgerEntry): boolean => earningKinds.includes(kind)

export const earningsOf = (world: World, userId: number, coin: CoinName): LedgerEntry[] =>
  [...recordsOf(world, userId, coin).filter(isEarning), ...recordsOf(world, userId, coin, 'profit')].filter(isIncome)

/** How much may be withdrawn and how much may be held: a first grant, and more for every payment. The latest first. */
export function quotaOf(world: World, userId: number, which: 'wallet' | 'holding') {
  const [grant, perYuan] = which === 'wallet' ? ['5000.00', 1] : ['10000.00', 3]
  const records = recordsOf(world, userId, 'VT')
  const earned = records
    .filter(({ kind }) => kind === 'payment')
    .map(({ amount, time }) => ({ memo: '消费增加额度', amount: Big(amount).abs().times(perYuan).toFixed(2), time }))
  const changes = [...earned, { memo: '开户赠送额度', amount: grant, time: records.at(-1)?.time ?? world.now() }]
  return { changes, total: sumOf(changes).toFixed(2) }
}
