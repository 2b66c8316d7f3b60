import type { ServerNumber } from './reply'

export interface AiExchange {
  id?: ServerNumber
  ask: string
  answer: string
}

/** So many uses for so many yuan. */
export interface UsageCard {
  id: ServerNumber
  title: string
  num: ServerNumber
  price: ServerNumber
}

export interface DrawStyle {
  id: ServerNumber
  title: string
  image: string
  memo: string
}

export interface Drawing {
  id: ServerNumber
  /** Empty until it is finished. */
  aiimage: string
  title: string
  /** Of its author. */
  avatar: string
  nickname: string
  style: string
  size: string
  send_time_text: string
  /** 1: finished. */
  status: ServerNumber
}

declare module './reply' {
  interface Replies {
    /** The newest first. */
    'user.chat_list': { list: { data: AiExchange[]; last_page: ServerNumber } }
    /** Uses that are left. */
    'user.surplus_num': ServerNumber
    'user.prohibited_words': unknown
    'user.chat_pelio': { data: string }
    'user.chat_card': { lista?: UsageCard; listb: UsageCard[] }
    'user.chat_card_order': { order_sn: string }
    'user.draw_size': { id: ServerNumber; title: string }[]
    'user.draw_type': DrawStyle[]
    'user.draw_log': { data: Drawing[]; last_page: ServerNumber }[]
    /** The new drawing's id. */
    'user.pelio_draw': ServerNumber
    'user.draw_info': Drawing
  }
}
