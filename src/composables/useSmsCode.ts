/*
 * Sends a code by SMS and holds back the next request until the countdown has run out. A request
 * during the countdown ends in a toast and never reaches the server.
 */
import { reactive, toRef } from 'vue'
import { $http } from '@/kavero/request'
import { showToast } from '@/runtime/screen/feedback'
import { useBusy } from './useBusy'
import { useCountdown } from './useCountdown'
import { useNextStep } from './useNextStep'

export type SmsEvent = 'mobilelogin' | 'register' | 'resetpwd' | 'change_pay_pass' | 'change_password' | 'changemobile' | 'score_transfer_in'

const pause = 60

/** Has codes sent to a mobile, one a minute. */
export function useSmsCode() {
  const countdown = useCountdown()
  const { run } = useBusy()
  const next = useNextStep()

  /** `mobile` goes to the server as it is. */
  async function send(mobile: string, event: SmsEvent): Promise<void> {
    if (countdown.left > 0) {
      showToast('请稍后再试')
      return
    }
    await run(async () => {
      const { code, msg } = await $http('common.smsSend', { mobile, event }, '获取验证码中...', false)
      // Only an accepted request starts the wait; after a refusal the person may try again at
      // once.
      if (code === 1) countdown.start(pause)
      next.say(code === 1 ? '验证码已发送，请注意查收短信' : msg)
    })
  }

  // toRef keeps `left` tied to the running countdown instead of copying its number.
  return reactive({ left: toRef(countdown, 'left'), send })
}

export type SmsCode = ReturnType<typeof useSmsCode>
