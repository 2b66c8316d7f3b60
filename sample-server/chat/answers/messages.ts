/*
 * Handles the messages in a conversation: sending, history, recall, deletion and voice messages
 * heard, with two shop lookups besides. The message handlers get the conversation from seatedIn
 * and look for messages inside it alone. A recall concerns the message itself, whereas a deletion
 * or a hearing is noted for one user.
 */
import type { ContentKind } from '../../../src/records/message.ts'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type Fields } from '../../answer.ts'
import { goodsRow } from '../../shop/goods-records.ts'
import { shopOf } from '../../shop/state.ts'
import { tellList } from '../conversation-list.ts'
import { isInCharge, seatedIn } from '../conversations.ts'
import { kinds } from '../kinds.ts'
import { checkMayWrite, findMessage, postMessage, recall } from '../messages.ts'
import { historyPage } from '../records.ts'
import type { Conversation, Message } from '../state.ts'
import { viewedShops } from '../viewed-shops.ts'

function messageNamed(conversation: Conversation, fields: Fields): Message {
  // msg_id wins if both are filled; the uuid serves when msg_id is empty.
  const message = findMessage(conversation, fields.text('msg_id') || fields.text('uuid'))
  if (!message) throw new Refused('消息不存在')
  return message
}

export const messageAnswers: Answers = {
  'imchat.textMsgV2': signedIn(call => {
    const { world, fields, user } = call
    const { conversation, seat } = seatedIn(call)
    const kind = fields.text('content_type') as ContentKind
    // Object.hasOwn keeps inherited names such as "constructor" from passing as a kind. A known
    // kind without take is refused too.
    const take = Object.hasOwn(kinds, kind) && kinds[kind].take
    if (!take) return refuse('暂不支持该消息类型')
    // Its result is not used, so it can stop the call only by throwing, which must happen before
    // anything is posted.
    checkMayWrite(world, conversation, seat)
    // Nobody promises that a server knows a uuid again: what is posted twice stands there twice.
    postMessage(world, conversation, { senderId: user.id, kind, content: take(call, conversation), uuid: fields.text('uuid') })
    return ok(null, '发送成功')
  }),

  'imchat.messageListChat_V2': signedIn(call => {
    const { conversation, seat } = seatedIn(call)
    // A page_size of 0 becomes undefined, which leaves the size to historyPage.
    return ok(historyPage(call.world, conversation, seat, call.fields.number('last_id'), call.fields.number('page_size') || undefined))
  }),

  'imchat.withdraw': signedIn(call => {
    const { conversation, seat } = seatedIn(call)
    const message = messageNamed(conversation, call.fields)
    if (message.senderId !== seat.userId && !isInCharge(seat)) return refuse('只能撤回自己的消息')
    // Applies to those in charge as well as to the sender.
    if (['envelope', 'transfer', 'system', 'system_v2'].includes(message.kind)) return refuse('该消息不能撤回')
    // A repeated recall reports success without running again.
    if (!message.recalledBy) recall(call.world, conversation, message, seat.userId)
    return ok(null, '撤回成功')
  }),

  'imchat.withdelete': signedIn(call => {
    const { conversation, seat } = seatedIn(call)
    for (const name of call.fields.list('msg_id')) {
      const message = findMessage(conversation, name)
      // The set is created at the first deletion. Names that match nothing are skipped, so the
      // rest of the list is still handled.
      if (message) (message.deletedFor ??= new Set()).add(seat.userId)
    }
    tellList(call.world, seat.userId)
    return ok(null, '删除成功')
  }),

  'imchat.voice_read': signedIn(call => {
    const message = messageNamed(seatedIn(call).conversation, call.fields)
    // new Set(undefined) is empty, so the first listener needs no special case, and hearing a
    // message twice changes nothing.
    message.heardBy = new Set(message.heardBy).add(call.user.id)
    return ok(null)
  }),

  'imchat.chat_goods_detail': ({ world, fields }) => {
    // Needs no signed-in user, unlike the other answers here.
    const goods = shopOf(world).goods.find(({ id }) => id === fields.number('id'))
    return goods ? ok({ price: goodsRow(goods, world).price }) : refuse('商品不存在')
  },

  'imchat.shop_view_list': signedIn(({ world, fields, user }) => {
    // Every name includes the empty string, so an empty search keeps all viewed shops.
    const shops = viewedShops(world, user.id).filter(({ name }) => name.includes(fields.text('search')))
    return ok(pageOf(shops, fields))
  }),
}
