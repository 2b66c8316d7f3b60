/*
 * Answers signed-in calls about the two-sided member tree and the rewards for inviting. For the
 * tree, a call picks a pool, its members' paid orders are narrowed to that pool, and their
 * turnover is summed per half or per node. Members come from branchOf, which follows places in the
 * tree, while the red packet list follows who invited whom.
 */
import type { ServerNode } from '../../../src/records/invitation.ts'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { pools } from '../../funds/data/pools.ts'
import { faceOf, findUser } from '../../people/users.ts'
import { timeText } from '../../time.ts'
import { balanceOf, recordsOf, sumOf } from '../../wallet/ledger.ts'
import type { World } from '../../world.ts'
import { rewardRules } from '../data/team.ts'
import { levelsOf, ordersBy, turnoverOf } from '../earnings.ts'
import { branchOf, childAt, freeSidesOf, inviteesOf, sides, weakerSide } from '../members.ts'

/**
 * Positions matter here: ordersIn maps a goods id to an index by remainder, and the first pool is
 * the default. Adding or reordering pools of type 0 moves goods between them.
 */
const salaryPools = pools.filter(({ type }) => type === 0)
const lineNames = ['A线', 'B线']
/**
 * Indexed by the level from levelsOf, which counts six thresholds and so runs from 0 to 6. Another
 * threshold there needs another name here.
 */
const levelNames = ['', '一星会员', '二星会员', '三星会员', '四星会员', '五星会员', '钻石会员']
/** How many levels beneath a node one reply holds. */
const levelsPerReply = 2

function readPool({ fields }: SignedInCall) {
  // A pool_id of 0 selects the first pool; an id that matches no salary pool is refused, not
  // replaced by the default.
  const pool = fields.number('pool_id') ? salaryPools.find(({ id }) => id === fields.number('pool_id')) : salaryPools[0]
  if (!pool) throw new Refused('工资池不存在')
  return pool
}

/** The pools share the tree. Each goods counts in one of them. */
const ordersIn = (world: World, poolId: number, userIds: number[]) =>
  ordersBy(world, userIds).filter(({ lines }) => salaryPools[lines[0]!.goodsId % salaryPools.length]!.id === poolId)

/** The two halves of the caller's tree, the one that has bought more first. */
function zonesOf(call: SignedInCall) {
  const { world, user } = call
  const zones = sides.map(side => {
    // A free side gives no child, so branchOf returns an empty list and the zone has no turnover.
    const memberIds = branchOf(world, childAt(world, user.id, side))
    return { line: lineNames[side]!, memberIds, performance: turnoverOf(ordersIn(world, readPool(call).id, memberIds)) }
  })
  // Compared as numbers, because as text '900.00' would come after '1000.00'. The sort is stable,
  // so on a tie the left half counts as the big one.
  const [big, small] = zones.sort((one, other) => Number(other.performance) - Number(one.performance))
  return { big: big!, small: small!, team_num: big!.memberIds.length + small!.memberIds.length }
}

/**
 * Calls itself with one level less until none is left: from 2 it returns the node, its children
 * and its grandchildren. The id must belong to an existing user.
 */
function nodeOf(world: World, poolId: number, id: number, levels: number): ServerNode {
  const user = findUser(world, id)!
  const branch = branchOf(world, id)
  // The branch begins with the node itself, which is not part of its team. Its own purchases do
  // count in perf, while order counts its own alone.
  const team = branch.length - 1
  const perf = turnoverOf(ordersIn(world, poolId, branch))
  const node = { uid: id, name: user.nickname, avatar: faceOf(user), order: ordersIn(world, poolId, [id]).length, team, perf }
  if (!levels) return { ...node, collapsedCount: team }
  // Each side is a list of one node, or an empty list where the place is free.
  const [left, right] = sides.map(side => childAt(world, id, side)).map(child => (child ? [nodeOf(world, poolId, child, levels - 1)] : []))
  return { ...node, left, right }
}

const inviteUrl = ({ origin, user }: SignedInCall): string => `${origin}/#/pages/user/share/down?spm=${user.id}.0..4`

export const placementAnswers: Answers = {
  'user.invite_friend': signedIn(call => {
    const { world, user } = call
    // The position goes by head count and the performance by turnover, so the two can speak of
    // different sides.
    return ok({
      invite_code: user.inviteCode,
      invite_url: inviteUrl(call),
      nickname: user.nickname,
      pool_name: readPool(call).pool_name,
      position: lineNames[weakerSide(world, user.id)]!,
      smallPartPerformance: zonesOf(call).small.performance,
    })
  }),

  'user.invite_designate': signedIn(call => {
    const { world, user } = call
    const { id: pool_id, pool_name } = readPool(call)
    const { big, small, team_num } = zonesOf(call)
    const members = branchOf(world, user.id).map(id => {
      const member = findUser(world, id)!
      const empty_slots = freeSidesOf(world, id).map(position => ({ position, position_label: position ? '右位' : '左位' }))
      // The caller stands in neither half, so this check must come first; otherwise they would be
      // labelled as part of the small one.
      const zone_label = member === user ? '本人' : big.memberIds.includes(id) ? '大区' : '小区'
      const person = { uid: id, nickname: member.nickname, avatar: faceOf(member), invite_code: member.inviteCode }
      return { ...person, zone_label, empty_slot_count: empty_slots.length, empty_slots }
    })
    return ok({
      user_info: { nickname: user.nickname, avatar: faceOf(user), team_num, strategy: '自动滑落' },
      big_part: { label: `大区 ${big.line}`, performance: big.performance },
      small_part: { label: `小区 ${small.line}`, performance: small.performance },
      pool_id,
      pool_name,
      placeable_users: members.filter(member => member.empty_slot_count),
    })
  }),

  'user.track_node_info': signedIn(call => {
    const { big, small, team_num } = zonesOf(call)
    // The level comes from the caller's own purchases in all pools, unlike the two performances,
    // which cover one pool.
    const level_name = levelNames[levelsOf(call.world, call.user.id).level]!
    return ok({ level_name, pool_name: readPool(call).pool_name, team_num, big_perf: big.performance, small_perf: small.performance })
  }),

  'user.user_node_data': signedIn(call => {
    const { fields, world, user } = call
    const id = fields.number('node_user_id') || user.id
    // Keeps callers inside their own branch, and also stops unknown ids before nodeOf, which
    // relies on finding the user.
    if (!branchOf(world, user.id).includes(id)) return refuse('该成员不在你的团队中')
    const pool_id = readPool(call).id
    return ok({ pool_id, tree_data: nodeOf(world, pool_id, id, levelsPerReply) })
  }),

  'wallet.share_money_info': signedIn(call => {
    const { fields, world, user } = call
    const invitees = inviteesOf(world, user.id)
    // Members without a reward give no row but still count in invite_count. The latest invitee
    // comes first, so the first row holds the last profit.
    const rows = invitees.flatMap(({ userId, joinedAt, reward }) => {
      const friend = findUser(world, userId)!
      return reward ? { money: reward, from_user: { avatar: faceOf(friend), nickname: friend.nickname, createtime: timeText(joinedAt) } } : []
    })
    return ok({
      last_profit: rows[0]?.money ?? 0,
      total_profit: sumOf(recordsOf(world, user.id, 'VT', 'share').filter(({ kind }) => kind === 'reward')).toFixed(2),
      balance: balanceOf(world, user.id, 'VT', 'share'),
      invite_count: invitees.length,
      receive_rule: rewardRules,
      share: { title: `${user.nickname}邀请你加入Tovami`, desc: '附近的好东西和好朋友，都在这里', image: '', invite_url: inviteUrl(call) },
      list: pageOf(rows, fields),
    })
  }),
}
