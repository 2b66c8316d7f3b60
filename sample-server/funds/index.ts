/*
 * Bundles withdrawals, certificates, quotas and receiving accounts into one domain, and gives user
 * 7 a past. The seeds run through the same functions that serve live calls, each inside
 * `world.ago`, so that ledger, reviews and quota lists fit together. Money is paid in before the
 * withdrawals take it out.
 */
import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { day, hour } from '../time.ts'
import type { Review } from '../wallet/accounts.ts'
import { credit, type Purse } from '../wallet/ledger.ts'
import type { World } from '../world.ts'
import { certificateAnswers, requestCertificate } from './certificates.ts'
import { payOut, sources } from './payouts.ts'
import { drawPayCode } from './pictures.ts'
import { changeQuota, quotaAnswers } from './quotas.ts'
import { receivingAccount, receivingAnswers } from './receiving.ts'
import { shareMoneyMissing, withdrawalAnswers } from './withdrawals.ts'

const userId = 7

/**
 * From each source 75 is asked for, but the 15 and the 18 come back after their review. That
 * leaves 30 + 12 = 42 gone, within the 50 of the smallest credit above fees.
 */
const pastWithdrawals: [age: number, amount: string, verdict: Review][] = [
  [21 * day, '30', { status: 1 }],
  [14 * day, '15', { status: 2, note: '银行退票，款项已退回' }],
  [6 * day, '18', { status: -1, note: '收款人姓名与实名不符' }],
  [5 * hour, '12', { status: 0 }],
]

/** All that leaves here has come in before, so that no seed depends on what others spend. */
function seedWithdrawals(world: World): void {
  world.ago(30 * day, () => {
    credit(world, { userId, coin: 'VT', amount: '50', note: '钱包充值', kind: 'recharge' })
    credit(world, { userId, coin: 'VT', amount: '100', note: '邀请好友奖励', kind: 'reward', purse: 'share' })
    credit(world, { userId, coin: 'VQC', amount: '65', note: '活动奖励', kind: 'reward' })
  })
  // User 7 starts with a bank account, type 0, hence the assertion.
  const address = receivingAccount(world, userId, 0)!.bank_account
  for (const [age, amount, verdict] of pastWithdrawals) {
    for (const source of [sources.spending, sources.ecology, sources.share]) {
      world.ago(age, () => payOut(world, { userId, source, amount, note: '提现到银行卡' }, address, verdict))
    }
  }
  world.ago(9 * day, () => requestCertificate(world, userId, '20'))
}

function seedQuotas(world: World): void {
  const change = (daysAgo: number, poolId: number, amount: string, note: string): void =>
    world.ago(daysAgo * day, () => changeQuota(world, { userId, poolId, amount, note }))
  change(40, 1, '300.00', '购买授信额度')
  change(35, 2, '150.00', '购买授信额度')
  change(30, 3, '800.00', '消费增加分红额度')
  // Runs from the oldest day to the latest, because `changeQuota` puts each change at the front of
  // the list.
  for (let daysAgo = 20; daysAgo > 0; daysAgo--) {
    // Day 20 takes 16.50, as 20 % 7 is 6. The twenty days take 273.00 together, so the 300.00
    // bought above covers them.
    change(daysAgo, 1, `-${10 + (daysAgo % 7)}.50`, '收益扣减授信额度')
    // Day 20 takes 3.20 and day 19 takes 6.20; in all 94.00 of the 800.00 are used.
    change(daysAgo, 3, `-${3 + (daysAgo % 4)}.20`, '商家每日分红')
  }
}

export const funds: Domain = {
  answers: [certificateAnswers, quotaAnswers, receivingAnswers, withdrawalAnswers],
  additions: { 'user.userData': ({ world, user }) => ({ red_packet_withdraw_diff: user && shareMoneyMissing(world, user.id) }) },
  pictures: { paycode: drawPayCode },
  seed(world) {
    seedWithdrawals(world)
    seedQuotas(world)
  },
  controls: {
    /** Pays into a shop's income ("store") or the share money ("share"): { username, purse, amount }. */
    'funds/earn': forUser(({ fields, world, user }) =>
      ok(credit(world, { userId: user.id, coin: 'VT', purse: fields.text('purse') as Purse, amount: fields.text('amount'), note: '收入' })),
    ),
  },
}
