/*
 * Answers two lists about joining a shop for a fee: who joined a given shop, for those who run it,
 * and which shops the signed-in user joined. Both filter one fixed table of memberships and work
 * out the repayment of each match from its fee and age. The first list checks the right to see the
 * shop before it collects members, and adds a face, names and a masked number. The second needs no
 * such check, as it keeps only the caller's own entries, and adds the shop's face instead.
 */
import type { Franchise } from '../../../src/records/restaurant.ts'
import { ok, pageOf, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { demand, demandRight, findOffice, jobOf } from '../../company/offices.ts'
import { nearbyOf } from '../../nearby/shops.ts'
import { faceOf, findUser, hideMobile } from '../../people/users.ts'
import { logoOf } from '../../shop/data/companies.ts'
import { shopsOf, workplacesOf } from '../../shopkeepers/own-shop.ts'
import { takeawayOf } from '../../takeaway/state.ts'
import { dateText, day } from '../../time.ts'
import type { World } from '../../world.ts'

/**
 * The numbers are compared directly with the type field of a call. The type also decides where a
 * shopId is looked up: among restaurants and nearby shops, or among company offices.
 */
const [local, company] = [1, 2]

/** Who has joined which shop, with how many yuan, and how many days ago. */
const memberships = [
  { type: local, shopId: 9, userId: 7, fee: 2000, days: 96 },
  { type: local, shopId: 9, userId: 103, fee: 5000, days: 180 },
  { type: local, shopId: 9, userId: 108, fee: 1000, days: 420 },
  { type: local, shopId: 21, userId: 104, fee: 3000, days: 45 },
  { type: local, shopId: 21, userId: 111, fee: 8000, days: 210 },
  { type: local, shopId: 11, userId: 8, fee: 1500, days: 130 },
  { type: company, shopId: 4, userId: 105, fee: 10_000, days: 75 },
  { type: company, shopId: 4, userId: 7, fee: 6000, days: 390 },
]

/** A fee comes back one and a half times, day by day over a year. */
function franchiseOf(world: World, { fee, days }: (typeof memberships)[number]): Franchise {
  // After 96 days a fee of 2000 has share 0.263, so 789.04 of the expected 3000.00 is paid and the
  // status is 1. The cap matters from day 365 on: after 420 days a fee of 1000 stays at 1500.00
  // with status 2.
  const share = Math.min(days / 365, 1)
  return {
    status: share < 1 ? 1 : 2,
    status_txt: share < 1 ? '分红中' : '已完成',
    participation_fee: fee.toFixed(2),
    profited_amount: (fee * 1.5 * share).toFixed(2),
    expect_profited_amount: (fee * 1.5).toFixed(2),
    create_time: dateText(world.now() - days * day),
  }
}

function shopFace(world: World, type: number, shopId: number) {
  if (type === company) {
    // The fixed table must name offices and shops that exist, since neither lookup here has an
    // answer for a missing one.
    const office = findOffice(world, shopId)!
    return { store_name: office.company.name, store_logo: logoOf(office.company), address: office.address }
  }
  // Restaurants are searched first, so a restaurant wins if a nearby shop has the same id.
  const shop = [...takeawayOf(world).restaurants, ...nearbyOf(world).shops].find(({ id }) => id === shopId)!
  return { store_name: shop.name, store_logo: shop.logo, address: shop.address }
}

function checkRunsIt({ world, user }: SignedInCall, type: number, shopId: number): void {
  // Any type other than company is treated as a local shop, where owning it or working there is
  // enough.
  if (type !== company) {
    return demand([...shopsOf(world, user.id), ...workplacesOf(world, user.id)].some(({ id }) => id === shopId), '无权管理该店铺')
  }
  const job = jobOf(world, user)
  // A user without a job has no company id to compare and is refused here, before the right itself
  // is asked for.
  demand(job?.office.company.id === shopId, '无权操作该店铺')
  demandRight(job, 'join_auth')
}

export const franchiseAnswers: Answers = {
  'take.join_user': signedIn(call => {
    const [type, shopId] = [call.fields.number('type'), call.fields.number('store_id')]
    checkRunsIt(call, type, shopId)
    // An empty array adds nothing to the list, so entries of other shops and members whose user is
    // not found both drop out.
    const members = memberships.flatMap(one => {
      const user = one.type === type && one.shopId === shopId && findUser(call.world, one.userId)
      if (!user) return []
      const { nickname, username, mobile } = user
      return { ...franchiseOf(call.world, one), avatar: faceOf(user), nickname, username, mobile: hideMobile(mobile) }
    })
    return ok(pageOf(members, call.fields))
  }),

  'take.join_shop': signedIn(({ fields, world, user }) => {
    const joined = memberships.filter(({ type, userId }) => type === fields.number('type') && userId === user.id)
    return ok(pageOf(joined.map(one => ({ ...franchiseOf(world, one), ...shopFace(world, one.type, one.shopId) })), fields))
  }),
}
