/*
 * Keeps the credit and dividend quotas as a list of signed changes, from which the answers derive
 * their figures. `changeQuota` is the way in for purchases and seeds, and `readPool` picks the
 * pool and the caller's own changes for most answers. For credit pools the user's `creditLimit` is
 * kept in step with the list.
 */
import Big from 'big.js'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../answer.ts'
import { usersOf } from '../people/users.ts'
import { day, timeText } from '../time.ts'
import { charge, type Bill } from '../wallet/cashier.ts'
import { sumOf } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'
import { pools, quotaTiers, type Pool } from './data/pools.ts'

interface Change {
  userId: number
  poolId: number
  /** What is earned uses the quota up, and is negative. */
  amount: string
  note: string
  time: number
}

/** The latest first. What a user's record grants at first lies in the first pool. */
const changesOf = defineState((world): Change[] =>
  usersOf(world)
    .filter(({ creditLimit }) => Big(creditLimit).gt(0))
    .map(({ id, creditLimit }) => ({ userId: id, poolId: 1, amount: creditLimit, note: '开户授信', time: world.now() - 90 * day })),
)

export function changeQuota(world: World, change: Omit<Change, 'time'>): void {
  // The list must exist before the limit below moves: its opening grant is copied from
  // `creditLimit` and would otherwise contain this change already.
  changesOf(world).unshift({ ...change, time: world.now() })
  const user = usersOf(world).find(({ id }) => id === change.userId)!
  // Both credit pools feed the one limit; changes to dividend pools leave it alone.
  if (pools.some(({ id, type }) => id === change.poolId && type === 0)) user.creditLimit = Big(user.creditLimit).plus(change.amount).toFixed(2)
}

/** Without `pool_id`, the first of its type. */
function readPool({ fields, world, user }: SignedInCall, type: number): Pool & { changes: Change[] } {
  const wanted = fields.number('pool_id')
  // The type has to fit as well: asking for pool 3 as a credit pool is refused.
  const pool = pools.find(one => one.type === type && (!wanted || one.id === wanted))
  if (!pool) throw new Refused('额度池不存在')
  return { ...pool, changes: changesOf(world).filter(({ userId, poolId }) => userId === user.id && poolId === pool.id) }
}

const isGrant = ({ amount }: Change): boolean => Big(amount).gt(0)

const figures = (type: number) =>
  signedIn(call => {
    const { id, pool_name, changes } = readPool(call, type)
    // Everything summed is what is left, the positive changes alone are what was granted, and the
    // difference has been earned. Grants of 800.00 with 94.00 used give 706.00 available.
    const [available, total] = [sumOf(changes), sumOf(changes.filter(isGrant))]
    const amounts = { available_amount: available.toFixed(2), total_amount: total.toFixed(2), earned_amount: total.minus(available).toFixed(2) }
    return ok({ pool_name, current_pool_id: id, ...amounts })
  })

export const quotaAnswers: Answers = {
  'user.salary_list': ({ fields }) => ok({ list: pools.filter(({ type }) => type === fields.number('type')) }),
  'user.user_credit_info': figures(0),
  'user.user_dividend_info': figures(1),

  'user.user_quota_log': signedIn(call => {
    const { fields } = call
    // Any other tab, or none, shows the deductions.
    const wantsGrants = fields.text('tab') === 'increase'
    const changes = readPool(call, fields.number('type')).changes.filter(change => isGrant(change) === wantsGrants)
    const rows = changes.map(({ note, amount, time }) => ({
      note,
      status_text: wantsGrants ? '已到账' : '已扣减',
      amount: wantsGrants ? `+${amount}` : amount,
      create_time: timeText(time),
    }))
    return ok(pageOf(rows, fields, 15))
  }),

  'v2.quota.quota_list': signedIn(call => {
    const { pool_name, changes } = readPool(call, 0)
    // The limit shown is that of this one pool, not the user's `creditLimit`, which spans both
    // credit pools.
    return ok({ pool_name, credit_limit: sumOf(changes).toFixed(2), recharge_money: quotaTiers, pay_type: { wechat: '微信', alipay: '支付宝' } })
  }),

  'v2.quota.quota_pay': signedIn(call => {
    const { fields, world, user } = call
    const pool = readPool(call, 0)
    // Id and price must belong together: `pay_id` 2 goes with "50", and with "10" it is refused.
    const tier = quotaTiers.find(({ id, quota }) => id === fields.number('pay_id') && quota === fields.text('money'))
    if (!tier) return refuse('请选择充值金额')
    const bill: Bill = {
      amount: Big(tier.quota).toFixed(2),
      subject: '购买授信额度',
      problem: () => '',
      // Nothing is granted here. The callback goes along with the bill and adds `react_num`, so
      // the 50 tier brings 150.00.
      paid: () => changeQuota(world, { userId: user.id, poolId: pool.id, amount: tier.react_num, note: '购买授信额度' }),
    }
    return charge(call, bill, fields.text('type'))
  }),
}
