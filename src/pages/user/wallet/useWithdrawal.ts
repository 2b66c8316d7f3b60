/*
 * Runs a withdrawal or transfer form for whichever `kind` it is given; the kind supplies the
 * request keys, fields and wording. Figures are read for the chosen method, the typed amount is
 * checked against them, and submitting goes through the obstacles before the payment flow asks for
 * the password. Two copies of the figures exist: `figures` is for display and may lag behind the
 * method, while `info.data` alone decides whether money may be sent.
 */
import { computed, reactive, shallowRef } from 'vue'
import { useForm } from '@/composables/useForm'
import { useNextStep } from '@/composables/useNextStep'
import { usePayFlow } from '@/composables/usePayFlow'
import { useRecord } from '@/composables/useRecord'
import { useShortage } from '@/composables/useShortage'
import { $http } from '@/kavero/request'
import { useUserStore } from '@/kavero/store'
import { compare } from '@/kavero/utils/decimal'
import type { WithdrawInfo, WithdrawMethod } from '@/records/funds'
import { isLost, type ServerNumber } from '@/records/reply'
import { showToast } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { capped, everything, feeFor, feeMarket, leastOf, obstacleOf, type Obstacle, type Withdrawal } from './withdrawals'

const invitation = { content: '余额不足，快去邀请好友注册 一起赚钱吧~', confirmText: '立即分享', cancelText: '我知道了' }

/** The state and the actions of a withdrawal page; `<withdrawal-form :of>` shows them. */
export function useWithdrawal(kind: Withdrawal) {
  const page = usePage()
  const user = useUserStore()
  const next = useNextStep()
  const shortage = useShortage()
  const form = useForm({ type: '', amount: '' })
  const { model } = form
  const submitted = kind.verb === '提现' ? '您的申请提现已提交' : '您的转出申请已提交'
  /** The latest figures, which stay in sight while those of another method are on their way. */
  const figures = shallowRef<WithdrawInfo>()
  // Belongs to the method in `model.type`, so the two must change together. It is sent with the
  // request for figures and again with the withdrawal.
  let bank_id: ServerNumber = ''

  // Before a method is chosen the figures are asked for as 'bank', so that a balance can show;
  // `model.type` itself stays empty.
  const info = useRecord(() => $http(kind.infoKey, kind.infoFields({ type: model.type || 'bank', bank_id }, page.query), '', false), {
    loads: 'onShow',
    arrived(data) {
      figures.value = data
      bank_id = data.id ?? ''
    },
  })
  const payment = usePayFlow({
    withoutPassword: kind.isShareMoney ? 'dialog' : 'untested',
    // Read through a function, since the record is replaced with each load.
    status: () => info.data?.paypass_status,
    movesMoney: submitted,
    lost: info.load,
  })
  const fee = computed(() => (figures.value ? feeFor(kind, figures.value, model.amount) : '0.00'))

  /** Nothing can be sent until the account of this very method is known. */
  function chooseMethod({ val, id = '' }: WithdrawMethod): void {
    model.type = val
    bank_id = id
    void info.restart()
  }

  // Only warns about an amount below the minimum and leaves it standing; an amount that is too
  // high is cut by `capped`.
  function checkTyped(): void {
    if (!figures.value) return
    const least = leastOf(kind, figures.value)
    if (compare(model.amount, '<', least)) showToast(`最低${kind.isShareMoney ? '转出' : '提现'}额度：${least}`)
    model.amount = capped(kind, figures.value, model.amount)
  }

  function takeAll(): void {
    if (figures.value) model.amount = everything(kind, figures.value)
  }

  const explain: Record<Obstacle, (shown: WithdrawInfo) => unknown> = {
    balance: () => shortage.offer('/pages/user/share/index', invitation),
    method: () => showToast('请选择提现方式'),
    amount: () => showToast(`请输入${kind.verb}金额`),
    // Raises the amount but sends nothing: with 5 typed and a minimum of 10, the field becomes 10
    // and the person has to submit again.
    minimum(shown) {
      model.amount = String(leastOf(kind, shown))
      showToast(`满${model.amount}元可转出`)
    },
    mobile: () => page.open('/pages/public/profit'),
    fee: () => shortage.ofFee(feeMarket(kind)),
  }

  // `shown` holds the figures from the moment of submitting, because `info` is already being read
  // anew here.
  function finish(shown: WithdrawInfo): void {
    model.amount = ''
    void info.load()
    void user.getUserInfo()
    const records = kind.records(shown)
    if (records) void shortage.offer(records, { title: '申请成功', content: submitted, confirmText: '查看记录', cancelText: `继续${kind.verb}` })
  }

  // What the person can mend comes first: method, then amount, then the server's refusal. The
  // figures are asked for again unless a request is already running.
  function explainMissingInfo(): void {
    if (kind.methodsKey && !model.type) return showToast('请选择提现方式')
    if (!compare(model.amount, '>', 0)) return showToast(`请输入${kind.verb}金额`)
    showToast(info.state === 'refused' && info.message ? info.message : `${kind.verb}信息尚未加载，请稍后再试`)
    if (info.state !== 'loading') void info.load()
  }

  async function submit(): Promise<unknown> {
    // Not `figures.value`, which may still describe the account of the former method.
    const shown = info.data
    if (!shown) return explainMissingInfo()
    const obstacle = obstacleOf(kind, shown, model, Boolean(user.userInfo.mobile))
    if (obstacle) return explain[obstacle](shown)
    const fields = kind.submitFields({ ...model, bank_id }, shown, page.query)
    const reply = await payment.pay(
      paypass => $http(kind.submitKey, { ...fields, paypass }, '申请中...', false),
      () => finish(shown),
    )
    // Success is handled by `finish`, and a lost reply by the payment flow, which reloads the
    // figures. Only a plain refusal is told here, whatever its code, and the amount stays for
    // another try.
    if (reply && reply.code !== 1 && !isLost(reply)) next.say(reply.msg || `${kind.verb}失败，请稍后重试`)
    return reply
  }

  return reactive({ kind, model, info, figures, fee, payment, chooseMethod, checkTyped, takeAll, submit })
}

export type WithdrawalState = ReturnType<typeof useWithdrawal>
