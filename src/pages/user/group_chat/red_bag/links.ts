/*
 * Builds the targets that red packets and transfers lead to: the wallet page for a coin's account,
 * or the conversation itself.
 */
import type { CoinAccount } from '@/records/chat-money'
import type { ServerNumber } from '@/records/reply'
import type { Target } from '@/runtime/stack/address'
import { chatPage, groupPage } from '../contacts/links'

const consume = '/pages/wallet/jifen/consume'
const ecology = '/pages/wallet/jifen/ecology'

/**
 * Account 701 in VT opens the consume page with its id; in another coin the ecology page, which
 * also gets from=chat.
 */
export const walletOfPacket = ({ coin, account_id: id }: CoinAccount): Target =>
  coin === 'VT' ? { path: consume, query: { id } } : { path: ecology, query: { from: 'chat', id } }

/** The reverse of the red packets' rule. */
export const walletOfTransfer = ({ coin, account_id: id }: CoinAccount): Target => ({ path: coin === 'VT' ? ecology : consume, query: { id } })

/**
 * For a group user_id is dropped, since list_id alone names the page.
 */
export const conversationPage = (isGroup: boolean, list_id: string, user_id: ServerNumber): Target =>
  isGroup ? groupPage('group_message', list_id) : chatPage('message', { list_id, user_id })
