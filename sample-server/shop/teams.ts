/*
 * Makes up the group-buying teams that a goods offers for joining; nothing is stored, and the
 * teams follow from the goods' id, its promotion and the clock.
 */
import type { GrouponTeam } from '../../src/records/goods.ts'
import { avatarOf } from '../people/users.ts'
import { hour } from '../time.ts'
import type { World } from '../world.ts'
import { activityOf } from './goods-records.ts'
import { shopOf } from './state.ts'

const leaders = ['小橘子', '江南雨', '阿木', '晚风', '七月']

/** Teams of strangers that wait for one more member. A full hour has as many as any other. */
export function waitingTeams(world: World, goodsId: number): GrouponTeam[] {
  const goods = shopOf(world).goods.find(({ id }) => id === goodsId)
  const activity = goods && activityOf(goods)
  if (activity?.type !== 'groupon') return []
  const nextHour = Math.ceil(world.now() / hour) * hour
  // Two to five teams, as many as there are leaders at most: goods 25 would get three, 2500 to
  // 2502. They expire an hour apart, the first after the next full hour.
  return leaders.slice(0, 2 + (goodsId % 4)).map((user_nickname, place) => ({
    id: goodsId * 100 + place,
    leader: { user_nickname, user_avatar: avatarOf(`writer-${place}`) },
    num: activity.teamSize,
    current_num: activity.teamSize - 1,
    expiretime: nextHour + place * hour + 700,
  }))
}
