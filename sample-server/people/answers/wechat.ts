/*
 * Answers the calls that sign in with WeChat, bind it, refresh from it and unbind it. The state is
 * the `Wechat` object of the world: its `owner` is the one link between the WeChat account and a
 * shop user, so one user at a time can hold it. A code from `allow` must come before each sign-in
 * or binding.
 */
import { randomUUID } from 'node:crypto'
import { ok, refuse, sessionExpired, signedIn, type Answers } from '../../answer.ts'
import { addUser } from '../users.ts'
import { wechatOf } from '../wechat.ts'

export const wechatAnswers: Answers = {
  'user.wxOpenPlatformOauthV2': ({ fields, world, user, token }) => {
    const wechat = wechatOf(world)
    // This spends the code, even if a later check refuses the call.
    if (!wechat.accepts(fields.text('code'))) return refuse('微信授权已失效，请重试')
    if (fields.text('type') === 'login') {
      // Read before the assignment below, which fills `owner`: `need_bind` is 1 the first time and
      // 0 afterwards.
      const isNew = !wechat.owner
      // Nobody knows this password: the account opens with WeChat, or with one that is set later.
      wechat.owner ??= addUser(world, { username: 'wx_xiaoman', nickname: wechat.person.nickname, password: randomUUID() })
      return ok({ token: world.openSession(wechat.owner), need_bind: isNew ? 1 : 0 }, '登录成功')
    }
    if (!user) return sessionExpired()
    if (wechat.owner && wechat.owner !== user) return refuse('该微信已绑定其他账号')
    if (fields.text('type') === 'refresh') {
      // Past the check above, the owner is either this user or nobody.
      if (!wechat.owner) return refuse('请先绑定微信')
      user.nickname = wechat.person.nickname
      return ok({ token }, '更新成功')
    }
    wechat.owner = user
    return ok({ token }, '绑定成功')
  },
  'user.getWxMiniProgramSessionKey': ({ fields, world }) =>
    wechatOf(world).accepts(fields.text('code')) ? ok({ session_key: wechatOf(world).sessionKey }) : refuse('微信授权已失效，请重试'),
  'user.bindPhone': signedIn(({ fields, world, user }) => {
    const { sessionKey, mobile } = wechatOf(world)
    if (fields.text('session_key') !== sessionKey || fields.text('encryptedData') !== mobile) return refuse('手机号解密失败')
    Object.assign(user, { mobile, areaCode: '+86' })
    return ok(null, '绑定成功')
  }),
  'user.thirdOauthInfo': signedIn(({ user, world }) => ok(wechatOf(world).owner === user ? wechatOf(world).person : null)),
  'user.unbindThirdOauth': signedIn(({ user, world }) => {
    if (wechatOf(world).owner !== user) return refuse('暂未绑定微信')
    wechatOf(world).owner = null
    return ok(null, '解绑成功')
  }),
}
