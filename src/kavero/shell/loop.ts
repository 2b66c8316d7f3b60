import { $http } from '@/kavero/request'
import { useUserStore } from '@/kavero/store'
import type { ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'
import { isMusicPlaying, setMusic, setMusic2 } from './broadcast'
import { wakeOutbox } from './wake-outbox'

const period = 3000

let timer: ReturnType<typeof setInterval> | undefined

/** A role that hasn't arrived yet counts as held: the server knows better. */
const holds = (role: ServerNumber | undefined): boolean => Number(role ?? 1) !== 0

/** A question is asked again once it is answered or given up: on a slow line, they would take every connection from the pages. */
function oneAtATime(ask: () => Promise<void>): () => void {
  let isWaiting = false
  return () => {
    if (isWaiting) return
    isWaiting = true
    void ask().finally(() => (isWaiting = false))
  }
}

const scan_pay_notify = oneAtATime(async () => {
  if (isMusicPlaying()) return
  const { code, data } = await $http('wallet.scan_pay_notify')
  if (code === 1 && Number(data?.num) > 0) setMusic(data!)
})

const order_notify = oneAtATime(async () => {
  const { code, data } = await $http('wallet.scan_pay_notify2')
  if (code === 1 && Number(data?.id) > 0) setMusic2(data!.mp3)
})

const company_notify = oneAtATime(async () => {
  const { code, data } = await $http('company.scan_pay_notify')
  if (code === 1 && Number(data?.id) > 0 && getStorage('open_music2')) setMusic2(data!.mp3)
})

function tick(): void {
  if (!getStorage('token')) return
  const { isLogin, userData } = useUserStore()
  if (isLogin && holds(userData.is_shop)) {
    scan_pay_notify()
    order_notify()
  }
  if (isLogin && holds(userData.companye_id)) company_notify()
  wakeOutbox()
}

/** Asks every three seconds for money and orders that have come in, and looks for messages and files that another window has left. */
export function time_loop(): void {
  clearInterval(timer)
  timer = setInterval(tick, period)
}
