/*
 * Lets signed-in users change their profile, passwords and mobile number. Each sensitive change
 * checks the form of the new value first, then the SMS code sent for that very purpose, and only
 * then writes to the user. A new login password or number also replaces the session, so the caller
 * must go on with the token in the answer.
 */
import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import type { World } from '../../world.ts'
import { nationalNumber, smsOf } from '../sms.ts'
import type { User } from '../users.ts'

const wrongCode = '验证码不正确'

/** What protects the account has changed: whoever holds the former session is out. */
function renewSession(world: World, user: User, token: string): string {
  world.closeSession(token)
  return world.openSession(user)
}

export const profileAnswers: Answers = {
  'user.profile': signedIn(({ fields, user }) => {
    const nickname = fields.text('nickname')
    const birthday = fields.text('birthday')
    if (!nickname || nickname.length > 50) return refuse('昵称须为1-50个字')
    if (birthday && !/^\d{4}-\d{2}-\d{2}$/.test(birthday)) return refuse('生日格式不正确')
    // An empty avatar keeps the present one, while an empty birthday clears it.
    Object.assign(user, { nickname, birthday, avatar: fields.text('avatar') || user.avatar })
    return ok(null, '保存成功')
  }),

  'user.changePwd': signedIn(({ fields, world, user, token }) => {
    const password = fields.text('password')
    // The two lookaheads ask for a letter and a digit anywhere; the rest may be any characters, 6
    // to 20 in all.
    if (!/^(?=.*[a-z])(?=.*\d).{6,20}$/i.test(password)) return refuse('密码须含有字母和数字，长度为6-20位')
    if (!smsOf(world).accept(user.mobile, 'change_password', fields.text('code'))) return refuse(wrongCode)
    user.password = password
    return ok({ userinfo: { token: renewSession(world, user, token) } }, '登录密码已修改')
  }),

  'user.changePayPass': signedIn(({ fields, world, user }) => {
    const password = fields.text('password')
    if (!/^\d{6}$/.test(password)) return refuse('交易密码为6位数字')
    if (!smsOf(world).accept(user.mobile, 'change_pay_pass', fields.text('code'))) return refuse(wrongCode)
    // The session stays open here, unlike after a new login password.
    user.tradingPassword = password
    return ok(null, '交易密码已设置')
  }),

  'user.bindMobile_v2': signedIn(({ fields, world, user, token }) => {
    const mobile = fields.text('mobile')
    if (!/^\+\d+\|\d{4,14}$/.test(mobile)) return refuse('手机号格式不正确')
    // The code is checked against the new number, which shows that the user can receive messages
    // there.
    if (!smsOf(world).accept(mobile, 'changemobile', fields.text('code'))) return refuse(wrongCode)
    // "+86|13800138000" gives the area code "+86".
    Object.assign(user, { mobile: nationalNumber(mobile), areaCode: mobile.split('|')[0] })
    return ok({ token: renewSession(world, user, token) }, '绑定成功')
  }),
}
