/*
 * Answers with the caller's next notice of a kind, and with 0 or an empty text when there is none.
 */
import { ok, signedIn, type Answers } from '../../answer.ts'
import { nextNotice } from '../notices.ts'

/**
 * The sound's address is sent even without a notice; an id of 0 marks that case.
 */
const sound = (kind: 'order' | 'collection') =>
  signedIn(({ world, user, origin }) =>
    ok({ id: nextNotice(world, user.id, kind)?.id ?? 0, mp3: `${origin}/imgs/voice/${kind}.mp3` }),
  )

export const noticeAnswers: Answers = {
  'wallet.scan_pay_notify': signedIn(({ world, user }) => {
    const payment = nextNotice(world, user.id, 'payment')
    return ok({ num: payment?.amount ?? 0, pay_coin: payment?.coin ?? '' })
  }),
  'wallet.scan_pay_notify2': sound('order'),
  'company.scan_pay_notify': sound('collection'),
}
