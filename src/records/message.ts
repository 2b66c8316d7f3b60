import type { GoesBackWhole, ServerNumber } from './reply'

export interface VideoContent {
  content: string
  width?: ServerNumber
  height?: ServerNumber
}

export interface VoiceContent {
  url: string
  /** In seconds. */
  length: ServerNumber
  is_voice_read?: ServerNumber
}

export interface FileContent {
  content: string
  title: string
  size: ServerNumber
}

export interface CardContent {
  id: ServerNumber
  avatar: string
  nickname: string
  is_friend?: ServerNumber
}

export interface GoodsContent {
  id: ServerNumber
  title: string
  price: ServerNumber
  image: string
  goods_type?: ServerNumber
}

export interface ShopContent {
  id: ServerNumber
  name: string
  one_consumption: ServerNumber
  logo: string
  /** 1 serves in the shop, 2 delivers. */
  shop_type: ServerNumber
  describe: string
  shop_id: ServerNumber
}

export interface PositionContent {
  name: string
  address: string
  latitude: ServerNumber
  longitude: ServerNumber
  /** A picture of the map around it. */
  url?: string
}

export interface EnvelopeContent extends GoesBackWhole {
  packet_id: ServerNumber
  packet_memo: string
  coin_name: string
  /** 0 not opened yet, 1 opened by the reader, 2 over. */
  status: ServerNumber
  /** 3 is for one member of a group. */
  type: ServerNumber
  /** The second line of its bubble in a group. */
  note?: string
  send_user_id?: ServerNumber
  /** For whom an exclusive one is. */
  to_uid?: ServerNumber
}

export interface TransferContent extends GoesBackWhole {
  log_id: ServerNumber
  note?: string
  memo?: string
  coin_name: string
  coin_amount?: ServerNumber
  money?: ServerNumber
  /** 0 waits for the payee, 1 received, 2 refunded, 3 returned by the payee. */
  status: ServerNumber
  to_uid: ServerNumber
  user_id: ServerNumber
  is_group?: ServerNumber
  /** 1 in a group, 2 one to one. */
  type?: ServerNumber
  /** In a status message: the message of the transfer that it settles. */
  uuid?: string
  transfer_uuid?: string
  /** 1 on the transfer itself, not on its status message. */
  is_valid?: ServerNumber
}

/** A share of a red packet was claimed, or a transfer waits for its payee. */
export interface SystemV2Content {
  type: 'envelope' | 'transfer'
  send_user: ServerNumber
  get_user: ServerNumber
  send_user_name: string
  get_user_name: string
  packet_id?: ServerNumber
  /** 1: the claim has emptied the packet. */
  status?: ServerNumber
  log_id?: ServerNumber
  transfer_uuid?: string
}

/** The kinds of messages, with what each holds. */
export interface Contents {
  /** Lines are parted by "<br/>", and emoji are words in square brackets. */
  text: string
  image: string
  video: VideoContent
  voice: VoiceContent
  file: FileContent
  card: CardContent
  goods: GoodsContent
  shop: ShopContent
  position: PositionContent
  envelope: EnvelopeContent
  transfer: TransferContent
  system: string
  system_v2: SystemV2Content
}

export type ContentKind = keyof Contents

/** A message itself, in the history and in live frames. */
export interface MessageBody {
  id: ServerNumber
  /** Records may come as JSON text. Media are empty until their upload has arrived. */
  content: unknown
  /** Unix seconds. */
  time: ServerNumber
  uuid: string
  user_info?: { uid?: ServerNumber; face?: string; name?: string }
  /** 1 on a line that is for a group's owner and administrators. */
  is_admin?: ServerNumber
  // Only in live frames:
  type?: string
  is_self?: ServerNumber
  display_status?: ServerNumber
  message?: unknown
}

/** An item of a history page. */
export interface ChatMessage {
  /** The record's own id, which isn't that of its message. */
  id: ServerNumber
  type: string
  is_self: ServerNumber
  /** 0: the reader has deleted it. */
  display_status?: ServerNumber
  msg: MessageBody
}

/** The newest first. */
export interface HistoryPage {
  list: ChatMessage[]
  last_page?: ServerNumber
}

/** The data of a "message" frame of a conversation. */
export interface LiveMessage {
  /** "che" recalls the message that `message.uuid` names. */
  type?: string
  is_self?: ServerNumber
  message?: { list_id?: ServerNumber; uuid?: string; room_id?: ServerNumber }
  msg?: MessageBody
}

declare module './reply' {
  interface Replies {
    'imchat.textMsgV2': unknown
    'imchat.messageListChat_V2': HistoryPage
    'imchat.withdraw': unknown
    'imchat.withdelete': unknown
    'imchat.voice_read': unknown
    'imchat.chat_goods_detail': { price?: ServerNumber }
    'imchat.shop_view_list': PagedList<ShopContent>
  }
}
