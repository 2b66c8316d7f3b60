/*
 * Builds what the app shows about a person: the account record, the counters of the profile page,
 * favorites and viewed goods, news and spending. Figures such as order counts, unused coupons and
 * total spending are computed from the world on each request, so they need no upkeep when orders
 * or coupons change. The helpers above the table each shape one of these replies.
 */
import type { UserData, UserInfo } from '../../src/records/user.ts'
import { ok, pageOf, refuse, signedIn, type Answers } from '../answer.ts'
import { unreadNews, welcome } from '../data/news.ts'
import { avatarOf, goodsRow, inCents, inYuan } from '../goods-records.ts'
import { hasStage } from '../order-list.ts'
import { ordersOf } from '../orders.ts'
import type { User, World } from '../world.ts'

/**
 * User 7 is shown as 10007.
 */
export const uidTitle = ({ id }: User): string => String(10_000 + id)

/**
 * Keeps the first three and the last four digits, so 12345678901 becomes 123****8901. Numbers with
 * fewer than eight digits, or with other characters, don't match and come back unmasked.
 */
export const hideMobile = (mobile: string): string => mobile.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')

function userInfo(user: User, world: World, token: string): UserInfo {
  // Compares the user object itself, and a world has a single WeChat owner, so at most one user is
  // shown as linked.
  const hasWechat = world.wechat.owner === user
  return {
    id: user.id,
    user_id: user.id,
    username: user.username,
    uid_title: uidTitle(user),
    login_username: user.username,
    nickname: user.nickname,
    avatar: user.avatar || avatarOf(user.id),
    mobile: user.mobile,
    hide_mobile: hideMobile(user.mobile),
    area_code: user.areaCode,
    paypass_status: user.tradingPassword ? 1 : 0,
    oauth_id: hasWechat ? 1 : 0,
    birthday: user.birthday,
    token,
    invite_code: user.inviteCode,
    is_supplier: user.isSupplier ? 1 : 0,
    money: user.money,
    level: 1,
    fund_level: 0,
    verification: { wxOpenPlatform: hasWechat },
  }
}

/** The user's goods out of a set of "user id-goods id", the latest first. */
function collected(entries: Set<string>, user: User, world: World) {
  // An entry such as 7-26 becomes [7, 26], and the first number picks the owner.
  const ids = [...entries].map(entry => entry.split('-').map(Number)).filter(([owner]) => owner === user.id)
  // A Set keeps the order of insertion, so reversing puts the latest first. Adding an entry that
  // is already there doesn't move it; it would have to be deleted first. Goods that the world no
  // longer has are dropped.
  return ids.reverse().flatMap(([, goodsId]) => {
    const goods = world.goods.find(({ id }) => id === goodsId)
    return goods ? [{ id: goods.id, goods_id: goods.id, goods: goodsRow(goods, world) }] : []
  })
}

/** How many orders wait for what. */
function orderCounts(user: User, world: World): Record<string, number> {
  const orders = ordersOf(world, user)
  const stages = ['nopay', 'nosend', 'noget', 'nocomment']
  // Each stage gets a count, 0 included. An order is tested against every stage, so it counts in
  // each one that hasStage confirms.
  return Object.fromEntries(stages.map(stage => [stage, orders.filter(order => hasStage(order, stage, world.now())).length]))
}

/**
 * Mixes live values with constants. The unread chats, the order counts, the balances and the
 * unused coupons follow the world and the user, while the names and the font and picture settings
 * are the same for everybody.
 */
function userData(user: User, world: World): UserData {
  return {
    is_shop: user.isShop ? 1 : 0,
    companye_id: user.companyId,
    chat_num: world.chats.listOf(user.id).total_no_read_num,
    store_id: '',
    shopnearby: user.isShop ? [{ id: 21, type: 1 }] : [],
    friends_num: user.friends,
    order_num: orderCounts(user, world),
    ptb_coin_id: 1,
    ptb_balance: user.points.toFixed(2),
    token_coin_id: 2,
    token_balance: user.ecologyPoints,
    red_packet_withdraw_diff: '3.60',
    chatai_name: 'AI 助手',
    chatai: 20,
    chatzi: '去聊聊',
    coupons_num: world.userCoupons.filter(({ userId, status }) => userId === user.id && status === 'no_use').length,
    font_size: 28,
    font_bili: '1.00',
    img_bili: '1',
  }
}

export const userAnswers: Answers = {
  'user.info': signedIn(({ user, world, token }) => ok(userInfo(user, world, token))),
  'user.userData': signedIn(({ user, world }) => ok(userData(user, world))),
  'user.messageIds': signedIn(() =>
    ok({ order_sended: 'sample-order-sended', groupon_success: 'sample-groupon-success', wallet_change: 'sample-wallet' }),
  ),

  // The app reports its push address with this one, and ignores the reply.
  'addons.bind_push_cid': () => ok(null),
  'imchat.user_join_official': signedIn(() => ok(null)),

  // What a pop-up on the home tab tells, until it was read.
  'common.pop_list': signedIn(({ world, user }) => ok({ list: unreadNews(world, user) })),
  'common.pop_detail': signedIn(({ fields, world, user }) => {
    const news = welcome.find(({ id }) => id === fields.number('id'))
    if (!news) return refuse('消息不存在')
    // Opening the detail is what marks the news as read, under a key of user id and news id. As a
    // set, it takes repeated openings without harm.
    world.readNews.add(`${user.id}-${news.id}`)
    return ok(news)
  }),

  'user.favoriteList': signedIn(({ fields, world, user }) => ok(pageOf(collected(world.favorites, user, world), fields))),
  'user.viewList': signedIn(({ fields, world, user }) => {
    const search = fields.text('search')
    // The search runs before the paging, so the total and the last page count the matches only. It
    // looks for the exact text within the title, upper and lower case included.
    return ok(pageOf(collected(world.views, user, world).filter(({ goods }) => goods.title.includes(search)), fields))
  }),
  // Visitors have spent nothing.
  'imchat.user_consume': ({ world, user }) => {
    const paid = user ? ordersOf(world, user).filter(({ paidAt }) => paidAt) : []
    // Adding whole cents avoids float errors: 0.10 and 0.20 are summed as 10 and 20 and come out
    // as 0.30.
    const total = paid.reduce((sum, { amounts }) => sum + inCents(amounts.total_fee), 0)
    return ok({ total_consume: inYuan(total), credit_limit: user?.creditLimit ?? '0.00' })
  },

  'commission.auth': signedIn(() =>
    ok({
      data: {
        child_order_count: 0,
        child_order_count_1: 0,
        child_order_count_2: 0,
        child_order_money: '0.00',
        child_order_money_1: '0.00',
        child_order_money_2: '0.00',
        order_count: 0,
        order_money: '0.00',
        total_income: '0.00',
        delay_money: '0.00',
      },
    }),
  ),
}
