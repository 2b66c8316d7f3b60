import type { ServerNumber } from './reply'

/** What the share sheet and the posters show and send. */
export interface ShareInfo {
  title: string
  desc: string
  image: string
  /** The link that is sent. */
  path: string
  /** The link that is copied. */
  copyLink: string
  /** "spm=" and the tracking value. */
  query: string
}

/** A share record, or a QR card: whose picture (`user`), its `title` and its link (`url`). */
export type ShareDetail = Partial<ShareInfo> & { user?: string; url?: string }

/** What the posters show of a goods. */
export interface PosterGoods {
  image?: string
  title?: string
  price?: ServerNumber
  original_price?: ServerNumber
  groupon_price?: ServerNumber
  currentprice?: ServerNumber
  activity?: { rules: { team_num?: ServerNumber } }
}

/** The signed-in user's own shop. */
export interface OwnShop {
  logo?: string
  nickname?: string
  realname?: string
  /** Names the coins that it takes. */
  pay_coin_str?: string
}

/** Names the page that a shared link opens, and the place that a newcomer takes. */
export interface ShareParams {
  page?: ServerNumber
  pageId?: ServerNumber
  /** Given: the share doesn't name the signed-in user as its sharer. */
  shareId?: ServerNumber
  /** Of the shop that `pageId` names. */
  shop_type?: ServerNumber
  invite_code?: string
  position?: ServerNumber | null
}

export interface Invitation {
  invite_code?: string
  position?: string
}

/** A tracking value taken apart. */
export interface SharedLink extends Invitation {
  shareUserId?: string
  page?: string
  pageId?: string
  platform?: string
  from?: string
  shop_type?: string
}

declare module './reply' {
  interface Replies {
    'user.get_invite': { invite: string; information?: string }
    'user.self_shop_info': OwnShop | null
    'common.shareAdd': unknown
    'common.bindInvites': unknown
  }
}
