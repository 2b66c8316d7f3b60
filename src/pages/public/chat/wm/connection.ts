import type { Ref } from 'vue'
import type { KefuFrame } from '@/records/service'
import { openLastingSocket } from '@/runtime/lasting-socket'

const quickAttempts = 3
/** The add-on has meant to close. */
const orderlyCloses = new Set([1000, 10000])

const frameOf = (a: string, data?: object) => ({ c: 'Message', a, data })

/** The socket to the add-on. It writes how the line is into `errorTips`. */
export function connectAddon(address: string, errorTips: Ref<string>, received: (frame: KefuFrame) => void) {
  const waiting: object[] = []
  let isOpen = false
  let isDismissed = false

  const isFinal = (closeCode = 0): boolean => isDismissed || orderlyCloses.has(closeCode)

  const socket = openLastingSocket<KefuFrame>({
    address: () => address,
    ping: { frame: frameOf('ping'), period: 28_000 },
    retryDelay: (attempt, closeCode) => (isFinal(closeCode) ? undefined : attempt <= quickAttempts ? 3000 : 10_000),
    received(frame) {
      if (frame.msgtype === 'clear') isDismissed = true
      received(frame)
    },
    opened() {
      isOpen = true
      errorTips.value = ''
      for (const frame of waiting.splice(0)) socket.send(frame)
    },
    retrying(attempt) {
      if (attempt <= quickAttempts) errorTips.value = `重连WebSocket第${attempt}次`
    },
    failed: () => (errorTips.value = 'WebSocket 发生错误!'),
    dropped(attempt, closeCode) {
      isOpen = false
      if (orderlyCloses.has(closeCode ?? 0)) return
      if (attempt > quickAttempts && !isDismissed) errorTips.value = '每隔10秒将再次尝试重连 WebSocket'
      else if (!errorTips.value.includes('重连')) errorTips.value = '网络链接已断开!'
    },
  })

  return {
    isOpen: (): boolean => isOpen,
    /** While the line is down, frames wait for the next connection. */
    send(action: string, data?: object): void {
      if (!socket.send(frameOf(action, data))) waiting.push(frameOf(action, data))
    },
    close: socket.close,
  }
}
