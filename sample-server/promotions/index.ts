/*
 * Puts the promotion answers, their banner pictures and the seeded history together as one domain.
 * The history is not written as finished data: sign-ins, votes and purchases go through the
 * functions that live calls use, run at earlier times, so points and teams follow from the
 * ordinary rules. Coupons are the exception and are pushed with their final status.
 */
import type { Domain } from '../domain.ts'
import { buy } from '../orders/paid-order.ts'
import { userNamed } from '../people/users.ts'
import { drawShelf } from '../pictures/scenery.ts'
import { shopOf } from '../shop/state.ts'
import { day, hour } from '../time.ts'
import type { World } from '../world.ts'
import { listAnswers } from './answers/lists.ts'
import { teamAnswers } from './answers/teams.ts'
import { voteAnswers } from './answers/votes.ts'
import { signAnswers, signToday } from './sign.ts'
import { allTeams } from './teams.ts'
import { castVote, votesOf } from './votes.ts'

/**
 * Arguments for `drawShelf` by picture name. The vote names match the `vote${poll.id}.png`
 * addresses in the poll list, so a new poll needs an entry here.
 */
const banners: Record<string, Parameters<typeof drawShelf>> = {
  members: ['会员甄选', '下单即赠算力', ['laptop', 'watch']],
  vote1: ['零食擂台', '为你的最爱投一票', ['cookie', 'honey']],
  vote2: ['通勤好物', '每天都想带着它', ['headphones', 'backpack']],
  vote3: ['春日出游', '装备评选即将开始', ['suitcase', 'shoe']],
  vote4: ['居家小物', '幸福感之选', ['lamp', 'plant']],
}

/** What zhangsan1 has taken part in. */
function addHistory(world: World): void {
  const user = userNamed(world, 'zhangsan1')!
  // Oldest first, because the points of a day depend on the days already signed. The last three,
  // for instance, earn 10, 15 and 20 points. Today stays unsigned.
  for (const days of [16, 15, 12, 9, 8, 3, 2, 1]) world.ago(days * day, () => signToday(world, user.id))

  // The polls count their days from the first look at them, which must not lie in the past.
  votesOf(world)
  // Candidate ids are the poll's id times 100 plus the goods id: 429 is goods 29 in poll 4, which
  // ran from 14 to 7 days ago. Each vote must fall within its poll's days, or `castVote` refuses
  // it.
  for (const [days, candidate] of [[10, 429], [9, 427], [1, 113]] as const) world.ago(days * day, () => castVote(world, user.id, candidate))

  // Teams of strangers come after the paid ones, so the last match is one of theirs. Its id
  // depends on goods and place alone and therefore also holds two days earlier.
  const strangers = allTeams(world).findLast(({ goods }) => goods.id === 31)!
  world.ago(2 * day, () => buy(world, user, { goods: [31], order: { buy_type: 'groupon', groupon_id: strangers.id } }))
  world.ago(2 * hour, () => buy(world, user, { goods: [48], order: { buy_type: 'groupon' } }))

  for (const [couponId, status] of [[4, 'used'], [5, 'expired'], [6, 'no_can_use']] as const) {
    shopOf(world).userCoupons.push({ id: world.newId(), userId: user.id, couponId, status })
  }
}

/**
 * `Object.hasOwn` keeps inherited names such as "constructor" from being taken for banners; an
 * unknown name gives undefined.
 */
export const promotions: Domain = {
  answers: [listAnswers, signAnswers, teamAnswers, voteAnswers],
  pictures: { promotion: name => (Object.hasOwn(banners, name) ? drawShelf(...banners[name]!) : undefined) },
  seed: addHistory,
}
