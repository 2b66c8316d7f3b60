import type { ServerNumber } from '@/records/reply'
import { Recharge } from './top_up'

/** Creating one pays for a recharge of the activity. */
export class ActivityRecharge extends Recharge {
  constructor(payment: string, payId: ServerNumber) {
    super(payment, payId, { prepayUrl: 'wallet.recharge_pay_v2_act' })
  }
}
