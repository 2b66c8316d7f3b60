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

async function settle(reply: ApiReply<Prepayment>, { payTypes, isCheckedAfterwards }: Attempt): Promise<PayState | undefined> {
  const { code, msg, data } = reply
  if (isLost(reply) && isCheckedAfterwards) return 'paying'
  if (code === 0 && msg === '请先进行微信授权') await bind()
  if (code !== 1) return undefined
  if (!data?.pay_info) return 'success'
  const pay = getPayMethod($platform.get(), payTypes)
  if (!pay) {
    showToast('暂不支持该支付方式')
    return undefined
  }
  const result = await pay(data.pay_info.pay_info, useKaveroStore().config.shop?.domain ?? '')
  return result === 'success' ? 'paying' : result
}

/** Whoever has left the page meanwhile would pay again, perhaps for a second order. */
function tellLeaver(reply: ApiReply<Prepayment>, { isCheckedAfterwards }: Attempt): void {
  if (reply.code === 1 && !reply.data?.pay_info) showToast('支付成功')
  if (isLost(reply) && isCheckedAfterwards) showToast('支付结果尚未确认，请先查看订单')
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
