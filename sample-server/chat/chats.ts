import { defineState, type World } from '../world.ts'
import { conversations, type Conversation } from './data/conversations.ts'
import { gatewayOf } from './gateway.ts'

/** Everybody's conversations with their unread messages, and how the people concerned hear of a change. */
export class Chats {
  private readonly conversations = structuredClone(conversations)
  private readonly greeted = new Set<number>()

  constructor(private readonly world: World) {}

  listOf(userId: number): { total_no_read_num: number; list: Conversation[] } {
    const list = this.conversations[userId] ?? []
    return { total_no_read_num: list.reduce((sum, row) => sum + row.no_reader_num, 0), list }
  }

  tellCounts(userId: number): void {
    const counts = { chat_num: this.listOf(userId).total_no_read_num, baru_num: 0, group_apply_num: 0, friend_apply_num: 0 }
    gatewayOf(this.world).push(userId, { code: 1, type: 'message', data: { type: 'chat_num', message: counts } })
  }

  /** A message comes in: its conversation moves to the top, with one more unread. */
  receive(userId: number, listId: string, text: string): void {
    const { list } = this.listOf(userId)
    const place = list.findIndex(row => row.list_id === listId)
    if (place < 0) return
    const [row] = list.splice(place, 1)
    list.unshift({ ...row!, last_msg: text, show_time: '刚刚', no_reader_num: row!.no_reader_num + 1 })
    gatewayOf(this.world).push(userId, { code: 1, type: 'message', data: { type: 'chat_list', message: this.listOf(userId) } })
    this.tellCounts(userId)
  }

  /** Somebody writes, once to every user. */
  greet(userId: number): void {
    const friend = this.listOf(userId).list.at(-1)
    if (!friend || this.greeted.has(userId)) return
    this.greeted.add(userId)
    this.receive(userId, friend.list_id, '在吗？周末一起去逛逛呀')
  }
}

export const chatsOf = defineState(world => new Chats(world))
