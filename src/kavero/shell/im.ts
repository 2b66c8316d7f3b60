import type { ServerNumber } from '@/records/reply'
import { openSocket, type Socket } from '@/runtime/socket'
import { getStorage, removeStorage, setStorage } from '@/runtime/storage'

const pingPeriod = 20_000
const silenceLimit = 40_000
export const retryDelay = 5000

/** What the gateway and the app send each other, each frame as one JSON text. */
export interface ChatFrame {
  code?: number
  type?: string
  msg_type?: string
  data?: { type?: string; message?: Record<string, ServerNumber> } | null
}

/**
 * A connection to the chat gateway that keeps itself alive: it pings, notices when the gateway falls silent, and opens
 * again until somebody closes it.
 */
export class Im {
  private socket: Socket | undefined
  private isOpen = false
  private lastSign = 0
  private heartbeat: ReturnType<typeof setInterval> | undefined
  private watchdog: ReturnType<typeof setInterval> | undefined
  private retry: ReturnType<typeof setTimeout> | undefined

  constructor(
    private readonly url: string,
    private readonly token: string,
    private readonly callback: (frame: ChatFrame, text: string) => void,
  ) {
    this.connect()
  }

  /** False when the frame was lost, because the connection is down. */
  send(frame: object): boolean {
    return this.isOpen && (this.socket?.send(JSON.stringify(frame)) ?? false)
  }

  close(): void {
    clearTimeout(this.retry)
    this.drop()
    removeStorage('isChatOpen')
  }

  private connect(): void {
    const query = { identify: 'chat', token: this.token, session_id: getStorage('chatSessionId') ?? '' }
    try {
      this.socket = openSocket(`${this.url}?${new URLSearchParams(query)}`, {
        open: () => this.opened(),
        message: text => this.received(text),
        close: () => this.reconnect(),
      })
    } catch {
      // The phone won't even try this address, neither now nor later. The error itself would tell the token.
      console.warn('the chat gateway has no usable address')
      return
    }
    this.watchdog = setInterval(() => {
      if (!this.isOpen || Date.now() - this.lastSign > silenceLimit) this.reconnect()
    }, silenceLimit)
  }

  private opened(): void {
    this.isOpen = true
    this.signOfLife()
    setStorage('isChatOpen', true)
    this.heartbeat = setInterval(() => this.send({ type: 'ping' }), pingPeriod)
  }

  private received(text: string): void {
    let frame: ChatFrame | null
    try {
      frame = JSON.parse(text) as ChatFrame | null
    } catch {
      return
    }
    if (frame?.type === 'pong') this.signOfLife()
    if (frame) this.callback(frame, text)
  }

  private signOfLife(): void {
    this.lastSign = Date.now()
    setStorage('socketTime', Math.floor(this.lastSign / 1000))
  }

  private reconnect(): void {
    this.drop()
    setStorage('isChatOpen', false)
    this.retry = setTimeout(() => this.connect(), retryDelay)
  }

  private drop(): void {
    clearInterval(this.heartbeat)
    clearInterval(this.watchdog)
    this.isOpen = false
    this.socket?.close()
    this.socket = undefined
  }
}
