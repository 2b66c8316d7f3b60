import type { UserData, UserInfo } from '../../src/records/user.ts'
import { ok, refuse, signedIn, type Answers } from '../answer.ts'
import { unreadNews, welcome } from '../data/news.ts'
import { avatarOf } from '../goods-records.ts'
import type { User, World } from '../world.ts'

export const uidTitle = ({ id }: User): string => String(10_000 + id)

export const hideMobile = (mobile: string): string => mobile.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')

function userInfo(user: User, world: World, token: string): UserInfo {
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

function userData(user: User, world: World): UserData {
  return {
    is_shop: user.isShop ? 1 : 0,
    companye_id: user.companyId,
    chat_num: world.chats.listOf(user.id).total_no_read_num,
    store_id: '',
    shopnearby: user.isShop ? [{ id: 21, type: 1 }] : [],
    friends_num: 0,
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
    world.readNews.add(`${user.id}-${news.id}`)
    return ok(news)
  }),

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
