import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import { $platform } from '@/kavero/utils/platform'
import { bind } from '@/kavero/utils/wechat'
import type { Prepayment } from '@/records/payment'
import type { ApiReply, KeyFor } from '@/records/reply'
import { router } from '@/router'
import type { RouterTarget } from '@/router/resolve'
import { showToast } from '@/runtime/feedback'
import { pageStack } from '@/runtime/pages'
import { getPayMethod } from './routines'

/** "paying": the provider says that it is paid, the server hasn't said so yet. */
export type PayState = 'success' | 'paying' | 'fail'

interface Attempt {
  /** What the person pays with, the main choice first. */
  payTypes: string[]
  /** Only for an attempt that was neither refused nor cancelled: after those the person stays where they are. */
  payResult(state: PayState, page: PayingPage): void
  /** The attempt is over, however it ended. */
  ended?(): void
}

/** The page that a payment was started on. The person may have left it since. */
export class PayingPage {
  private readonly page = pageStack().at(-1)

  isInFront(): boolean {
    return pageStack().at(-1) === this.page
  }

  goOnTo(target: RouterTarget): void {
    void (this.isInFront() ? router.replace(target) : router.push(target))
  }

  close(): void {
    if (this.isInFront()) router.back()
  }
}

async function settle({ code, msg, data }: ApiReply<Prepayment>, payTypes: string[]): Promise<PayState | undefined> {
  if (code === 0 && msg === '请先进行微信授权') await bind()
  if (code !== 1) return undefined
  if (!data?.pay_info) return 'success'
  const platform = $platform.get()
  const pay = getPayMethod(platform, payTypes)
  if (!pay) {
    showToast('暂不支持该支付方式')
    return undefined
  }
  const result = await pay(data.pay_info.pay_info, useKaveroStore().config.shop?.domain ?? '')
  return result === 'success' ? 'paying' : result
}

/**
 * One attempt to pay: the server prepares it, the provider takes the money, and the person sees how it ended.
 * The fields may hold the trading password: they go into the request, and nothing here keeps them.
 */
export function startPayment(prepayUrl: KeyFor<Prepayment>, fields: object, attempt: Attempt): void {
  void finish($http(prepayUrl, fields, '加载中...'), attempt)
}

async function finish(prepayment: Promise<ApiReply<Prepayment>>, { payTypes, payResult, ended }: Attempt): Promise<void> {
  const page = new PayingPage()
  try {
    const state = await settle(await prepayment, payTypes)
    if (state) payResult(state, page)
  } finally {
    ended?.()
  }
}
