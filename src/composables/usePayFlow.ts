import { reactive, ref } from 'vue'
import { unasked } from '@/kavero/request'
import { useUserStore } from '@/kavero/store/user'
import { isLost, type ApiReply } from '@/records/reply'
import { causeOfFailure } from '@/runtime/network/faults'
import { hideToast, showModal } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import { useBusy } from './useBusy'
import { useDoubt } from './useDoubt'
import { useNextStep } from './useNextStep'
import { useTimeout } from './useTimeout'

interface PayFlowOptions {
  /** How somebody without a trading password is led to the profile page. "untested" leaves it to the server. */
  withoutPassword?: 'toast' | 'dialog' | 'untested'
  /** The toast, and the time from it to the profile page. */
  notice?: string
  delay?: number
  /** `paypass_status`, where it comes from another record than the user's. */
  status?(): unknown
  /** No answer came, but the money may have moved: loads what the page shows of it, and tells whether the server has answered. */
  lost?(): Promise<boolean>
  /**
   * The server would take it a second time: after a lost answer, the person is asked before that. The text names the success
   * to whoever has left the page by then.
   */
  movesMoney?: string
}

export const notConfirmed = (): string => `${causeOfFailure()}，结果尚未确认，请先查看记录再试`

const profilePage = '/pages/user/info'
const pauseBetweenLoads = 3000

/** A refusal that counts attempts or locks the account has more to say than the keyboard's line. */
const isWrongPassword = ({ code, msg }: Pick<ApiReply, 'code' | 'msg'>): boolean =>
  code === 0 && /密码.*(错误|不正确|有误|不对)/.test(msg) && !/次|锁/.test(msg)

/**
 * Six digits, then one request: `payment.pay(paypass => $http(key, { amount, paypass }, '提交中...'), ({ msg }) => next.close(msg))`,
 * with `<pay-flow :of="payment" />` in the template (a variable named `payFlow` would take the place of that tag).
 * The password goes to that function, and nothing here keeps it.
 */
export function usePayFlow(options: PayFlowOptions = {}) {
  const { withoutPassword = 'toast', notice = '请先设置交易密码', delay = 1500, status, lost, movesMoney } = options
  const page = usePage()
  const user = useUserStore()
  const next = useNextStep()
  const after = useTimeout()
  const paying = useBusy()
  const leading = useBusy()
  const isOpen = ref(false)
  const isSending = ref(false)
  const passwordError = ref(false)
  const doubt = movesMoney ? useDoubt(page.route, movesMoney) : undefined
  let answer: ((password?: string) => void) | undefined

  async function leadToProfile(): Promise<void> {
    if (withoutPassword === 'toast') return next.open(profilePage, notice, delay)
    const { confirm } = await showModal({ content: '交易密码暂未设置~', cancelText: '暂不前往', confirmText: '立即前往' })
    if (confirm) await page.open(profilePage)
  }

  /** Whether the person has a trading password; who hasn't is led to it. `pay` asks this too: call it where other checks follow it. */
  function check(): boolean {
    if (withoutPassword === 'untested' || Number(status ? status() : user.userInfo.paypass_status)) return true
    void leading.run(leadToProfile)
    return false
  }

  async function askAndSend<Reply extends ApiReply>(send: (password: string) => Promise<Reply>): Promise<Reply | undefined> {
    while (isOpen.value) {
      const password = await new Promise<string | undefined>(resolve => (answer = resolve))
      if (!password) break
      passwordError.value = false
      isSending.value = true
      const reply = await send(password).finally(() => (isSending.value = false))
      if (!isWrongPassword(reply) || !isOpen.value) return reply
      if (page.isInFront()) hideToast()
      passwordError.value = true
    }
    return undefined
  }

  /** An old balance would look like proof that nothing was paid. */
  async function loadUntilAnswered(): Promise<void> {
    if (lost && !(await unasked(lost))) after(pauseBetweenLoads, loadUntilAnswered)
  }

  /**
   * A wrong password is asked for again. `done` follows code 1, and the flow stays busy for as long as it takes.
   * Completes with the reply, or with nothing when the person gave up.
   */
  function pay<Reply extends ApiReply>(
    send: (password: string) => Promise<Reply>,
    done?: (reply: Reply) => unknown,
  ): Promise<Reply | undefined> {
    return paying.run(async () => {
      if (!check()) return undefined
      if (doubt && !(await doubt.mayRepeat())) return undefined
      passwordError.value = false
      isOpen.value = true
      const reply = await askAndSend(password => doubt?.watch(() => send(password)) ?? send(password)).finally(close)
      if (reply?.code === 1) await done?.(reply)
      if (reply && isLost(reply)) {
        next.say(notConfirmed())
        await loadUntilAnswered()
      }
      return reply
    })
  }

  /** A request that is under way goes on without the keyboard. */
  function close(): void {
    isOpen.value = false
    answer?.()
  }

  const enter = (password: string): void => answer?.(password)

  return reactive({ busy: paying.busy, check, pay, isOpen, isSending, passwordError, enter, close })
}

export type PayFlow = ReturnType<typeof usePayFlow>
