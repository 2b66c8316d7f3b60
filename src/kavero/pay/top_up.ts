import type { Prepayment } from '@/records/payment'
import type { KeyFor, ServerNumber } from '@/records/reply'
import { startPayment, type PayingPage, type PayState } from './attempt'

interface RechargeOptions {
  prepayUrl?: KeyFor<Prepayment>
  prepayParams?(payId: ServerNumber, payment: string): object
  /** Takes the place of the wallet page that opens otherwise. Hears nothing of a refused or cancelled payment. */
  payResult?(outcome: 'success' | 'fail'): void
  /** The attempt is over, however it ended. */
  ended?(): void
}

/** Creating one pays for a recharge with "wechat" or "alipay". */
export class Recharge {
  constructor(payment: string, payId: ServerNumber, options: RechargeOptions = {}) {
    const { prepayUrl = 'wallet.recharge_pay_v2', prepayParams = (id, type) => ({ id, type }), payResult, ended } = options
    startPayment(prepayUrl, prepayParams(payId, payment), {
      payTypes: [payment],
      payResult(state: PayState, page: PayingPage) {
        if (payResult) payResult(state === 'fail' ? 'fail' : 'success')
        else page.goOnTo('/pages/user/wallet/index')
      },
      ended,
    })
  }
}
