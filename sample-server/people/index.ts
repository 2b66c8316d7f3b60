/*
 * Gathers the answers about people into one domain and adds controls that play the outside world:
 * opening a session, reading a text message, letting WeChat issue a code. Answers and controls
 * meet in the state of the same world, so a code from `wechat/allow` is accepted by the WeChat
 * sign-in.
 */
import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { addressAnswers } from './answers/address.ts'
import { profileAnswers } from './answers/profile.ts'
import { signInAnswers } from './answers/sign-in.ts'
import { userAnswers } from './answers/user.ts'
import { wechatAnswers } from './answers/wechat.ts'
import { forUser } from './for-user.ts'
import { smsOf } from './sms.ts'
import { wechatOf } from './wechat.ts'

export const people: Domain = {
  answers: [addressAnswers, profileAnswers, signInAnswers, userAnswers, wechatAnswers],
  controls: {
    session: forUser(({ world, user }) => ok({ token: world.openSession(user) })),
    // Reading leaves the code valid; a number without a message gives ''.
    sms: ({ fields, world }) => ok({ code: smsOf(world).lastCode(fields.text('mobile')) ?? '' }),
    'wechat/person': ({ world }) => ok(wechatOf(world).person),
    'wechat/phone': ({ world }) => ok({ encryptedData: wechatOf(world).mobile, iv: 'sample' }),
    'push/send': ({ fields }) => ok({ success: fields.list('cids').length > 0 }),
    'wechat/allow': ({ world }) => ok({ code: wechatOf(world).allow() }),
  },
}
