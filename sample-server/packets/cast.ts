/*
 * Makes the server-played people open red packets and collect transfers that a visitor sends, and
 * sets up the gifts that a new world starts with. A delivered message comes in through takeSoon,
 * which finds its packet or transfer by the id in the content and hands it to a delayed reaction.
 * As things may change during the delay, each reaction looks at the state again before it moves
 * money. The seeding posts its messages directly and therefore sets the marks that the take
 * methods in contents.ts would otherwise set.
 */
import { conversationBetween, findConversation } from '../chat/conversations.ts'
import { postMessage } from '../chat/messages.ts'
import { isPlayed } from '../chat/small-talk.ts'
import type { Conversation, Message } from '../chat/state.ts'
import { coinNamed } from '../wallet/coins.ts'
import type { World } from '../world.ts'
import { bagTypes, claim, makePacket, obstacle, packetsOf, type Packet } from './packets.ts'
import { makeTransfer, settle, transfersOf, transferStates, type Transfer } from './transfers.ts'

/**
 * Base of both delays: packet takers come at 3, 5, 7 and so on, a transfer is collected at 6.
 */
const firstReactionAfter = 3

/** One share of several is left for the visitor to open. */
function openSoon(world: World, packet: Packet): void {
  const takers = [...packet.conversation.seats.keys()].filter(id => isPlayed(world, id) && !obstacle(world, packet, id))
  // With a count of 4, three takers come and one share stays. With a count of 1 the maximum still
  // lets one taker come, which a packet for a single person needs.
  takers.slice(0, Math.max(packet.count - 1, 1)).forEach((userId, place) => {
    // Asked again when the time comes, since others may have emptied the packet by then and claim
    // would throw.
    world.after(firstReactionAfter + 2 * place, () => obstacle(world, packet, userId) || claim(world, packet, userId))
  })
}

function collectSoon(world: World, transfer: Transfer): void {
  world.after(2 * firstReactionAfter, () => {
    // The visitor's own status message also leads here, but its transfer is already settled and
    // drops out, where settle would throw.
    if (transfer.status !== transferStates.waiting || !isPlayed(world, transfer.receiverId)) return
    settle(world, transfer, transferStates.received)
    // From here on transferKind.take refuses another status message for this transfer.
    transfer.isAnswered = true
    const content = { log_id: transfer.id, isStatus: true }
    postMessage(world, transfer.conversation, { senderId: transfer.receiverId, kind: 'transfer', content })
  })
}

/** The people whom the server plays take what a visitor sends them. */
export function takeSoon(world: World, { message }: { message: Message }): void {
  if (!world.isLivedIn || isPlayed(world, message.senderId)) return
  const { packet_id = 0, log_id = 0 } = Object(message.content) as { packet_id?: number; log_id?: number }
  const [packet, transfer] = [packetsOf(world).get(packet_id), transfersOf(world).get(log_id)]
  if (message.kind === 'envelope' && packet) openSoon(world, packet)
  if (message.kind === 'transfer' && transfer) collectSoon(world, transfer)
}

/** A red packet and a transfer from a friend wait for zhangsan1, and a lucky packet in his group. */
export function seedGifts(world: World): void {
  const coin = coinNamed(world, 'VT')
  const [friend, hikers] = [conversationBetween(world, 7, 103, 38), findConversation(world, 42)!]

  function give(conversation: Conversation, order: Pick<Packet, 'senderId' | 'type' | 'count' | 'amount' | 'memo' | 'receiverId'>): Packet {
    const packet = Object.assign(makePacket(world, { ...order, conversation, coin }), { isAnnounced: true })
    postMessage(world, conversation, { senderId: order.senderId, kind: 'envelope', content: { packet_id: packet.id } })
    return packet
  }

  const lucky = give(hikers, { senderId: 110, type: bagTypes.lucky, count: 4, amount: '66.00', memo: '登顶快乐，下周继续' })
  // Three claims on four shares leave one to open.
  for (const userId of [116, 107, 123]) claim(world, lucky, userId)
  postMessage(world, hikers, { senderId: 116, kind: 'text', content: '谢谢队长，下周见' })

  give(friend, { senderId: 103, receiverId: 7, type: bagTypes.oneToOne, count: 1, amount: '8.88', memo: '恭喜发财，大吉大利' })
  const price = { coin, amount: '35.00', money: '35.00' }
  const lunch = makeTransfer(world, { ...price, conversation: friend, senderId: 103, receiverId: 7, memo: '昨天的午饭钱' })
  // With the uuid set, transferKind.take refuses to announce this transfer again, and remind can
  // point to its message.
  lunch.uuid = postMessage(world, friend, { senderId: 103, kind: 'transfer', content: { log_id: lunch.id } }).uuid
}
