import type { OrderGoodsRow } from './order'
import type { ServerNumber } from './reply'

export interface AftersaleStep {
  reason: string
  content: string
  createtime?: ServerNumber
  images?: string[]
}

/** A request about one goods of an order, as the list gets it. */
export interface AftersaleRow extends OrderGoodsRow {
  id: ServerNumber
  aftersale_sn: string
  aftersale_status_text: string
  aftersale_status_desc: string
  type_text: string
  btns: string[]
}

export interface Aftersale extends AftersaleRow {
  /** 0 submitted, 1 in progress, 2 completed, -1 cancelled, -2 rejected. */
  aftersale_status: ServerNumber
  createtime: ServerNumber
  updatetime: ServerNumber
  refund_fee?: ServerNumber
  /** The latest first: the last entry is the request itself. */
  log: AftersaleStep[]
}

declare module './reply' {
  interface Replies {
    'order.aftersaleList': PagedList<AftersaleRow>
    'order.aftersaleDetail': Aftersale
    'order.aftersale': unknown
    'order.cancelAftersaleOrder': unknown
    'order.deleteAftersaleOrder': unknown
  }
}
