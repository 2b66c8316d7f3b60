import type { OrderItem } from './order'
import type { CodeOrNone, ServerNumber } from './reply'

export interface TrackingEntry {
  id: ServerNumber
  /** A date and a time, with one blank between them. */
  changedate: string
  status_name: string
  content: string
}

export interface Parcel {
  id: ServerNumber
  express_name: string
  express_no: CodeOrNone
  item: OrderItem[]
  log: TrackingEntry[]
}

declare module './reply' {
  interface Replies {
    'order.expressList': Parcel[]
    'order.expressDetail': Parcel
  }
}
