import { openSocket, type Socket } from './socket'

export interface LastingSocketOptions<Frame> {
  /** Asked anew for each attempt. */
  address(): string
  ping: { frame: object; period: number }
  /** A connection that hasn't opened, or has said nothing, for so many milliseconds counts as dropped. */
  silenceLimit?: number
  /** Milliseconds until the next attempt, the first after each open connection being 1; undefined gives up. */
  retryDelay(attempt: number, closeCode?: number): number | undefined
  received(frame: Frame): void
  opened?(): void
  /** An attempt after a drop begins. */
  retrying?(attempt: number): void
  /** Comes before `dropped` when a fault was the reason. */
  failed?(): void
  /** The connection ended without being asked to, or an attempt came to nothing. */
  dropped?(attempt: number, closeCode?: number): void
}

export interface LastingSocket {
  /** False when the frame was lost, because the connection is down. */
  send(frame: object): boolean
  close(): void
}

function readFrame(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** A connection for JSON frames that keeps itself alive: it pings, notices silence, and opens again until it is closed. */
export function openLastingSocket<Frame extends object>(options: LastingSocketOptions<Frame>): LastingSocket {
  const { ping } = options
  let socket: Socket | undefined
  let isOpen = false
  let attempt = 0
  let heartbeat: ReturnType<typeof setInterval> | undefined
  let watchdog: ReturnType<typeof setTimeout> | undefined
  let retry: ReturnType<typeof setTimeout> | undefined

  const send = (frame: object): boolean => isOpen && (socket?.send(JSON.stringify(frame)) ?? false)

  function close(): void {
    clearInterval(heartbeat)
    clearTimeout(watchdog)
    clearTimeout(retry)
    isOpen = false
    socket?.close()
    socket = undefined
  }

  function awaitSignOfLife(): void {
    clearTimeout(watchdog)
    if (options.silenceLimit) watchdog = setTimeout(() => reconnect(), options.silenceLimit)
  }

  function reconnect(closeCode?: number): void {
    close()
    const delay = options.retryDelay(++attempt, closeCode)
    if (delay !== undefined) retry = setTimeout(connect, delay)
    options.dropped?.(attempt, closeCode)
  }

  function opened(): void {
    isOpen = true
    attempt = 0
    awaitSignOfLife()
    heartbeat = setInterval(() => send(ping.frame), ping.period)
    options.opened?.()
  }

  function received(text: string): void {
    awaitSignOfLife()
    const frame = readFrame(text)
    if (frame && typeof frame === 'object') options.received(frame as Frame)
  }

  function connect(): void {
    if (attempt > 0) options.retrying?.(attempt)
    try {
      socket = openSocket(options.address(), { open: opened, message: received, close: reconnect, error: options.failed })
      awaitSignOfLife()
    } catch {
      // The phone won't even try this address, neither now nor later. The error itself would tell the token.
      console.warn('a socket has no usable address')
    }
  }

  connect()
  return { send, close }
}
