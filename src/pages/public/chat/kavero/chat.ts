import { gatewayAddress } from '@/kavero/shell/chat'
import type { GatewayConfig } from '@/records/chat'
import type { ServiceFrame } from '@/records/service'
import { getStorage } from '@/runtime/device/storage'
import { openLastingSocket, type LastingSocket } from '@/runtime/network/lasting-socket'

const retryDelay = 5000
const mostRetries = 12

interface Listeners {
  opened(): void
  received(frame: ServiceFrame): void
  /** `isFinal`: no further attempt follows. */
  dropped(isFinal: boolean): void
}

/** A connection to the server's own service chat. It is the screen's own: the app's chat has another. */
export function openServiceChat(config: GatewayConfig, { opened, received, dropped }: Listeners): LastingSocket {
  const token = getStorage('token') ?? ''
  let session_id = getStorage('chatSessionId') ?? ''
  let answersPings = false
  return openLastingSocket<ServiceFrame>({
    address: () => `${gatewayAddress(config)}?${new URLSearchParams({ token, session_id })}`,
    ping: { frame: { type: 'ping' }, period: 20_000 },
    // Silence is a fault only of a server that is known to answer.
    get silenceLimit() {
      return answersPings ? 45_000 : undefined
    },
    retryDelay: attempt => (attempt <= mostRetries ? retryDelay : undefined),
    opened,
    received(frame) {
      if (frame.type === 'pong') answersPings = true
      if (frame.code === 1 && frame.type === 'init') session_id = frame.data?.session_id ?? session_id
      received(frame)
    },
    dropped: attempt => dropped(attempt > mostRetries),
  })
}
