import type { Prepayment } from '@/records/payment'
import type { KeyFor, ServerNumber } from '@/records/reply'
import { router } from '@/router'
import { Payment } from './attempt'

interface RechargeOptions {
  prepayUrl?: KeyFor<Prepayment>
  prepayParams?(payId: ServerNumber, payment: string): object
  /** Takes the place of the wallet page that opens otherwise. Hears nothing of a refused or cancelled payment. */
  payResult?(outcome: 'success' | 'fail'): void
}

/** Creating one pays for a recharge with "wechat" or "alipay". */
export class Recharge extends Payment {
  constructor(payment: string, payId: ServerNumber, options: RechargeOptions = {}) {
    const { prepayUrl = 'wallet.recharge_pay_v2', prepayParams = (id, type) => ({ id, type }), payResult } = options
    super(prepayUrl, prepayParams(payId, payment), {
      payTypes: [payment],
      payResult: state => (payResult ? payResult(state === 'fail' ? 'fail' : 'success') : router.replace('/pages/user/wallet/index')),
    })
  }
}
