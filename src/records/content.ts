import type { ServerNumber } from './reply'

export interface ReportType {
  code: ServerNumber
  name: string
}

export interface RichText {
  title: string
  content: string
}

export interface Notice {
  id: ServerNumber
  title: string
  /** HTML. */
  content: string
}

declare module './reply' {
  interface Replies {
    'common.richText': RichText
    'common.pop_list': { list: Notice[] }
    'common.pop_detail': unknown
    'common.getStatus': { coupons_show: unknown; red_packet_show: unknown }
    'other.feedbackType': ReportType[]
    'other.feedbackAdd': unknown
    'other.feedbackType2': ReportType[]
    'other.feedbackAdd2': unknown
  }
}
