/*
 * Joins the wallet to the sample server: its answers, the balances added to the user's data, the
 * coin pictures, the seeds and the controls. Balances are summed from the ledger on each call, so
 * a credit or debit shows at once. The controls act from outside the app: they set balances, queue
 * notices and play the payment provider.
 */
import Big from 'big.js'
import { ok, refuse } from '../answer.ts'
import type { Control, Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { day } from '../time.ts'
import { accountAnswers } from './answers/accounts.ts'
import { dividendAnswers } from './answers/dividends.ts'
import { exchangeAnswers } from './answers/exchange.ts'
import { noticeAnswers } from './answers/notices.ts'
import { rechargeAnswers } from './answers/recharge.ts'
import { transferAnswers } from './answers/transfers.ts'
import { coinNamed, coinsOf } from './coins.ts'
import { grantDividend } from './dividends.ts'
import { accountId, balanceOf, credit, debit } from './ledger.ts'
import { announce, type Notice } from './notices.ts'
import { paymentsOf } from './payments.ts'
import { drawCoin } from './pictures.ts'

/**
 * Only queues the notice, which stays until nextNotice takes it out; no balance moves. An empty
 * coin counts as VT.
 */
const announcing = (kind: Notice['kind']): Control =>
  forUser(({ fields, world, user }) => {
    announce(world, { userId: user.id, kind, amount: fields.text('amount'), coin: fields.text('coin') || 'VT' })
    return ok(null)
  })

export const wallet: Domain = {
  answers: [accountAnswers, transferAnswers, exchangeAnswers, dividendAnswers, noticeAnswers, rechargeAnswers],
  additions: {
    'user.info': ({ world, user }) => ({ money: balanceOf(world, user.id, 'VT'), score: balanceOf(world, user.id, 'SCORE') }),
    'user.userData': ({ world, user }) => ({
      ptb_coin_id: accountId(user.id, coinNamed(world, 'VT').id),
      ptb_balance: balanceOf(world, user.id, 'VT'),
      token_coin_id: accountId(user.id, coinNamed(world, 'VQC').id),
      token_balance: balanceOf(world, user.id, 'VQC'),
    }),
  },
  pictures: { coin: drawCoin },
  seed(world) {
    for (const userId of [7, 8]) {
      world.ago(60 * day, () => credit(world, { userId, coin: 'VT', amount: '3000', note: '钱包充值', kind: 'recharge' }))
      // Runs with the clock set back and then catches up, so the daily payouts that fell due since
      // are booked too, each at its own time.
      world.ago(19 * day, () => grantDividend(world, userId, 'VQC', '240'))
      world.ago(6 * day, () => grantDividend(world, userId, 'GOLD', '60'))
    }
  },
  controls: {
    /** Answers with the user's balances, after setting those that it names: { username, VT: '5' }. */
    balances: forUser(({ fields, world, user }) => {
      const names = coinsOf(world).map(({ shortname }) => shortname)
      for (const coin of names.filter(name => fields.has(name))) {
        // The ledger takes movements, not totals, so the difference is booked: with 100.00 there,
        // VT '5' debits 95. An equal value gives 0, which leaves no record.
        const change = Big(fields.text(coin)).minus(balanceOf(world, user.id, coin))
        const move = change.lt(0) ? debit : credit
        // The ledger refuses signs and exponents: abs drops the first, and toFixed without digits
        // never writes the second.
        move(world, { userId: user.id, coin, amount: change.abs().toFixed(), note: '余额调整' })
      }
      return ok(Object.fromEntries(names.map(coin => [coin, balanceOf(world, user.id, coin)])))
    }),
    payment: announcing('payment'),
    order: announcing('order'),
    collection: announcing('collection'),
    'payment/open'({ fields, world }) {
      // Looks without settling: the payment counts as paid only after payment/pay.
      const payment = paymentsOf(world).find(fields.text('order_info'))
      return payment ? ok({ amount: payment.amount, subject: payment.subject }) : refuse('订单不存在')
    },
    'payment/pay': ({ fields, world }) => paymentsOf(world).notice(fields.text('order_info')),
  },
}
