/*
 * Answers the calls about conversations as a whole: gateway settings, the chat list, unread marks,
 * details of peers and groups, and font size. What concerns one member, such as unread messages or
 * quiet mode, is kept on that member's seat, while name and notice belong to the group. The two
 * unread calls and the deletion of a chat share markRead, which changes the seat and then calls
 * tellCounts.
 */
import { ok, refuse, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { faceOf, findUser, uidTitle } from '../../people/users.ts'
import { emoji } from '../../pictures/emoji.ts'
import { groupPhoto, listOf, tellCounts } from '../conversation-list.ts'
import { findConversation, seatedIn } from '../conversations.ts'
import { areFriends, nameFor, nameIn } from '../friends.ts'
import { roleCodes, seatedInGroup } from '../groups.ts'
import { chatsOf, type Seat } from '../state.ts'

/** Who has left a conversation has nothing unread in it: that is no reason to refuse. */
function markRead({ world, fields, user }: SignedInCall, changes: Partial<Seat> = {}) {
  // Undefined for an unknown conversation as well as for a missing seat; the call succeeds in both
  // cases.
  const seat = findConversation(world, fields.number('list_id'))?.seats.get(user.id)
  // `changes` comes last and can add to the reset. Deleting a chat uses it to unlist the caller's
  // seat, leaving the seats of the others untouched.
  if (seat) Object.assign(seat, { unread: 0, isMentioned: false }, changes)
  // Must follow the reset, or the counts would still include what was just read.
  tellCounts(world, user.id)
  return ok(null)
}

export const conversationAnswers: Answers = {
  // The gateway listens on the very port that serves the app.
  'common.chat': ({ origin }) => {
    // new URL throws on an empty string, hence the fallback.
    const { hostname, port } = new URL(origin || 'http://localhost')
    // A URL without an explicit port has '' there, which Number turns into 0 and the fallback into
    // 80.
    return ok({
      emoji,
      config: { basic: { host_url: hostname }, system: { is_ssl: 0, gateway_port: Number(port) || 80, ssl_type: '' } },
    })
  },
  'imchat.user_join_official': signedIn(() => ok(null)),
  'imchat.getSessionId': signedIn(({ user, fields }) => ok({ session_id: `session-${user.id}-${fields.number('user_id')}` })),

  'imchat.chatListV2': signedIn(({ user, world }) => ok(listOf(world, user.id))),
  'imchat.clear_unread': signedIn(call => markRead(call)),
  'imchat.cancel_group_chat_reminder': signedIn(call => markRead(call)),
  'imchat.delChatList': signedIn(call => markRead(call, { isListed: false })),

  'imchat.userDetails': signedIn(({ world, fields, user }) => {
    const peer = findUser(world, fields.number('user_id'))
    if (!peer) return refuse('用户不存在')
    return ok({
      nickname: nameFor(world, user.id, peer.id),
      avatar: faceOf(peer),
      uid_title: uidTitle(peer),
      is_friend: Number(areFriends(world, user.id, peer.id)),
      envelope_status: 1,
      transfer_status: 1,
    })
  }),
  'imchat.is_friend': signedIn(({ world, fields, user }) => ok({ is_friend: Number(areFriends(world, user.id, fields.number('user_id'))) })),
  'imchat.get_user_remarks': signedIn(({ world, fields, user }) =>
    ok({ nickname: nameFor(world, user.id, fields.number('to_uid'), findConversation(world, fields.number('list_id'))) }),
  ),

  'imchat.getChatDetails': signedIn(call => {
    const { world, user } = call
    const { conversation, seat } = seatedInGroup(call)
    const { id, group, seats } = conversation
    // A seat whose user cannot be found drops out here, so member_count can be lower than the
    // number of seats.
    const members = [...seats.keys()].flatMap(userId => findUser(world, userId) ?? [])
    // Values from `seat` hold for the caller alone, so two members can get different answers about
    // one group. notice_status is 1 while there is a notice that this seat has not seen.
    return ok({
      group: {
        id,
        name: group.name,
        notice: group.notice,
        notice_status: Number(group.notice !== '' && !seat.hasSeenNotice),
        is_msg: Number(group.isMuted),
        is_refuse_msg: Number(seat.isQuiet),
        is_show_nickname: Number(seat.showsNicknames),
        name_edit_status: Number(group.isNameLocked),
        group_nickname: nameIn(world, user.id, conversation),
        envelope_status: 1,
        transfer_status: 1,
        group_photo: groupPhoto(conversation),
        applyGroup_count: 0,
      },
      is_action: roleCodes[seat.role],
      member_count: members.length,
      member: members.map(member => ({
        user_id: member.id,
        photo: faceOf(member),
        show_name: nameFor(world, user.id, member.id, conversation),
        is_friend: Number(areFriends(world, user.id, member.id)),
      })),
    })
  }),
  'imchat.notic_view': signedIn(call => {
    // Turns notice_status to 0 for the caller; the other members keep theirs.
    seatedIn(call).seat.hasSeenNotice = true
    return ok(null)
  }),

  'imchat.chat_font_size': signedIn(({ world, fields, user }) => {
    const font_size = fields.number('font_size')
    // The bounds themselves are allowed: 22 and 46 pass, 21 and 47 are refused.
    if (font_size < 22 || font_size > 46) return refuse('字体大小有误')
    // Replaces the user's earlier entry as a whole, so the three values have to arrive together.
    chatsOf(world).scales.set(user.id, { font_size, font_bili: fields.text('font_bili'), img_bili: fields.text('img_bili') })
    return ok(null, '设置成功')
  }),
}
