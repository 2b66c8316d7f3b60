/*
 * Fills the world with the conversations that user 7 finds at the start. `said` posts its lines
 * through `postMessage`, as for live messages, and then corrects times and unread counts;
 * `chatAtLength` appends to the messages directly, without delivery. `seedChats` needs groups 41
 * to 43 to exist already.
 */
import type { ContentKind } from '../../src/records/message.ts'
import { goodsPicture } from '../shop/goods-records.ts'
import { shopOf } from '../shop/state.ts'
import { day, hour, minute } from '../time.ts'
import type { World } from '../world.ts'
import { conversationBetween, findConversation } from './conversations.ts'
import { chatter } from './data/lines.ts'
import { setNotice } from './groups.ts'
import { postMessage, recall } from './messages.ts'
import type { Conversation, Group } from './state.ts'
import { viewedShops } from './viewed-shops.ts'

type Line = [senderId: number, content: unknown, kind?: ContentKind]

/** Lines said a while ago, a minute and a half apart. zhangsan1 has read all but the last `unread`. */
function said(world: World, conversation: Conversation, ago: number, lines: Line[], unread = 0): void {
  // `postMessage` stamps the present time, which is overwritten here. Of three lines, the first
  // lands 270 seconds before `ago` and the last 90.
  lines.forEach(([senderId, content, kind = 'text'], place) => {
    postMessage(world, conversation, { senderId, kind, content }).time = world.now() - ago - (lines.length - place) * 90
  })
  // Delivery has counted every line as unread for the others, so the counts are set anew. When
  // `said` runs twice on a conversation, the last call decides.
  for (const seat of conversation.seats.values()) seat.unread = seat.userId === 7 ? unread : 0
}

/** A long history between two people, hours apart. */
export function chatAtLength(world: World, conversation: Conversation, count: number): void {
  const people = [...conversation.seats.keys()]
  for (let place = 0; place < count; place++) {
    const id = world.newId()
    // Blocks of 13 messages a minute apart, with 9 hours from block to block, ending two days ago.
    // With 2000 messages the first is 153 blocks and 11 minutes older than that. Times rise along
    // with the ids.
    const time = world.now() - 2 * day - Math.floor((count - place) / 13) * 9 * hour - ((count - place) % 13) * minute
    const content = `${chatter[place % chatter.length]}${place % 50 === 0 ? `（第${place + 1}条）` : ''}`
    conversation.messages.push({ id, uuid: `server${id}`, senderId: people[place % people.length]!, kind: 'text', content, time })
  }
  // `deliver` would have listed the seats, but these messages never pass through it.
  for (const seat of conversation.seats.values()) seat.isListed = true
}

function everyKind(world: World, conversation: Conversation): void {
  const goods = shopOf(world).goods.find(({ id }) => id === 2)!
  const place = { name: '人民公园', address: '人民大道 231 号', latitude: 31.2323, longitude: 121.4737 }
  const url = `/v3/staticmap?location=${place.longitude},${place.latitude}&amp;zoom=17&amp;size=264*102`
  said(world, conversation, 3 * hour, [
    [0, '你们已成为好友，现在可以开始聊天了', 'system'],
    [101, '周末去野餐吧[微笑]<br/>我找到一个好地方'],
    [101, { ...place, url }, 'position'],
    [101, '/imgs/snapshot/lake.png', 'image'],
    [7, '好呀[大笑] 水果我来带'],
    [7, { id: goods.id, title: goods.title, price: goods.price, image: goodsPicture(goods), goods_type: 'goods' }, 'goods'],
    [101, { content: '/chat-files/lake.webm', width: 320, height: 180 }, 'video'],
    [101, { content: '/chat-files/picnic.txt', title: '野餐清单.txt', size: '96B' }, 'file'],
    [101, '发错了'],
  ])
  // Takes back the line just said, so it has to run before the second batch is posted.
  recall(world, conversation, conversation.messages.at(-1)!, 101)
  const lines: Line[] = [
    [7, viewedShops(world, 7)[0], 'shop'],
    [7, '回来可以在这家吃晚饭'],
    [101, 121, 'card'],
    [101, { url: '/chat-files/voice-3.wav', length: 3 }, 'voice'],
    [101, { url: '/chat-files/voice-6.wav', length: 6 }, 'voice'],
  ]
  // The 3 unread are the card and both voice messages.
  said(world, conversation, 12 * minute, lines, 3)
}

export function seedChats(world: World): void {
  // `listId` counts only when the two have no conversation yet; otherwise the known one is
  // returned under its own id.
  const between = (friendId: number, listId?: number): Conversation => conversationBetween(world, 7, friendId, listId)
  const group = (id: number): Group => findConversation(world, id) as Group
  everyKind(world, between(101, 33))
  chatAtLength(world, between(102, 34), 2000)
  said(world, between(8), 40 * minute, [[7, '上次的苹果还有吗？'], [8, '有的，今天刚到一批[酷]'], [8, '苹果到了，记得来拿']], 2)
  said(world, between(9), day, [[9, '请问积分怎么用呀'], [7, '下单的时候可以直接抵扣'], [9, '好的，谢谢！']])

  setNotice(group(41), '本周六上午九点在中心花园举办跳蚤市场，欢迎邻居们带上闲置物品来摆摊。')
  // The last line names 张三, so `deliver` marks the seat of a member by that name as mentioned.
  // `said` resets the unread counts but leaves that mark.
  const neighbours: Line[] = [
    [0, '安然邀请吴桐加入了群聊', 'system'],
    [121, '大家好，我是新搬来的 6 栋吴桐[微笑]'],
    [101, '欢迎欢迎！周六有跳蚤市场，记得来'],
    [7, '我有一箱旧书可以带过去'],
    [112, '/imgs/snapshot/garden.png', 'image'],
    [112, '花园的月季开了'],
    [8, '团购的脐橙到了，大家下班来店里取'],
    [104, '@张三 你的那份我帮你带回去'],
  ]
  said(world, group(41), 5 * minute, neighbours, 4)
  said(world, group(42), 26 * hour, [[7, '这周走西山环线，全程 12 公里'], [110, '早上七点半地铁口集合'], [116, '收到，我带急救包']])
  // A quiet seat still shows its 3 unread in its row, but `unreadOf` leaves them out of the total.
  group(43).seats.get(7)!.isQuiet = true
  said(world, group(43), 2 * hour, [[113, '戚风又塌了[流泪]'], [112, '出炉要马上倒扣，凉透再脱模'], [119, '学到了[喜欢]']], 3)
}
