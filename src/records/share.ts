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

/** Names the page that a shared link opens, and the place that a newcomer takes. */
export interface ShareParams {
  page?: ServerNumber
  pageId?: ServerNumber
  /** Given: the share doesn't name the signed-in user as its sharer. */
  shareId?: ServerNumber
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
    'user.get_invite': { invite: string }
    'common.shareAdd': unknown
    'common.bindInvites': unknown
  }
}
