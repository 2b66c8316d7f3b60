import type { ChatFrame } from './frame'
import type { ServerNumber } from './reply'

/** The app-wide events and what they carry. */
export interface AppEvents {
  /** Somebody has signed in: the chat connection changes to the new session. */
  login: { islogin: boolean }
  /** The home tab loads its template again. */
  Homepage_refresh: { status: boolean }
  chat_one: ChatFrame
  chat_group: ChatFrame
  chat_list: ChatFrame
  /** The chat connection stands, for the first time or again: whatever was said while it didn't has to be fetched. */
  chat_connected: undefined
  /** The server knows that a conversation was read. So many messages have come since the user left it. */
  chat_read: { list_id: string; unread: number }
  /** The user has cleared a conversation's history, from a page above it. */
  chat_cleared: { list_id: ServerNumber }
  /** JSON text of the chosen address, null when the address book is empty. */
  SELECT_ADDRESS: { addressData: string | null }
  /** JSON text of the chosen pickup point. */
  SELECT_STORE: { storeInfo: string }
  ADDRESS_LIST_REFRESH: undefined
  /** WeChat has taken a share: the share sheet closes. */
  ON_WX_SHARE: undefined
  /** The nearby shops go back to all categories. */
  unpa: undefined
  /** A shop has saved a dish or a set meal: its list of goods begins anew. */
  LOCAL_GOODS_SAVED: undefined
}
