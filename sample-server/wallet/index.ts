import { ok, refuse } from '../answer.ts'
import type { Control, Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { noticeAnswers } from './answers/notices.ts'
import { rechargeAnswers } from './answers/recharge.ts'
import { announce, type Notice } from './notices.ts'
import { paymentsOf } from './payments.ts'

const announcing = (kind: Notice['kind']): Control =>
  forUser(({ fields, world, user }) => {
    announce(world, { userId: user.id, kind, amount: fields.text('amount'), coin: fields.text('coin') || 'VT' })
    return ok(null)
  })

export const wallet: Domain = {
  answers: [noticeAnswers, rechargeAnswers],
  controls: {
    payment: announcing('payment'),
    order: announcing('order'),
    collection: announcing('collection'),
    'payment/open'({ fields, world }) {
      const payment = paymentsOf(world).find(fields.text('order_info'))
      return payment ? ok({ amount: payment.amount, subject: payment.subject }) : refuse('订单不存在')
    },
    'payment/pay': ({ fields, world }) => paymentsOf(world).notice(fields.text('order_info')),
  },
}
