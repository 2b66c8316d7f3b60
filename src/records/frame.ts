import type { ServerNumber } from './reply'

/** What the chat gateway sends, each frame as one JSON text. */
export interface ChatFrame {
  code?: number
  /** "init", "message", "message_list" or "pong". */
  type?: string
  /** The kind of conversation that it belongs to: "chat_one" or "chat_group". */
  msg_type?: string
  data?: {
    type?: string
    session_id?: string
    message?: Record<string, ServerNumber>
    [field: string]: unknown
  } | null
}
