import type { PickedMember } from './chat-money'
import type { CartGroup } from './cart'
import type { Rights } from './company'
import type { ActivityForm } from './company-activity'
import type { GoodsPublishForm, PriceRow, SpecGroup } from './company-goods'
import type { AppConfig, PageTemplates } from './config'
import type { SetMealForm } from './local-shop'
import type { DesignatedPosition } from './invitation'
import type { ScanPayResult } from './nearby'
import type { ContentKind } from './message'
import type { ServerNumber } from './reply'
import type { UnsavedReduction } from './restaurant'
import type { AgentInfo, SavedAccount, UserInfo } from './user'
import type { AccountInfo, AccountRecords } from './wallet'

/** The key of each unsent chat message begins so. */
export const unsentPrefix = 'chatOutbox_'
/** The key of each queued file of a chat message begins so. */
export const uploadPrefix = 'chatUpload_'

/** A media file of a chat message that waits for its upload. */
export interface UploadItem {
  /** The message that the file belongs to. */
  uuid: string
  type: 'image' | 'voice' | 'video' | 'file'
  /** Local address of the file. */
  content: string
  name: string
  /** Pictures are queued with it. How far an upload has come is told by its own storage key. */
  status?: 0
  voice_time?: number
  width?: number
  height?: number
  size?: number
  /** Who sent it. */
  user_id?: ServerNumber
}

/** An own chat message that the server isn't known to have. */
export interface UnsentMessage {
  /** Who wrote it. */
  user_id: string
  list_id: ServerNumber
  /** The request's `type`: 0 between two people, 1 in a group. */
  list_type: 0 | 1
  uuid: string
  type: ContentKind
  /** What its bubble shows. */
  msg: unknown
  /** What is sent. */
  content: unknown
  voice_time?: number
  /** In milliseconds. */
  date: number
  /**
   * "uploading" waits for the address of its document. "unanswered" goes again by itself, "refused" at a tap. "gone" has lost its
   * file, and "dropped" is about to be forgotten.
   */
  state: 'uploading' | 'sending' | 'unanswered' | 'refused' | 'gone' | 'dropped'
  /** Why it wasn't sent. */
  problem?: string
  /** It was posted without an answer: the server may have it, and until this time it may still be taking it. */
  inDoubtUntil?: number
  /** The person has taken it back: it isn't posted again, and is recalled should the server have it. */
  isRecalled?: boolean
  /** How many posts in a row have failed on a line that otherwise worked. */
  failures?: number
  /** The file that is queued once the server has the message, or the document that goes before it. */
  upload?: UploadItem
}

export interface UpdateInfo {
  is_update: ServerNumber
  ver_nod: string
  content: string
  url: string
  force_update: ServerNumber
}

/** Every key of the device's storage, with what it holds. */
export interface StorageRecords {
  // The session and its user
  token: string
  isLogin: boolean
  userInfo: UserInfo
  agentInfo: AgentInfo
  accountList: { list: SavedAccount[] }
  session_key: string
  /** The user's `is_shop`. */
  USER_DATA: ServerNumber
  /** The user's `chat_num`. */
  CHAT_DATA: ServerNumber
  /** The user's company; its pages send it as company or store id. */
  USER_COMPANY: ServerNumber
  user_font_size: number
  /** Calling code in front of a mobile number, "+86" when unset. */
  area_code: string
  need_bind: ServerNumber | boolean
  /** The user wants to hear of offers. */
  propelling: boolean
  /** By user and matter: an order, a new record or a payment that was sent and not answered. */
  [note: `unanswered_${string}`]: unknown

  /** The company whose shop pages open without a query. */
  shop_id: ServerNumber
  shop_name: string
  /** The user's community store, for the pages that run it. */
  storeId: ServerNumber

  // A restaurant's back office
  /** How many orders wait for it. */
  cat_num: ServerNumber
  /** The hub's tour has been followed to its end. */
  showInputModal2: 1
  goosInfo: UnsavedReduction

  // The shop
  config: AppConfig
  template: PageTemplates
  cartList: CartGroup[]
  cartNum: number
  /** Goods in the cart of the nearby shops. */
  cartCount: ServerNumber
  /** The group of a checkout whose pickup point is being chosen. */
  click_type: 'all' | 'selfetch'

  /** What was searched for, the latest first. */
  searchHistory: string[]

  // What the page of an account showed last, by user id and account id
  [account: `wallet_${string}`]: AccountInfo
  [firstPage: `orderListCache_${string}`]: AccountRecords

  // The company back office
  user_auth: Rights
  /** The goods form while the spec editor is open, and the spec groups and combinations that pass between the two. */
  form2: GoodsPublishForm
  listData: SpecGroup[]
  zuheendlist: PriceRow[]
  /** An activity's form while its goods are chosen. */
  seckill_info: ActivityForm
  groupon_info: ActivityForm
  full_reduce_info: ActivityForm

  // Shared links
  /** The link that brought the user here, until it is reported. */
  spm: string
  spm_invite_code: string
  spm_position: string
  /** The place that was picked for a newcomer, until the invitation page takes it over. */
  invite_position: DesignatedPosition

  // Where the user is (GCJ-02), and the place chosen instead
  lat: ServerNumber
  lng: ServerNumber
  shop_info: { title: string; location?: { lat: ServerNumber; lng: ServerNumber } }
  /** Shops that were searched for, the latest first. */
  searchList: string[]
  /** The payment by scan that the person hasn't finished looking at. */
  pay_result: ScanPayResult
  /** The set meal that waits while its dishes are picked. */
  Obj: SetMealForm

  // The app shell
  /** 1: the person has accepted the agreements on the page that asks for it. */
  agree_on: number
  /** The person has seen what the shop's privacy agreement is about. */
  privacySeen: boolean
  /** The home tab may still show its pop-ups. */
  avtivityPop: boolean
  /** Pop-ups of the home tab that had their turn in this visit. */
  closedPopups: string[]
  /** The home tab still has to ask whether offers may be pushed. */
  notic: boolean
  cid: string
  device_id: string
  updata: UpdateInfo
  /** Received amounts are read aloud, unless it is false. */
  open_music: boolean | ServerNumber
  /** Company payments sound. */
  open_music2: boolean | ServerNumber
  /** Which window is at a piece of work, and when it said so last. */
  [work: `claim ${string}`]: { by: number; at: number }

  // Chat
  isChatOpen: boolean
  /** Unix time of the gateway's last sign of life. */
  socketTime: number
  chatSessionId: string
  chatEmojiList: unknown
  /** A voice message plays: notice sounds stay silent. */
  isVoice: boolean
  /** In a group: the unheard voice messages that follow the one that plays. */
  voiceList: unknown[]
  chat_num: number
  baru_num: number
  group_apply_num: number
  friend_apply_num: number
  /** Who is to get the exclusive red packet that is being made. */
  private_redbag: PickedMember
  /** By user, conversation and uuid. */
  [outbox: `${typeof unsentPrefix}${string}`]: UnsentMessage
  /** By a picture's address: the address of its copy on the device. */
  [picture: `cachednewmage#${string}`]: string
  /** Those keys in the order in which their pictures were kept. */
  keptPictures: `cachednewmage#${string}`[]
  /** Who the user is to the customer-service add-on, and the announcement that they have closed last. */
  kefu_tourists_token: string
  kefu_notice: string
  uploadList: UploadItem[]
  /**
   * The same by uuid, because of two windows that write the list at once one would drop what the other has just added. Null: it
   * has been dropped on purpose.
   */
  [file: `${typeof uploadPrefix}${string}`]: UploadItem | null
  /** The addresses of the latest uploaded files, whose bubbles may still show the local ones, and the sizes of documents. */
  videoImg: { uuid: string; content: string; size?: ServerNumber }[]
  /** 0 waiting, 1 uploading, 2 done, -1 failed, -2 the file is gone, -3 refused. */
  [status: `aa_${string}_upload_status`]: number
  [failure: `aa_${string}_upload_failtime`]: number
}
