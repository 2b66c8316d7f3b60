/*
 * Answers the calls of the sharing programme: applying as an agent, looking at one's team,
 * commissions and rankings, and recording who followed whose link. The figures are not kept here
 * but computed on each call from orders, memberships and earnings; this code selects, groups and
 * pages them. Its own state is the list of visits, which one call fills and another reads. Most
 * answers require a signed-in user, but the form, the goods list and the recording of a visit do
 * not.
 */
import Big from 'big.js'
import { ok, pageOf, refuse, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { lineRecord } from '../../orders/order-records.ts'
import type { Order } from '../../orders/orders.ts'
import { paidFor } from '../../orders/refunds.ts'
import { faceOf, findUser, hideMobile, usersOf } from '../../people/users.ts'
import { goodsRow } from '../../shop/goods-records.ts'
import { shopOf } from '../../shop/state.ts'
import { dateText, minute, timeText } from '../../time.ts'
import { sumOf } from '../../wallet/ledger.ts'
import { defineState, type World } from '../../world.ts'
import { agentsOf, commissionRates, commissionsFor, incomeOf, levelsOf, ordersBy, statusOf, turnoverOf } from '../earnings.ts'
import { inviteesOf, memberOf, teamOf } from '../members.ts'

/**
 * The same list is sent out as the form and used to check the application, so a field added here
 * becomes required at once.
 */
const applicationFields = [{ name: '真实姓名' }, { name: '推广渠道' }]
/**
 * Any other tab finds nothing here, and undefined later means no filter, so lost commissions are
 * listed as well.
 */
const statusOfTab: Record<string, number> = { waiting: 0, done: 1 }
/**
 * A negative key must be quoted in an object literal; looking it up with the number -1 still
 * works, because keys are text.
 */
const statusTexts: Record<number, string> = { '-1': '已退回', 0: '待入账', 1: '已入账' }
/** By the page code of a link. */
const sharedThings: Record<string, string> = { 2: '商品', 3: '拼团', 4: '商家', 5: '外卖店铺', 6: '企业店铺' }

/** Who has followed whose link, the latest first. */
export const visitsOf = defineState((): { id: number; sharerId: number; userId: number; pageCode: string; time: number }[] => [])

function personOf(world: World, id: number) {
  // The id must belong to an existing user, as there is no fallback.
  const user = findUser(world, id)!
  return { avatar: faceOf(user), nickname: user.nickname }
}

function standingOf(world: World, id: number) {
  const team = teamOf(world, id)
  // One list of orders feeds the three figures below. Active members are distinct buyers, so
  // someone with three orders counts once in teamnum_active but three times in team_order_num.
  const teamOrders = ordersBy(world, team)
  return {
    ...levelsOf(world, id),
    teamnum: team.length,
    teamnum_active: new Set(teamOrders.map(({ userId }) => userId)).size,
    team_order_num: teamOrders.length,
    storage_amount: turnoverOf(teamOrders),
  }
}

function memberRecord(world: World, uid: number) {
  // The turnover from standingOf is the team's. It is taken out and returned as
  // team_storage_amount, to keep it apart from the member's own in user_storage_amount.
  const { storage_amount, ...standing } = standingOf(world, uid)
  const { avatar, nickname } = personOf(world, uid)
  const orders = ordersBy(world, [uid])
  // Counts the member's direct invitees who have ordered, each once however many orders they made.
  const buyers = new Set(ordersBy(world, inviteesOf(world, uid).map(({ userId }) => userId)).map(({ userId }) => userId))
  const figures = { order_user_sum: buyers.size, order_sum: orders.length, user_storage_amount: turnoverOf(orders) }
  return { ...standing, ...figures, uid, img: avatar, username: nickname, is_active: orders.length > 0, team_storage_amount: storage_amount }
}

/** The caller's commissions under the chosen tab and days, and their sum without what was lost. */
function readCommissions({ fields, world, user }: SignedInCall) {
  const status = statusOfTab[fields.text('type')]
  // Dates are compared as text, which works as long as dateText writes the year first and pads the
  // rest. The defaults '' and '9' sort before and after such dates, so a missing range lets
  // everything through. Both ends are included.
  const [start = '', end = '9'] = fields.list('date').map(String)
  const isInRange = (date: string): boolean => date >= start && date <= end
  const commissions = commissionsFor(world, user.id)
    .filter(one => (status === undefined || statusOf(one) === status) && isInRange(dateText(one.order.createdAt)))
    .sort((one, other) => other.order.createdAt - one.order.createdAt)
  // Lost commissions stay in the list and are left out only here.
  return { commissions, amount: sumOf(commissions.filter(one => statusOf(one) >= 0)).toFixed(2) }
}

/**
 * Builds a ranking answer from a scoring function, so income and invitations share the same rows,
 * sorting and paging. Scores may be text or numbers, and are turned into numbers wherever they are
 * compared.
 */
const ranking = (scoreOf: (world: World, id: number) => string | number) =>
  signedIn(({ fields, world }) => {
    // A user who never joined a team gets a made-up date in seconds: months count from 0, so id 7
    // gives 7 March 2024, midnight UTC.
    const rows = usersOf(world).map(({ id }) => ({
      user: personOf(world, id),
      createtime: memberOf(world, id)?.joinedAt ?? Date.UTC(2024, 2, id) / 1000,
      total_income: scoreOf(world, id),
    }))
    // Users with a score of zero don't appear at all.
    const ranked = rows.filter(row => Number(row.total_income)).sort((one, other) => Number(other.total_income) - Number(one.total_income))
    return ok(pageOf(ranked, fields, 15))
  })

export const commissionAnswers: Answers = {
  'commission.auth': signedIn(({ world, user }) => {
    // An order with several lines can bring several commissions. The Set keeps each order once, as
    // its turnover would otherwise be added repeatedly. Orders whose commission was lost are
    // skipped.
    const ordersAt = (...levels: number[]): Order[] => [
      ...new Set(commissionsFor(world, user.id).flatMap(one => (levels.includes(one.level) && statusOf(one) >= 0 ? one.order : []))),
    ]
    const [all, first, second] = [ordersAt(1, 2), ordersAt(1), ordersAt(2)]
    return ok({
      data: {
        status: agentsOf(world).get(user.id) ?? 'none',
        child_order_count: all.length,
        child_order_count_1: first.length,
        child_order_count_2: second.length,
        child_order_money: turnoverOf(all),
        child_order_money_1: turnoverOf(first),
        child_order_money_2: turnoverOf(second),
        order_count: first.length,
        order_money: turnoverOf(first),
        total_income: incomeOf(world, user.id),
        delay_money: incomeOf(world, user.id, 0),
      },
    })
  }),

  'commission.form': () => ok({ fields: applicationFields }),
  'commission.apply': signedIn(({ fields, world, user }) => {
    // Any earlier application blocks a new one, whether it is still pending or already granted.
    if (agentsOf(world).has(user.id)) return refuse('请勿重复申请')
    const given = fields.records('data')
    // A field that was sent with an empty value counts as missing. The refusal names the first
    // such field in the order of the form.
    const missing = applicationFields.find(({ name }) => !given.some(one => one.text('name') === name && one.text('value')))
    if (missing) return refuse(`请填写${missing.name}`)
    agentsOf(world).set(user.id, 'pending')
    // Nobody has to decide: the application is granted after a minute of the world's clock.
    world.after(minute, () => agentsOf(world).set(user.id, 'normal'))
    return ok(null, '申请已提交')
  }),

  'commission.team': signedIn(({ fields, world, user }) => {
    // No pid, or 0, means the caller.
    const id = fields.number('pid') || user.id
    // Has to come before any figures are read, as it keeps members of other teams from being
    // looked up.
    if (id !== user.id && !teamOf(world, user.id).includes(id)) return refuse('该成员不在你的团队中')
    // Paging comes before the records are built, so the costly team figures are computed only for
    // the members on this page.
    const { data, last_page } = pageOf(inviteesOf(world, id), fields)
    return ok({ user_info: standingOf(world, id), list: data.map(({ userId }) => memberRecord(world, userId)), last_page })
  }),

  'commission.orderLog': signedIn(call => {
    const { fields, world } = call
    const { commissions, amount } = readCommissions(call)
    // One row per order, with its commissions nested inside. A Set keeps the order of first
    // appearance, so the rows stay sorted with the latest first. A lost commission has no reward
    // in its entry.
    const rows = [...new Set(commissions.map(({ order }) => order))].map(order => ({
      id: order.id,
      order: { order_sn: order.order_sn, status_name: lineRecord(order, order.lines[0]!, world.now()).status_name, createtime: order.createdAt },
      buyer: personOf(world, order.userId),
      commission_order: commissions
        .filter(one => one.order === order)
        .map(one => ({
          id: one.id,
          order_item: lineRecord(order, one.line, world.now()),
          amount: paidFor(world, order, one.line),
          commission_order_status_text: statusTexts[statusOf(one)]!,
          reward: statusOf(one) < 0 ? undefined : { commission: one.amount },
        })),
    }))
    // Pages count orders here, while the amount covers all commissions that were selected, not
    // just those on the page.
    return ok({ ...pageOf(rows, fields), amount })
  }),

  'commission.rewardLog': signedIn(call => {
    const { commissions, amount } = readCommissions(call)
    // Here each commission has its own row, so an order with two of them appears twice.
    const rows = commissions.map(one => ({
      id: one.id,
      buyer: personOf(call.world, one.order.userId),
      createtime: one.order.createdAt,
      status: statusOf(one),
      commission: one.amount,
    }))
    return ok({ ...pageOf(rows, call.fields, 15), amount })
  }),

  'commission.ranking': ranking((world, id) => incomeOf(world, id)),
  'commission.ranking_invite': ranking((world, id) => inviteesOf(world, id).length),

  'commission.goods': ({ fields, world }) => {
    // Goods marked vip are dropped before paging, so pages stay full.
    const page = pageOf(shopOf(world).goods.filter(({ vip }) => !vip), fields)
    const rows = page.data.map(goods => goodsRow(goods, world))
    // Big multiplies in decimals, so the price brings no floating-point error before rounding to
    // cents. At a rate of 0.1, 19.90 would give 1.99.
    return ok({ ...page, data: rows.map(row => ({ ...row, commission: Big(row.price).times(commissionRates[0]!).toFixed(2) })) })
  },

  'common.shareAdd': ({ fields, world, user }) => {
    // The text joins sharer and page code with a dot: "7.3" means user 7 and code 3. Further parts
    // are ignored.
    const [sharerId, pageCode = ''] = fields.text('spm').split('.')
    if (!sharerId) return refuse('分享信息不完整')
    // Without a user there is no visit to record, yet the answer is still a success.
    const visit = user && { sharerId: Number(sharerId), userId: user.id, pageCode }
    const isKnown = visitsOf(world).some(one => one.sharerId === visit?.sharerId && one.userId === visit.userId && one.pageCode === pageCode)
    // Following one's own link or the same page of the same sharer again adds nothing. Adding at
    // the front keeps the latest first, and the reading call relies on that, as it does not sort.
    if (visit && visit.sharerId !== visit.userId && !isKnown) visitsOf(world).unshift({ ...visit, id: world.newId(), time: world.now() })
    return ok(null)
  },
  'commission.share': signedIn(({ fields, world, user }) => {
    const visits = visitsOf(world).filter(({ sharerId }) => sharerId === user.id)
    // A page code without an entry in sharedThings is shown as a plain invitation.
    const rows = visits.map(({ id, userId, pageCode, time }) => ({
      id,
      user: personOf(world, userId),
      type_text: sharedThings[pageCode] ?? '邀请',
      createtime: time,
    }))
    return ok(pageOf(rows, fields, 15))
  }),

  // The sample shop sells no blind boxes: what the user's own invitees have bought stands in for them.
  'user.user_share_beat_order': signedIn(({ fields, world, user }) => {
    const orders = ordersBy(world, inviteesOf(world, user.id).map(({ userId }) => userId)).sort((one, other) => other.createdAt - one.createdAt)
    // Only the first line of each order is shown, so further goods in it don't appear. The buyer's
    // mobile number goes through hideMobile before it is sent.
    const rows = orders.map(({ userId, createdAt, lines: [line] }) => {
      const buyer = findUser(world, userId)!
      const { title: name, count: num, price } = line!
      return { avatar: faceOf(buyer), mobile: hideMobile(buyer.mobile), createtime: timeText(createdAt), name, num, price }
    })
    return ok(pageOf(rows, fields))
  }),
}
