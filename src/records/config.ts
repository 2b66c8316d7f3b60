import type { NumberOrNone, ServerNumber } from './reply'
import type { TemplateBlock } from './template'

/** The shop's configuration as the server hands it out. Whatever is missing is switched off. */
export interface AppConfig {
  share?: {
    title?: string
    image?: string
    user_poster_bg?: string
    goods_poster_bg?: string
    groupon_poster_bg?: string
    groupon_shequ_poster_bg?: string
    seckill_poster_bg?: string
    chatim_share_bg?: string
    collection_code_poster_bg?: string
    red_packet_share_bg?: string
  }
  /** Numbers are the ids of rich-text pages, except where a name says otherwise. */
  shop?: {
    domain?: string
    name?: string
    logo?: string
    version?: string
    copyright?: string[]
    about_us?: NumberOrNone
    user_protocol?: NumberOrNone
    privacy_protocol?: NumberOrNone
    reg?: NumberOrNone
    sign?: NumberOrNone
    vote?: NumberOrNone
    diff_price?: NumberOrNone
    chat_xieyi?: NumberOrNone
    chat_guize?: NumberOrNone
  }
  store?: { protocol?: NumberOrNone; selfetch_protocol?: NumberOrNone }
  payment?: string[]
  addons?: string[]
  chat?: { type?: string }
  /** 1: the chat pages load their history over HTTP. */
  message_list_type?: ServerNumber
  /** 0: takeaway shops can't apply to settle in. */
  takeaway_apply_status?: ServerNumber
}

export interface PageTemplates {
  home?: TemplateBlock[]
  user?: TemplateBlock[]
}

declare module './reply' {
  interface Replies {
    'common.init': AppConfig
    /** The shop's owner writes them, and the phone keeps them: `readTemplates` checks them on both ways. */
    'common.template': unknown
    /** Nothing: the shop offers no app to download. */
    'common.version': { url: string } | null
  }
}
