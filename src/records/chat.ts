/*
 * Types the replies of three calls, of which `common.chat` may bring the gateway's settings or
 * nothing at all.
 */
import type { ServerNumber } from './reply'

export interface GatewayConfig {
  basic?: { host_url?: string }
  system?: { is_ssl?: ServerNumber | boolean; gateway_port?: ServerNumber; ssl_type?: string }
}

declare module './reply' {
  interface Replies {
    'common.chat': { emoji?: unknown; config?: GatewayConfig } | null
    'imchat.user_join_official': unknown
    'addons.bind_push_cid': unknown
  }
}
