/*
 * Handles the sending, opening and viewing of packets. Sending reads the payment and checks type,
 * count and amount before makePacket is called; the other answers first find the packet through
 * packetNamed, which admits only those seated in its conversation. Refusals deep in the helpers
 * are thrown as Refused, while the handlers return theirs.
 */
import Big from 'big.js'
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type Fields, type SignedInCall } from '../../answer.ts'
import { nameFor } from '../../chat/friends.ts'
import { faceOf, findUser } from '../../people/users.ts'
import { timeText } from '../../time.ts'
import { amountText, readAmount } from '../../wallet/coins.ts'
import { sumOf } from '../../wallet/ledger.ts'
import { envelopeContent } from '../contents.ts'
import { limits } from '../data/limits.ts'
import { bagTypes, claim, claimOf, isEmptied, makePacket, obstacle, packetsOf, type Packet } from '../packets.ts'
import { accountRecord, costOf, readPayment, readReceiver } from '../paying.ts'

function packetNamed({ world, fields, user }: SignedInCall): Packet {
  const packet = packetsOf(world).get(fields.number('packet_id'))
  // An unknown packet and one from a conversation without this user get the same refusal.
  if (!packet?.conversation.seats.has(user.id)) throw new Refused('红包不存在')
  return packet
}

/**
 * Rejects fractions, zero and negative numbers first, then anything above the given limit; the
 * limit itself is still allowed.
 */
function readCount(fields: Fields, most: number): number {
  const count = fields.number('count')
  if (!Number.isInteger(count) || count < 1) throw new Refused('请输入红包个数')
  if (count > most) throw new Refused(`红包个数不可超过${most}个`)
  return count
}

/**
 * Compares with Big, so decimal amounts aren't rounded as floating-point numbers; an amount equal
 * to the limit passes.
 */
function checkAtMost(amount: string, most: number): void {
  if (Big(amount).gt(most)) throw new Refused(`最大金额为${most}`)
}

/**
 * Expiry goes before the check for an emptied packet. One that is still open with pieces left has
 * no note.
 */
function endNote(packet: Packet): string {
  const { count, claims, amount, coin } = packet
  if (packet.isExpired) return `该红包已过期，已领取${claims.length}/${count}个`
  return isEmptied(packet) ? `${count}个红包共${amount}${coin.name}，已被领完` : ''
}

export const packetAnswers: Answers = {
  'imchat.red_packet_send': signedIn(call => {
    const { world, fields } = call
    const payment = readPayment(call)
    const type = fields.number('type')
    // A group takes three types, a talk between two only its own, so a type from the other kind of
    // conversation is refused before any amount is read.
    const allowed = payment.conversation.group ? [bagTypes.lucky, bagTypes.normal, bagTypes.exclusive] : [bagTypes.oneToOne]
    if (!allowed.includes(type)) return refuse('红包类型不正确')

    if (type === bagTypes.normal) {
      // Here the buyer enters the amount of one piece, and the limit applies to that piece, not to
      // the total: 3 pieces of 2.50 pass 7.50 on to costOf.
      const [single, count] = [readAmount(fields.text('one_money')), readCount(fields, limits.normal_packet_one_max_count)]
      checkAtMost(single, limits.normal_packet_one_max_money)
      return ok(envelopeContent(makePacket(world, { ...payment, type, count, amount: costOf(payment.coin, Big(single).times(count)) })))
    }
    const isLucky = type === bagTypes.lucky
    const amount = costOf(payment.coin, readAmount(fields.text('total_money')))
    checkAtMost(amount, isLucky ? limits.rand_packet_one_max_money : limits.packet_one_max_money)
    // Only a lucky packet reads a count. The remaining types hold one piece for one named
    // receiver, whatever count was sent.
    const takers = isLucky
      ? { count: readCount(fields, limits.rand_packet_one_max_count) }
      : { count: 1, receiverId: readReceiver(call, payment.conversation) }
    return ok(envelopeContent(makePacket(world, { ...payment, ...takers, type, amount })))
  }),

  'imchat.red_packet_status': signedIn(call => obstacle(call.world, packetNamed(call), call.user.id) ?? ok(null, '可以领取')),

  'imchat.red_packet_receive': signedIn(call => {
    // The result of claim is ignored: the success message follows unless something throws.
    claim(call.world, packetNamed(call), call.user.id)
    return ok(null, '领取成功')
  }),

  'imchat.receive_detail': signedIn(call => {
    const { world, fields, user } = call
    const packet = packetNamed(call)
    const { claims, coin, conversation } = packet
    // Names are those that the viewer sees within this conversation, so two viewers can get
    // different ones.
    const person = (id: number) => ({ nickname: nameFor(world, user.id, id, conversation), avatar: faceOf(findUser(world, id)!) })
    const hasBest = packet.type === bagTypes.lucky && isEmptied(packet)
    // Only a larger amount replaces the best so far, so of 5.00, 3.00 and 5.00 the first stays.
    // Until the packet is emptied this is false, which equals no row, and is_max is 0 throughout.
    const best = hasBest && claims.reduce((most, other) => (Big(other.amount).gt(most.amount) ? other : most))
    const rows = claims.map(row => ({
      ...person(row.userId),
      id: row.id,
      money: row.amount,
      get_time: timeText(row.time),
      is_max: Number(row === best),
    }))
    // Undefined for a viewer without a claim, such as a sender who took nothing; the answer then
    // carries '0' and 0.
    const own = claimOf(packet, user.id)
    return ok({
      ...accountRecord(user.id, coin),
      send_user: person(packet.senderId),
      envelope: {
        type: packet.type,
        cover_note: packet.memo,
        status: packet.isExpired ? -2 : Number(isEmptied(packet)),
        receive_count: claims.length,
        total_count: packet.count,
        receive_amount: amountText(coin, sumOf(claims)),
        total_amount: packet.amount,
        receive_end_note: endNote(packet),
      },
      amount: own?.amount ?? '0',
      receive_log_id: own?.id ?? 0,
      list: pageOf(rows, fields, fields.has('page') ? 10 : 100),
    })
  }),
}
