/*
 * Registers accounts and signs people in by password, SMS code or WeChat binding, and handles
 * invitations, forgotten passwords and switching between accounts. Every way in ends with a token
 * from world.openSession, after the call has shown its right to the account. SMS codes are tied to
 * a number and an event, so the event named on sending must match the one that the later call
 * accepts. Accounts with the same area code and number belong together: one may switch to another
 * without a password.
 */
import { ok, pageOf, refuse, signedIn, type Answers, type Fields } from '../../answer.ts'
import type { World } from '../../world.ts'
import { callingCodes, openCodes } from '../data/calling-codes.ts'
import { smsOf } from '../sms.ts'
import { addUser, avatarOf, faceOf, hideMobile, uidTitle, userInvited, usersOf, type User } from '../users.ts'
import { wechatOf } from '../wechat.ts'

const wrongCode = '验证码错误或已过期'
/**
 * Any visible ASCII characters without spaces, among them a letter and a digit.
 */
const passwordForm = /^(?=.*[a-z])(?=.*\d)[!-~]{6,20}$/i
const accountForm = /^(?=.*[a-z])(?=.*\d)[a-z\d]{6,12}$/i

/** "+86|13800138000" */
const mobileOnWire = ({ areaCode, mobile }: User): string => `${areaCode}|${mobile}`

/**
 * Includes the account itself. Without a mobile number it finds nothing, or all accounts that lack
 * one would count as related.
 */
const sameMobile = (world: World, { areaCode, mobile }: User): User[] =>
  usersOf(world).filter(user => mobile && user.mobile === mobile && user.areaCode === areaCode)

/** The accounts that a WeChat binding signs in to. */
function boundAccounts(world: World, oauthId: number): User[] {
  const { owner } = wechatOf(world)
  // The set drops the second mention of the owner, whom sameMobile finds again. Naming the owner
  // separately keeps the account in the list even when it has no number.
  return owner && oauthId === 1 ? [...new Set([owner, ...sameMobile(world, owner)])] : []
}

const inviterWith = (world: World, code: string): User | undefined => usersOf(world).find(({ inviteCode }) => inviteCode === code)

/** Why an account can't be made, or nothing. */
function objection(fields: Fields, world: World): string {
  // Without a "|" the number becomes empty and is refused further down.
  const [areaCode, mobile = ''] = fields.text('mobile').split('|')
  if (!accountForm.test(fields.text('username'))) return '账号由6-12位字母+数字组成'
  if (usersOf(world).some(({ username }) => username === fields.text('username'))) return '该账号已被注册'
  if (!passwordForm.test(fields.text('password'))) return '密码由6-20位字母+数字组成'
  if (!areaCode?.startsWith('+') || !mobile) return '手机号格式不正确'
  if (fields.text('invite_code') && !inviterWith(world, fields.text('invite_code'))) return '邀请码不存在'
  // Tried last, so a call with any other mistake is answered before the code is looked at.
  return smsOf(world).accept(mobile, 'register', fields.text('code')) ? '' : wrongCode
}

export const signInAnswers: Answers = {
  'common.smsSend': ({ fields, world }) => {
    const mobile = fields.text('mobile')
    // The area code is optional here, since some calls know only the national number.
    if (!/^(\+\d+\|)?\d{4,14}$/.test(mobile)) return refuse('手机号格式不正确')
    const code = smsOf(world).send(mobile, fields.text('event'))
    // The code is printed to the console, where whoever runs the server can read it.
    console.info(`sample server: SMS to ${mobile}: ${code} (${fields.text('event')})`)
    return ok(null, '发送成功')
  },

  'user.accountLogin': ({ fields, world }) => {
    const account = fields.text('account')
    const column = fields.text('login_type') === 'mobile' ? 'mobile' : 'username'
    // An empty account matches nobody. Several accounts may share a number, so the password is
    // part of the search and picks the one meant.
    const user = usersOf(world).find(one => account && one[column] === account && one.password === fields.value('password'))
    // One text for both, so that nobody learns which accounts exist.
    return user ? ok({ token: world.openSession(user), need_bind: 0 }, '登录成功') : refuse('账号或密码错误')
  },
  'user.smsLogin': ({ fields, world }) => {
    const mobile = fields.text('mobile')
    // Comes before the search, so only someone with a valid code learns whether the number is
    // registered.
    if (!smsOf(world).accept(mobile, 'mobilelogin', fields.text('code'))) return refuse(wrongCode)
    const user = usersOf(world).find(one => mobileOnWire(one) === mobile)
    return user ? ok({ token: world.openSession(user), need_bind: 0 }, '登录成功') : refuse('该手机号尚未注册')
  },
  'user.logout': ({ world, token }) => {
    world.closeSession(token)
    return ok(null, '退出成功')
  },

  'user.registerV2': ({ fields, world }) => {
    const refusal = objection(fields, world)
    if (refusal) return refuse(refusal)
    // objection has already made sure that both parts are there.
    const [areaCode, mobile] = fields.text('mobile').split('|') as [string, string]
    const username = fields.text('username')
    const user = addUser(world, { username, nickname: username, password: fields.text('password'), areaCode, mobile })
    // One code names the inviter, the other the member beneath whom the newcomer is placed.
    const [inviter, beneath] = ['invite_code', 'position_invite_code'].map(name => inviterWith(world, fields.text(name)))
    if (inviter) userInvited.emit(world, { user, inviter, beneath, position: fields.number('position') })
    // Tells the app to ask for an inviter if none was given.
    return ok({ need_bind: fields.text('invite_code') ? 0 : 1 }, '注册成功')
  },
  'common.bindInvites': signedIn(({ fields, world, user }) => {
    const code = fields.text('invite_code')
    const inviter = inviterWith(world, code)
    // No code at all is fine and binds nothing, but a user's own code is refused.
    if (code && (!inviter || inviter === user)) return refuse('邀请码不存在')
    if (inviter) userInvited.emit(world, { user, inviter })
    return ok(null, '绑定成功')
  }),
  'user.get_invite': ({ fields, world }) => {
    // The sharer's id is the part before the first dot: "7.1.2" stands for user 7.
    const sharer = usersOf(world).find(({ id }) => id === Number(fields.text('spm').split('.')[0]))
    return sharer ? ok({ invite: sharer.inviteCode, information: `${sharer.nickname}邀请你加入，注册后将自动绑定邀请关系` }) : refuse('邀请已失效')
  },
  'addons.mobile_check': ({ fields, world }) => {
    const isKnown = usersOf(world).some(
      user => user.username === fields.text('username') || mobileOnWire(user) === fields.text('mobile'),
    )
    // The codes answer whether the account exists: success means that it is taken, a refusal that
    // it is free.
    return isKnown ? ok(null, '该账号已注册') : refuse('该账号可以注册')
  },

  'user.userByUsername': ({ fields, world }) => {
    const user = usersOf(world).find(({ username }) => username === fields.text('username'))
    if (!user) return refuse('账号不存在')
    const { id, username, mobile } = user
    // An account without a number gets an empty mobile here instead of a lone area code with "|".
    return ok({ id, username, mobile: mobile && mobileOnWire(user), hide_mobile: hideMobile(mobile) })
  },
  'user.forgotPwd': ({ fields, world }) => {
    const user = usersOf(world).find(({ id }) => id === fields.number('id'))
    // An unknown id, an account without a number and a wrong code all get the same answer.
    if (!user?.mobile || !smsOf(world).accept(user.mobile, 'resetpwd', fields.text('code'))) return refuse(wrongCode)
    if (!passwordForm.test(fields.text('password'))) return refuse('密码由6-20位字母+数字组成')
    user.password = fields.text('password')
    return ok(null, '密码修改成功')
  },

  'user.mobile_user_list': signedIn(({ fields, world, user }) => {
    // sameMobile finds nothing for a user without a number, who then sees just the own account.
    const accounts = user.mobile ? sameMobile(world, user) : [user]
    const rows = accounts.map(account => ({
      id: account.id,
      nickname: account.nickname,
      avatar: faceOf(account),
      uid_title: uidTitle(account),
      is_self: account === user ? 1 : 0,
    }))
    return ok(pageOf(rows, fields))
  }),
  'user.switch_account': signedIn(({ fields, world, user }) => {
    // Searched only among accounts with the caller's number, so no other id can be entered this
    // way.
    const account = sameMobile(world, user).find(({ id }) => id === fields.number('login_uid'))
    return account ? ok({ token: world.openSession(account) }, '切换成功') : refuse('该账号不可切换')
  }),

  'user.user_list': ({ fields, world }) => {
    const oauth_id = fields.number('oauth_id')
    const list = boundAccounts(world, oauth_id).map(({ id, username }) => ({ id, username, avatar: avatarOf(id) }))
    return ok({ list, oauth_id })
  },
  'user.wxAutoLogin': ({ fields, world }) => {
    // The uid must be among the accounts bound to this oauth_id; any other is refused.
    const account = boundAccounts(world, fields.number('oauth_id')).find(({ id }) => id === fields.number('uid'))
    return account ? ok({ token: world.openSession(account) }, '登录成功') : refuse('该账号不可登录')
  },

  'user.area_code_v2': ({ fields }) => {
    const search = fields.text('search')
    // Matches part of the name or of the code. An empty search keeps the whole list.
    const list = callingCodes.filter(({ name, area_code }) => name.includes(search) || area_code.includes(search))
    return ok({ list, open_area: openCodes })
  },
}
