/*
 * Answers the app's calls about contacts: the friend list, searches, friend requests and the
 * settings of one friendship. A request waits in the contacts state until its recipient accepts or
 * refuses it, and accepting makes the two friends and posts a first line in their conversation.
 * The read helpers look everything up from the caller's side and throw Refused, so a handler
 * changes nothing before its checks have passed. A remark belongs to one direction of a
 * friendship, and quiet and listed flags to one seat in the conversation, so each side has its
 * own.
 */
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { groupPhoto, tellCounts, tellList, unreadOf } from '../../chat/conversation-list.ts'
import { clearHistory, conversationBetween, findConversation } from '../../chat/conversations.ts'
import { areFriends, befriend, friendIdsOf, friendOf, nameIn, unfriend } from '../../chat/friends.ts'
import { postLine } from '../../chat/messages.ts'
import { faceOf, uidTitle, usersOf, type User } from '../../people/users.ts'
import { holdsText, inSections, peopleFound, readName, readUser } from '../people.ts'
import { arrivalAt, groupsOf, waitingFriends } from '../requests.ts'
import { contactsOf, stageCodes, type FriendRequest } from '../state.ts'

const cardOf = (user: User) => ({ avatar: faceOf(user), nickname: user.nickname, uid_title: uidTitle(user) })
const friendsFound = (call: SignedInCall) => peopleFound(call, friendIdsOf(call.world, call.user.id))

/**
 * Finds only requests made to the caller. One addressed to somebody else is refused as if it
 * didn't exist. `field` is there because removeApply sends the id under another name.
 */
function readRequest({ world, fields, user }: SignedInCall, field = 'apply_id'): FriendRequest {
  const request = contactsOf(world).friendRequests.find(({ id, toId }) => id === fields.number(field) && toId === user.id)
  if (!request) throw new Refused('好友申请不存在')
  return request
}

/**
 * A request is settled once. Without this check a second yes would post the greeting again, and a
 * refused request could still be accepted.
 */
function readWaitingRequest(call: SignedInCall): FriendRequest {
  const request = readRequest(call)
  if (request.stage !== 'waiting') throw new Refused('该申请已处理')
  return request
}

/**
 * Refuses unless the two are friends, before it asks for their conversation. The seat is the
 * caller's, so changes to it don't touch the other's settings.
 */
function readFriend({ world, fields, user }: SignedInCall) {
  const other = readUser(world, fields.number('user_id'))
  const friend = friendOf(world, user.id, other.id)
  if (!friend) throw new Refused('对方还不是你的好友')
  const conversation = conversationBetween(world, user.id, other.id)
  return { other, friend, conversation, seat: conversation.seats.get(user.id)! }
}

/** How somebody came into the group that the request names. Only its members are told. */
function wayIn({ world, fields, user }: SignedInCall, userId: number) {
  const group = findConversation(world, fields.number('list_id'))
  // No seat comes out if the group is unknown, the caller isn't in it or the other person isn't.
  // All three get the same answer.
  const seat = group?.group && group.seats.has(user.id) ? group.seats.get(userId) : undefined
  const without = (from_type: string) => ({ from: '0', from_nickname: '', from_type })
  if (!group || !seat) return without('名片分享')
  // A seat without an inviter is taken for the group's founder.
  if (!seat.inviterId) return without('创建群聊')
  // Such an arrival has an inviter on its seat as well, so this has to come before the line that
  // names one.
  if (arrivalAt(world, group.id, userId)?.isByCard) return without('扫描群二维码进群')
  return { from: '1', from_nickname: nameIn(world, seat.inviterId, group), from_type: '' }
}

export const friendAnswers: Answers = {
  'imchat.bookList': signedIn(call => {
    const { world, user } = call
    return ok({
      data: inSections(friendsFound(call)),
      group_count: groupsOf(world, user.id).length,
      apply_count: waitingFriends(world, user.id).length,
      no_read_num: unreadOf(world, user.id),
    })
  }),
  'imchat.searchFriend': signedIn(call =>
    ok({
      friend: friendsFound(call).map(({ user_id, photo, name }) => ({ friend_id: user_id, photo_path: photo, show_name: name })),
      group: groupsOf(call.world, call.user.id)
        .filter(({ group }) => holdsText(group.name, call.fields.text('search')))
        .map(found => ({ list_id: found.id, photo_path: groupPhoto(found), show_name: found.group.name })),
    }),
  ),
  'imchat.searchUser': signedIn(({ world, fields, user }) => {
    const text = fields.text('sf_field')
    // Needs the whole mobile number or uid title, not a part. Empty text finds nobody, even if a
    // user had an empty field.
    const found = usersOf(world).find(other => text !== '' && [other.mobile, uidTitle(other)].includes(text))
    return found ? ok([{ id: found.id, is_friend: Number(areFriends(world, user.id, found.id)) }]) : refuse('该用户不存在')
  }),

  'imchat.friendAdd': signedIn(({ world, fields, user }) => {
    const { id: toId } = readUser(world, fields.number('user_id'))
    if (toId === user.id) return refuse('您不能添加自己')
    if (areFriends(world, user.id, toId)) return refuse('你们已经是好友了')
    // The reason is cut to 50 characters. The remark is the sender's name for the recipient and
    // waits in the request until it is accepted.
    const words = { reason: fields.text('content').slice(0, 50), remark: readName(fields, 'remarks') }
    // Asking again while a request waits rewrites its words and keeps its id and place. After a
    // refusal nothing is waiting, so a new request is added, in front of the older ones.
    const earlier = waitingFriends(world, toId).find(({ fromId }) => fromId === user.id)
    if (earlier) Object.assign(earlier, words)
    else contactsOf(world).friendRequests.unshift({ id: world.newId(), fromId: user.id, toId, stage: 'waiting', ...words })
    tellCounts(world, toId)
    return ok(null)
  }),
  'imchat.applyFriend': signedIn(({ world, fields, user }) => {
    // Settled requests stay in this list, with their stage as a code, until the recipient removes
    // them.
    const rows = contactsOf(world)
      .friendRequests.filter(({ toId }) => toId === user.id)
      .map(({ id, fromId, reason, stage }) => {
        const { avatar, nickname } = cardOf(readUser(world, fromId))
        return { id, apply_user_id: fromId, avatar, nickname, content: reason, action: stageCodes[stage] }
      })
    return ok(pageOf(rows, fields, 15))
  }),
  'imchat.applyFriendDetail': signedIn(call => {
    // Uses readRequest, not readWaitingRequest, so a settled request can still be opened.
    const { fromId, reason } = readRequest(call)
    return ok({ ...cardOf(readUser(call.world, fromId)), apply_content: reason })
  }),
  'imchat.friendAddAction': signedIn(call => {
    const { world, fields, user } = call
    const request = readWaitingRequest(call)
    const remark = readName(fields, 'ramarks')
    // Has to come before the remarks are set, as both directions of the friendship are taken to
    // exist there.
    const conversation = befriend(world, user.id, request.fromId)
    // Where both have asked, one yes answers both.
    const crossing = waitingFriends(world, request.fromId).filter(({ fromId }) => fromId === user.id)
    // Left waiting, a crossing request would still count in the other's apply_count and could be
    // accepted a second time.
    for (const settled of [request, ...crossing]) settled.stage = 'accepted'
    friendOf(world, user.id, request.fromId)!.remark = remark
    // The sender's remark, kept since friendAdd, goes on the sender's side of the friendship.
    friendOf(world, request.fromId, user.id)!.remark = request.remark
    conversation.seats.get(user.id)!.isQuiet = fields.number('is_refuse_msg') === 1
    postLine(world, conversation, '你们已成为好友，现在可以开始聊天了')
    return ok(null)
  }),
  'imchat.friendRefuseAction': signedIn(call => {
    // The request stays in the list as refused, and the sender may ask again.
    readWaitingRequest(call).stage = 'refused'
    tellCounts(call.world, call.user.id)
    return ok(null)
  }),
  'imchat.removeApply': signedIn(call => {
    const { friendRequests } = contactsOf(call.world)
    // readRequest throws for an unknown id before splice runs. Otherwise indexOf would give -1,
    // and splice would remove the last request of all.
    friendRequests.splice(friendRequests.indexOf(readRequest(call, 'id')), 1)
    // The removed request may have been waiting, which changes the count.
    tellCounts(call.world, call.user.id)
    return ok(null)
  }),

  'imchat.details': signedIn(call => {
    const { other, friend, conversation, seat } = readFriend(call)
    const settings = { remarks: friend.remark, list_id: conversation.id, is_refuse_msg: Number(seat.isQuiet) }
    return ok({ ...cardOf(other), ...settings, ...wayIn(call, other.id) })
  }),
  'imchat.setFriend': signedIn(call => {
    const { world, fields, user } = call
    const { friend, conversation, seat } = readFriend(call)
    // One setting for each call. An unknown field is refused before anyone is told of a change.
    const field = fields.text('field')
    if (field === 'remarks') friend.remark = readName(fields, 'value')
    else if (field === 'is_refuse_msg') seat.isQuiet = fields.number('value') === 1
    else if (field === 'chat_remove_time') clearHistory(conversation, seat)
    else return refuse('参数错误')
    tellList(world, user.id)
    return ok(null, '设置成功')
  }),
  'imchat.delFriend': signedIn(call => {
    // Read before unfriend, since readFriend refuses once the friendship is gone.
    const { other, conversation, seat } = readFriend(call)
    unfriend(call.world, call.user.id, other.id)
    clearHistory(conversation, seat)
    // Takes the conversation off the caller's list only. The other's seat isn't changed here.
    seat.isListed = false
    tellList(call.world, call.user.id)
    return ok(null)
  }),
}
