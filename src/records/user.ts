import type { CodeOrNone, NumberOrNone, ServerNumber } from './reply'

/** The signed-in user, as "user.info" sends it. Empty while nobody is signed in. */
export interface UserInfo {
  id?: ServerNumber
  user_id?: ServerNumber
  username?: string
  /** The number that the user goes by, as people see it. */
  uid_title?: string
  login_username?: string
  nickname?: string
  avatar?: string
  /** Empty when no mobile is bound. */
  mobile?: CodeOrNone
  hide_mobile?: string
  /** The shop's points. */
  score?: ServerNumber
  area_code?: string
  /** A trading password is set. */
  paypass_status?: ServerNumber
  token?: string
  invite_code?: string
  is_supplier?: ServerNumber
  /** 0 when no outside account is bound. */
  oauth_id?: ServerNumber
  birthday?: string
  verification?: Record<string, unknown>
  server_center_status?: ServerNumber
  money?: ServerNumber
  level?: ServerNumber
  agent_level?: ServerNumber
  fund_level?: ServerNumber
  goods_agent_level?: ServerNumber
  management_level?: ServerNumber
  same_level?: ServerNumber
  province_level_name?: string
}

/** The user's roles and counters, as "user.userData" sends them. Empty until loaded. */
export interface UserData {
  /** Owns a nearby shop. */
  is_shop?: ServerNumber
  companye_id?: ServerNumber
  chat_num?: ServerNumber
  store_id?: NumberOrNone
  /** Type 1 sells in the store, type 2 delivers takeaway. */
  shopnearby?: { id: ServerNumber; type: ServerNumber }[]
  font_size?: ServerNumber
  font_bili?: ServerNumber
  img_bili?: ServerNumber
  chatai?: ServerNumber
  chatzi?: ServerNumber
  chatai_name?: string
  chatai_image?: string
  chattitle?: string
  coupons_num?: ServerNumber
  order_num?: Record<string, ServerNumber>
  friends_num?: ServerNumber
  national_agent?: ServerNumber
  ptb_coin_id?: ServerNumber
  ptb_balance?: ServerNumber
  token_coin_id?: ServerNumber
  token_balance?: ServerNumber
  red_packet_withdraw_diff?: ServerNumber
  shop_logo?: string
  /** The text of the code by which the user's shop is paid. */
  shop_hash?: string
  kavero_dispatch?: ServerNumber
}

/** What the user has spent and may spend on credit, as "imchat.user_consume" sends it. */
export interface ConsumeSummary {
  total_consume?: ServerNumber
  credit_limit?: ServerNumber
}

/** The commission agent, as "commission.auth" sends it. */
export interface AgentInfo {
  /** "normal" for an agent, "pending" while the application is read. */
  status?: string
  child_order_count?: ServerNumber
  child_order_count_1?: ServerNumber
  child_order_count_2?: ServerNumber
  child_order_money?: ServerNumber
  child_order_money_1?: ServerNumber
  child_order_money_2?: ServerNumber
  order_count?: ServerNumber
  order_money?: ServerNumber
  total_income?: ServerNumber
  delay_money?: ServerNumber
}

/** An account kept for quick switching. No password, only its last session. */
export interface SavedAccount {
  username: string
  avatar: string
  token: string
}

/** The kind of sign-in prompt that pages should show. */
export type AuthType = '' | 'accountLogin' | 'bindMobile'

export interface WechatSession {
  token: string
  /** An invite code is still to be bound. */
  need_bind?: ServerNumber | boolean
}

/** One of the accounts that share the user's mobile. */
export interface MobileAccount {
  id: ServerNumber
  avatar: string
  nickname: string
  uid_title: string
  /** 1: signed in now. */
  is_self: ServerNumber
}

export interface SignIn {
  token: string
  /** The server wants to know who invited this user. */
  need_bind: ServerNumber | boolean
}

export interface FoundAccount {
  id: ServerNumber
  username: string
  mobile: string
  hide_mobile: string
}

export interface CallingRegion {
  area_code: string
  /** 1: people with this calling code can register. */
  status: ServerNumber
  name: string
  /** Where the region stands in the index. */
  letter?: string
}

export interface CallingRegions {
  list: CallingRegion[]
  open_area: string
}

export interface WechatAccount {
  headimgurl: string
  nickname: string
}

/** An account that the server holds for a WeChat binding. */
export interface BoundAccount {
  id: ServerNumber
  username: string
  avatar: string
}

declare module './reply' {
  interface Replies {
    'user.info': UserInfo
    'user.userData': UserData
    'user.messageIds': Record<string, ServerNumber> | null
    /** Nothing: the user hasn't bought yet. */
    'imchat.user_consume': ConsumeSummary | null
    'commission.auth': { data: AgentInfo }
    'user.accountLogin': SignIn
    'user.smsLogin': SignIn
    'user.wxOpenPlatformOauthV2': WechatSession
    'user.wxAutoLogin': { token: string }
    'user.switch_account': { token: string }
    'user.bindMobile_v2': { token: string }
    'user.registerV2': { need_bind: ServerNumber | boolean } | null
    'user.changePwd': { userinfo?: { token?: string } } | null
    'user.changePayPass': { userinfo?: { token?: string } } | null
    'user.userByUsername': FoundAccount
    'user.mobile_user_list': PagedList<MobileAccount>
    'user.user_list': { list: BoundAccount[]; oauth_id: ServerNumber }
    'user.thirdOauthInfo': WechatAccount | null
    'user.area_code_v2': CallingRegions
    'user.getWxMiniProgramSessionKey': { session_key: string }
    'user.bindPhone': unknown
    'user.forgotPwd': unknown
    'user.profile': unknown
    'user.logout': unknown
    'common.smsSend': unknown
  }
}
