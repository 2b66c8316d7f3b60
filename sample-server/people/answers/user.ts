/*
 * Answers the app's questions about the signed-in user. `signedIn` hands each wrapped handler the
 * user, and `userInfo` and `userData` turn that record into the reply, with booleans sent as 1 or
 * 0. The WeChat binding is looked up in the world's state, not in the user record. Nothing here
 * changes the user.
 */
import type { UserData, UserInfo } from '../../../src/records/user.ts'
import { ok, signedIn, type Answers } from '../../answer.ts'
import type { World } from '../../world.ts'
import { faceOf, hideMobile, uidTitle, type User } from '../users.ts'
import { wechatOf } from '../wechat.ts'

/**
 * The trading password goes out only as a flag. For user 7, `uid_title` is "10007" and
 * `hide_mobile` is "138****8000".
 */
function userInfo(user: User, world: World, token: string): UserInfo {
  // Compared by identity: a copy of the owner with equal fields would count as not bound.
  const hasWechat = wechatOf(world).owner === user
  return {
    id: user.id,
    user_id: user.id,
    username: user.username,
    uid_title: uidTitle(user),
    login_username: user.username,
    nickname: user.nickname,
    avatar: faceOf(user),
    mobile: user.mobile,
    hide_mobile: hideMobile(user.mobile),
    area_code: user.areaCode,
    paypass_status: user.tradingPassword ? 1 : 0,
    oauth_id: hasWechat ? 1 : 0,
    birthday: user.birthday,
    token,
    invite_code: user.inviteCode,
    is_supplier: user.isSupplier ? 1 : 0,
    level: 1,
    fund_level: 0,
    verification: { wxOpenPlatform: hasWechat },
  }
}

/** What other domains know of the user, they add to this. */
function userData(user: User): UserData {
  return {
    is_shop: user.isShop ? 1 : 0,
    companye_id: user.companyId,
    chat_num: 0,
    store_id: '',
    order_num: {},
    coupons_num: 0,
    font_size: 28,
    font_bili: '1.00',
    img_bili: '1',
  }
}

export const userAnswers: Answers = {
  'user.info': signedIn(({ user, world, token }) => ok(userInfo(user, world, token))),
  'user.userData': signedIn(({ user }) => ok(userData(user))),
  'user.messageIds': signedIn(() =>
    ok({ order_sended: 'sample-order-sended', groupon_success: 'sample-groupon-success', wallet_change: 'sample-wallet' }),
  ),

  // The app reports its push address with this one, and ignores the reply.
  'addons.bind_push_cid': () => ok(null),
}
