import type { EnvelopeContent, TransferContent } from './message'
import type { ServerNumber, TextOrNone } from './reply'

/** A coin in which red packets or transfers can be sent. */
export interface ChatCoin {
  id: ServerNumber
  coin_id: ServerNumber
  coin_name: string
  coin_icon: string
  shortname: string
  balance: ServerNumber
  /** What one coin is worth in money. */
  coin_price_now: ServerNumber
}

/** Every limit includes its bound. One that is missing is never exceeded. */
export interface ChatAssetData {
  packet_one_max_money?: ServerNumber
  rand_packet_one_max_money?: ServerNumber
  rand_packet_one_max_count?: ServerNumber
  normal_packet_one_max_money?: ServerNumber
  normal_packet_one_max_count?: ServerNumber
  one_transfer_max_money?: ServerNumber
  one_transfer_min_money?: ServerNumber
  transfer_decimal_count?: ServerNumber
}

/** A member of a group, as somebody to send money to. */
export interface PickedMember {
  user_id: ServerNumber
  photo: string
  nickname: string
}

export interface Payee {
  nickname: string
  avatar: string
  mobile: string
  full_mobile?: string
}

/** The user's own account in the coin of a red packet or a transfer. */
export interface CoinAccount {
  /** Its short name. */
  coin: string
  coin_name: string
  account_id: ServerNumber
}

export interface PacketShare {
  id: ServerNumber
  avatar: string
  nickname: string
  money: ServerNumber
  get_time: string
  /** 1 on the largest. */
  is_max: ServerNumber
}

export interface ReceiveDetail extends CoinAccount {
  send_user: { nickname: string; avatar: string }
  envelope: {
    type: ServerNumber
    cover_note: string
    /** 0 waiting, -2 expired. */
    status: ServerNumber
    receive_count: ServerNumber
    total_count: ServerNumber
    receive_amount: ServerNumber
    total_amount: ServerNumber
    receive_end_note?: string
  }
  /** The user's own share, when `receive_log_id` is above 0. */
  amount: ServerNumber
  receive_log_id: ServerNumber
  list: { data: PacketShare[]; last_page?: ServerNumber }
}

export interface ChatTransferDetail extends CoinAccount {
  /** 0 waits for the payee, 1 received, 2 refunded, 3 returned by the payee. */
  status: ServerNumber
  status_note: string
  amount: ServerNumber
  send_user_id: ServerNumber
  transfer_note: TextOrNone
  create_time: string
  end_time: string
}

declare module './reply' {
  interface Replies {
    'imchat.chat_coin': { list: ChatCoin[] }
    'imchat.chat_asset_data': ChatAssetData | null
    'imchat.group_user': { data: PickedMember[] }
    'imchat.group_user_v2': PagedList<PickedMember>
    'imchat.red_packet_send': EnvelopeContent
    /** Its code is the answer: 1 can be opened, 3 not by this person, 4 not once more, -1 gone or expired. */
    'imchat.red_packet_status': unknown
    'imchat.red_packet_receive': unknown
    'imchat.receive_detail': ReceiveDetail
    'imchat.transfer_user': Payee
    'imchat.chat_transfer': TransferContent
    'imchat.transfer_detail': ChatTransferDetail
    /** Both answer with the content of the status message. */
    'imchat.transfer_receive': TransferContent | null
    'imchat.transfer_refuse': TransferContent | null
    'imchat.transfer_remind': unknown
  }
}
