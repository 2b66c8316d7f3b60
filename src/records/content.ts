/*
 * Types the replies for articles, rich-text pages, notices, questions and feedback. `RichText` is
 * the common base: an article adds its views to it, a question its id.
 */
import type { ServerNumber, TextOrNone } from './reply'

export interface ReportType {
  code: ServerNumber
  name: string
}

export interface RichText {
  title: string
  /**
   * Can be none, so a page has to cope with a title that has no body.
   */
  content: TextOrNone
}

export interface Notice {
  id: ServerNumber
  title: string
  /** HTML. */
  content: string
}

/**
 * Leaves out the body, which comes with `wallet.article_detail`.
 */
interface ArticleRow {
  id: ServerNumber
  title: string
  /** Empty when it has no picture. */
  thumb: string
  is_top: ServerNumber
  /** 1: popular. */
  label: ServerNumber
  views: ServerNumber
  add_time: ServerNumber
}

declare module './reply' {
  interface Replies {
    'wallet.community_cate': { list: { id: ServerNumber; name: string }[] }
    'wallet.community_article': { list: ArticleRow[]; last_page: ServerNumber }
    'wallet.article_detail': RichText & { views: ServerNumber }
    'other.faqList': PagedList<RichText & { id: ServerNumber }>
    'common.richText': RichText
    'common.pop_list': { list: Notice[] }
    'common.pop_detail': unknown
    'common.getStatus': { coupons_show: unknown; red_packet_show: unknown } | null
    'other.feedbackType': ReportType[]
    'other.feedbackAdd': unknown
    'other.feedbackType2': ReportType[]
    'other.feedbackAdd2': unknown
  }
}
