import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import { $platform } from '@/kavero/utils/platform'
import { bind } from '@/kavero/utils/wechat'
import type { Prepayment } from '@/records/payment'
import { isLost, type ApiReply, type KeyFor } from '@/records/reply'
import { showToast } from '@/runtime/screen/feedback'
import { pageStack } from '@/runtime/stack/pages'
import { getPayMethod } from './routines'

/** "paying": it may be paid, but the server hasn't said so yet. */
export type PayState = 'success' | 'paying' | 'fail'

interface Attempt {
  /** What the person pays with, the main choice first. */
  payTypes: string[]
  /** A page follows that asks the server what holds, so a lost answer counts as "paying". */
  isCheckedAfterwards?: boolean
  /** Hears nothing of an attempt that was refused or cancelled, or whose page the person has left. */
  payResult(state: PayState): unknown
}

/** What the user holds with the shop pays at once; anything else needs a provider. */
const balances = ['wallet', 'xfpay', 'jmpay', 'sign_pay']

const isFilled = (payload: unknown): boolean =>
  Boolean(payload) && !['{}', '[]', 'null'].includes(typeof payload === 'string' ? payload.trim() : JSON.stringify(payload))

/**
 * The provider's part of a prepayment, or how the payment has ended without one. The way of paying decides: some servers send an
 * empty part along with a payment from a balance, and a provider's can be missing though nothing is paid.
 */
function readPrepayment(
  { data }: ApiReply<Prepayment>,
  { payTypes, isCheckedAfterwards }: Attempt,
): { state: PayState } | { payload: unknown } {
  const payload = data?.pay_info?.pay_info
  const isFromBalance = balances.includes(payTypes[0]!)
  if (isFilled(payload) && (!isFromBalance || getPayMethod($platform.get(), payTypes))) return { payload }
  const isPaid = isFromBalance && !(isFilled(payload) && isCheckedAfterwards)
  return { state: isPaid ? 'success' : 'paying' }
}

async function settle(reply: ApiReply<Prepayment>, attempt: Attempt): Promise<PayState | undefined> {
  const { code, msg } = reply
  if (isLost(reply) && attempt.isCheckedAfterwards) return 'paying'
  if (code === 0 && msg === '请先进行微信授权') await bind()
  if (code !== 1) return undefined
  const prepaid = readPrepayment(reply, attempt)
  if ('state' in prepaid) {
    if (prepaid.state === 'success' || attempt.isCheckedAfterwards) return prepaid.state
    showToast('支付未完成，请稍后重试')
    return undefined
  }
  const pay = getPayMethod($platform.get(), attempt.payTypes)
  if (!pay) {
    showToast('暂不支持该支付方式')
    return undefined
  }
  const result = await pay(prepaid.payload, useKaveroStore().config.shop?.domain ?? '')
  return result === 'success' ? 'paying' : result
}

/** Whoever has left the page meanwhile would pay again, perhaps for a second order. */
function tellLeaver(reply: ApiReply<Prepayment>, attempt: Attempt): void {
  const prepaid = reply.code === 1 ? readPrepayment(reply, attempt) : {}
  if ('state' in prepaid && prepaid.state === 'success') showToast('支付成功')
  else if ((isLost(reply) || 'state' in prepaid) && attempt.isCheckedAfterwards) showToast('支付结果尚未确认，请先查看订单')
}

/** One attempt to pay: the server prepares it, the provider takes the money, and the person sees how it ended. */
export class Payment {
  /** Completes when the attempt is over, however it ended, with the server's answer to it. */
  readonly ended: Promise<ApiReply<Prepayment>>

  /** The fields may hold the trading password: they go into the request, and nothing here keeps them. */
  constructor(prepayUrl: KeyFor<Prepayment>, fields: object, attempt: Attempt) {
    const page = pageStack().at(-1)
    const isInFront = (): boolean => pageStack().at(-1) === page
    this.ended = $http(prepayUrl, fields, '加载中...').then(async reply => {
      if (!isInFront()) tellLeaver(reply, attempt)
      const state = isInFront() ? await settle(reply, attempt) : undefined
      if (state && isInFront()) await attempt.payResult(state)
      return reply
    })
  }
}
