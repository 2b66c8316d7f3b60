import type { OrderItem } from './order'
import type { ServerNumber } from './reply'

// The server's own service chat

export interface GoodsCard {
  id: ServerNumber
  image: string
  title: string
  price?: ServerNumber
  /** "score" for points goods. */
  goods_type?: ServerNumber
}

export interface OrderCard extends GoodsCard {
  order_sn: string
  status_name?: string
}

/** A "text" is HTML. A "template" shows the list of questions. */
export type ServiceContent =
  | { type: 'system' | 'text'; msg: string }
  | { type: 'goods'; msg: GoodsCard }
  | { type: 'order'; msg: OrderCard }
  | { type: 'template' }

export type ServiceChatEntry = ServiceContent & {
  /** Made up by the sender. The server takes each one once. */
  uuid: string
  /** "user" for the user's own. */
  identify: string
  /** Unix seconds. */
  date: number
  server_avatar?: string
}

export interface ServiceQuestion {
  id: ServerNumber
  title: string
}

export interface ServiceAgent {
  name: string
  /** "在线" or "离线". */
  state: string
}

export type ServiceFrame = { code: number; msg?: string } & (
  | { type: 'init'; data?: { session_id?: string; agent?: ServiceAgent; notices?: string[]; questions?: ServiceQuestion[] } }
  | { type: 'agent'; data?: ServiceAgent }
  | { type: 'message'; data?: ServiceChatEntry }
  /** The oldest first. Without `before` they are the newest of all. */
  | { type: 'message_list'; data?: { list?: ServiceChatEntry[]; before?: string; has_more?: boolean } }
  | { type: 'pong' }
)

export interface ServiceOrder {
  id: ServerNumber
  order_sn: string
  createtime?: ServerNumber
  status_name?: string
  item: OrderItem[]
}

// The add-on "kefu"

export interface KefuTool {
  icon_image?: string
  title?: string
  /** Where the rows of its picker come from. */
  data_api?: string
}

export interface KefuServerConfig {
  announcement?: string
  toolbar?: Partial<Record<'expression' | 'order' | 'goods' | 'file', KefuTool>>
  wss_switch?: ServerNumber
  websocket_port?: ServerNumber
  __CDN__?: string
}

export interface KefuTokens {
  kefu_token?: string
  kefu_tourists_token?: string
}

export interface KefuStart {
  token_list?: KefuTokens
  config?: KefuServerConfig
  new_msg?: unknown
}

/** A row of a picker. Orders have a `number`. */
export type KefuCard = Partial<Record<'id' | 'logo' | 'subject' | 'note' | 'price' | 'number', ServerNumber>>

export interface KefuRecord {
  id?: ServerNumber
  sender: 'me' | 'you'
  message: string
  /** 0 text (HTML), 1 picture, 2 file, 3 status notice, 4 goods card, 5 order card. */
  message_type: ServerNumber
}

export interface KefuRecordGroup {
  datetime: string
  data: KefuRecord[]
}

export interface KefuSession {
  id: ServerNumber
  csr: ServerNumber
  nickname: string
  /** Set when the add-on takes the user for a visitor. */
  user_tourists?: unknown
}

export type KefuFrame =
  | { msgtype: 'initialize'; data?: { new_msg?: unknown } }
  | { msgtype: 'user_initialize'; code: ServerNumber; data?: { session?: KefuSession } }
  | { msgtype: 'show_msg' | 'leave_message' | 'clear'; msg?: string }
  | { msgtype: 'offline' | 'online'; user_id?: ServerNumber; modulename?: string }
  | { msgtype: 'csr_change_status'; data?: { csr: ServerNumber; csr_status: ServerNumber } }
  | { msgtype: 'transfer_done'; data?: { csr: ServerNumber; nickname: string } }
  | { msgtype: 'new_message'; data?: KefuRecord & { session_id: ServerNumber; record_id: ServerNumber } }
  | { msgtype: 'chat_record'; data?: { page: ServerNumber; next_page: ServerNumber; chat_record?: KefuRecordGroup[] } }

declare module './reply' {
  interface Replies {
    'order.index': PagedList<ServiceOrder>
  }
}
