import { copyAndSay } from '@/kavero/utils/clipboard'
import type { $platform } from '@/kavero/utils/platform'
import { leaveForAddress } from '@/runtime/device/device'
import { showModal } from '@/runtime/screen/feedback'
import { payWithProvider, type PaymentProvider } from '@/runtime/stand-ins/payment'

/**
 * Takes the provider's part of a prepayment through the payment, and tells what the provider reports. Nothing when the
 * person cancelled, or went to pay where the app can't follow.
 */
type PayRoutine = (payload: unknown, shopAddress: string) => Promise<'success' | 'fail' | undefined>

const names: Record<PaymentProvider, string> = { wechat: '微信支付', alipay: '支付宝' }

async function requestPayment(provider: PaymentProvider, orderInfo: unknown) {
  const result = await payWithProvider(provider, orderInfo)
  if (result === 'unavailable') {
    await showModal({ content: `当前设备无法打开${names[provider]}`, confirmText: '知道了', showCancel: false })
    return 'fail'
  }
  return result === 'cancel' ? undefined : result
}

const wechatPay: PayRoutine = async payload => {
  try {
    return await requestPayment('wechat', JSON.parse(String(payload)))
  } catch {
    return 'fail'
  }
}

const aliPay: PayRoutine = payload => requestPayment('alipay', payload)

const wxMiniProgramPay: PayRoutine = payload => requestPayment('wechat', payload)

/** WeChat's own browser reports a cancelled payment like a failed one. */
const wxOfficialAccountPay: PayRoutine = async payload => (await requestPayment('wechat', payload)) ?? 'fail'

const wechatWapPay: PayRoutine = async (payload, shopAddress) => {
  const backTo = encodeURIComponent(`${shopAddress}pages/user/wallet/index`)
  leaveForAddress(`${String(payload)}&redirect_url=${backTo}`)
  return undefined
}

const goToPayLink: PayRoutine = async payload => {
  leaveForAddress(String(payload))
  return undefined
}

const copyPayLink: PayRoutine = async payload => {
  const { confirm } = await showModal({ title: '支付宝支付', content: '复制链接到外部浏览器', confirmText: '复制链接' })
  if (confirm) await copyAndSay(String(payload))
  return undefined
}

type Platform = ReturnType<typeof $platform.get>

const routines: Record<Platform, Record<string, PayRoutine>> = {
  wxOfficialAccount: { wechat: wxOfficialAccountPay, alipay: copyPayLink },
  wxMiniProgram: { wechat: wxMiniProgramPay, alipay: copyPayLink },
  App: { wechat: wechatPay, alipay: aliPay },
  H5: { wechat: wechatWapPay, alipay: goToPayLink },
}

/** The routine for the first pay type that leads to an outside provider: "wechat" and "wechat_2" share theirs. */
export function getPayMethod(platform: Platform, payTypes: string[]): PayRoutine | undefined {
  return payTypes.map(type => routines[platform][type.replace(/_2$/, '')]).find(Boolean)
}
