import { orderPaid, type Order } from '../orders/orders.ts'
import { refundLine } from '../orders/refunds.ts'
import { avatarOf, faceOf, findUser } from '../people/users.ts'
import type { Goods } from '../shop/data/goods.ts'
import { activityOf } from '../shop/goods-records.ts'
import { anyGoods, shopOf } from '../shop/state.ts'
import { day, hour } from '../time.ts'
import { defineState, type World } from '../world.ts'

export interface Team {
  id: number
  goods: Goods
  leader: { user_nickname: string; user_avatar: string }
  size: number
  /** Members without an account here. */
  strangers: number
  orders: Order[]
  expiresAt: number
}

/** The teams that somebody has paid for, the newest first. */
export const teamsOf = defineState((): Team[] => [])

const leaders = ['小橘子', '江南雨', '阿木', '晚风', '七月']
/** Far above the ids of orders, after which people's own teams are named. */
const firstStrangersId = 9_000_000

export const membersOf = ({ strangers, orders }: Team): number => strangers + orders.length
export const isOpen = (team: Team, now: number): boolean => membersOf(team) < team.size && team.expiresAt > now
export const isMember = ({ orders }: Team, userId: number): boolean => orders.some(order => order.userId === userId)

/** Teams of strangers wait for one more member, a full hour as any other, until somebody joins them. */
function strangersTeams(world: World, goods: Goods): Team[] {
  const activity = activityOf(goods)
  if (activity?.type !== 'groupon' || goods.activity) return []
  const nextHour = Math.ceil(world.now() / hour) * hour
  const teams = leaders.slice(0, 2 + (goods.id % 4)).map((user_nickname, place) => ({
    id: firstStrangersId + goods.id * 10 + place,
    goods,
    leader: { user_nickname, user_avatar: avatarOf(`writer-${place}`) },
    size: activity.teamSize,
    strangers: activity.teamSize - 1,
    orders: [],
    expiresAt: nextHour + place * hour + 700,
  }))
  return teams.filter(({ id }) => !teamsOf(world).some(joined => joined.id === id))
}

export const allTeams = (world: World): Team[] => [...teamsOf(world), ...shopOf(world).goods.flatMap(goods => strangersTeams(world, goods))]

function openTeam(world: World, order: Order, goods: Goods): Team {
  const user = findUser(world, order.userId)!
  const { teamSize = 2, teamTime = day } = activityOf(goods) ?? {}
  const leader = { user_nickname: user.nickname, user_avatar: faceOf(user) }
  const team: Team = { id: order.id, goods, leader, size: teamSize, strangers: 0, orders: [], expiresAt: world.now() + teamTime }
  world.after(teamTime, () => {
    if (membersOf(team) >= team.size) return
    for (const one of team.orders) for (const line of one.lines) if (!line.refundedAt) refundLine(world, one, line, '拼团失败退款')
  })
  return team
}

// Who pays for a place that is gone, or for a second one, leads a new team. Nothing is sent before a team is complete.
orderPaid.on((world, order) => {
  if (order.buyType !== 'groupon' || order.activityType !== 'groupon') return
  const goods = anyGoods(world, order.lines[0]!.goodsId)
  const wanted = allTeams(world).find(team => team.id === order.grouponId && team.goods === goods)
  const team = wanted && isOpen(wanted, world.now()) && !isMember(wanted, order.userId) ? wanted : openTeam(world, order, goods)
  if (!teamsOf(world).includes(team)) teamsOf(world).unshift(team)
  team.orders.push(order)
  order.grouponId = team.id
  for (const one of team.orders) one.readyAt = membersOf(team) >= team.size ? world.now() : Infinity
})
