/*
 * Answers the calls by which people list, enter, fill and leave group chats. Handlers mostly get
 * the group and the caller's seat from seatedInGroup, naming the roles a call requires, and refuse
 * before they change anything. People come in along two paths: letIn seats them at once, while
 * askToJoin leaves a request that somebody in charge settles later through readJoinRequest.
 * Entries and departures are told to the group as a line in its chat.
 */
import { ok, pageOf, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { groupPhoto, tellCounts } from '../../chat/conversation-list.ts'
import { findConversation, isGroup, isInCharge } from '../../chat/conversations.ts'
import { areFriends, friendIdsOf } from '../../chat/friends.ts'
import { createGroup, dissolveGroup, removeMember, seatedInGroup } from '../../chat/groups.ts'
import { postLine } from '../../chat/messages.ts'
import type { Group, Role, Seat } from '../../chat/state.ts'
import { faceOf } from '../../people/users.ts'
import { holdsText, inSections, namesOf, peopleFound, readUser } from '../people.ts'
import { arrivalAt, askToJoin, groupsOf, letIn, requestText } from '../requests.ts'
import { contactsOf, stageCodes } from '../state.ts'

/**
 * Just the order of these numbers counts. The comparison below is strict, so equals don't stand
 * above one another: an administrator (1) outranks a member (0), but neither a fellow
 * administrator nor themselves.
 */
const ranks: Record<Role, number> = { member: 0, admin: 1, owner: 2 }
const standsAbove = (seat: Seat, other: Seat): boolean => ranks[seat.role] > ranks[other.role]

/** `is_admin` 2: all; 1: the administrators; 0: those whom the caller may remove or make the owner. */
function membersFound(call: SignedInCall) {
  const { conversation, seat } = seatedInGroup(call)
  const filter = call.fields.number('is_admin')
  // Any number but 1 and 2 ends in the last case. The caller is missing there, since nobody
  // outranks their own role, and a plain member gets an empty list. Filter 1 leaves out the owner,
  // whose role isn't 'admin'.
  const fits = (other: Seat): boolean => filter === 2 || (filter === 1 ? other.role === 'admin' : standsAbove(seat, other))
  const userIds = [...conversation.seats.values()].filter(fits).map(({ userId }) => userId)
  return peopleFound(call, userIds, conversation)
}

function readInvited({ world, fields, user }: SignedInCall): number[] {
  const userIds = [...new Set(fields.ids('users'))]
  // `every` is true of an empty list, so an empty choice needs a refusal of its own. The Set above
  // keeps an id sent twice from being let in or asked for twice.
  if (userIds.length === 0) throw new Refused('请选择好友')
  if (!userIds.every(id => areFriends(world, user.id, id))) throw new Refused('只能邀请自己的好友')
  return userIds
}

function bringIn({ world, user }: SignedInCall, group: Group, userIds: number[]): void {
  // All newcomers are let in first and then named together in one line, rather than in a line for
  // each.
  for (const userId of userIds) letIn(world, group, { userId, inviterId: user.id, isByCard: false })
  postLine(world, group, `${user.nickname}邀请${namesOf(world, userIds)}加入了群聊`)
}

/** A card holds for as long as the one who handed it out is in the group. */
function groupOfCard({ world, fields }: SignedInCall, inviterField: string): Group {
  // Looked up by its id and not through seatedInGroup, because whoever holds a card needn't have a
  // seat in the group yet.
  const group = findConversation(world, fields.number('list_id'))
  if (!group || !isGroup(group)) throw new Refused('群聊不存在或已解散')
  if (!group.seats.has(fields.number(inviterField))) throw new Refused('该二维码已失效')
  return group
}

function readJoinRequest({ world, fields, user }: SignedInCall) {
  const request = contactsOf(world).joinRequests.find(({ id }) => id === fields.number('id'))
  // Sought among the caller's own groups, so a request to a group they aren't in gets the same
  // reply as an unknown id.
  const group = groupsOf(world, user.id).find(({ id }) => id === request?.groupId)
  if (!request || !group) throw new Refused('申请不存在')
  if (!isInCharge(group.seats.get(user.id)!)) throw new Refused('你没有权限进行此操作')
  // Settled requests stay in the list with their stage, so a second decision, say by another
  // administrator, has to be stopped here.
  if (request.stage !== 'waiting') throw new Refused('该申请已处理')
  return { request, group }
}

export const memberAnswers: Answers = {
  'imchat.groupList': signedIn(({ world, fields, user }) => {
    const found = groupsOf(world, user.id).filter(({ group }) => holdsText(group.name, fields.text('search')))
    const page = pageOf(found, fields, 15)
    const data = page.data.map(row => {
      const arrival = arrivalAt(world, row.id, user.id)
      // Read before isSeen is set on the next line, so a group is marked as new in one reply and
      // not in the next. Rows on other pages aren't touched and stay new until their page is asked
      // for.
      const notice_str = arrival?.isSeen === false ? '[新加入]' : ''
      if (arrival) arrival.isSeen = true
      return { list_id: row.id, avatar: groupPhoto(row), name: row.group.name, notice_str }
    })
    // One of the counters is the number of groups with an unseen arrival, which the loop above may
    // just have lowered.
    tellCounts(world, user.id)
    return ok({ ...page, data })
  }),
  'imchat.groupMember': signedIn(call => {
    const { data, last_page } = pageOf(membersFound(call), call.fields, 50)
    const isFriend = (id: number): number => Number(areFriends(call.world, call.user.id, id))
    return ok({ last_page, list: data.map(({ user_id, photo, name }) => ({ user_id, photo, nickname: name, is_friend: isFriend(user_id) })) })
  }),
  'imchat.groupMemberWithInitial': signedIn(call => ok({ data: inSections(membersFound(call)) })),
  'imchat.addgroupfriendList': signedIn(call => {
    const { seats } = seatedInGroup(call).conversation
    const friends = peopleFound(call, friendIdsOf(call.world, call.user.id))
    // Friends who already have a seat stay in the list and are marked with 1 instead of being left
    // out.
    return ok({ data: inSections(friends.map(friend => ({ ...friend, is_group: Number(seats.has(friend.user_id)) }))) })
  }),

  'imchat.addGroup': signedIn(call => {
    const { world, user } = call
    const userIds = readInvited(call)
    // Made of the creator and the first two invited. Three names of 6 characters with two
    // separators come to 20, so the last name keeps 2 of its 6. Spreading cuts between code points
    // and so doesn't split a surrogate pair.
    const name = [...namesOf(world, [user.id, ...userIds.slice(0, 2)])].slice(0, 16).join('')
    // The invited aren't handed over here: bringIn seats them through letIn, which also records
    // the arrivals that mark the group as new in their lists.
    const group = createGroup(world, name, user.id, [])
    bringIn(call, group, userIds)
    return ok({ list_id: group.id })
  }),
  'imchat.addChat': signedIn(call => {
    const { conversation, seat } = seatedInGroup(call)
    const userIds = readInvited(call).filter(id => !conversation.seats.has(id))
    // readInvited has already refused an empty choice; this one is left empty when everybody
    // chosen has a seat.
    if (userIds.length === 0) return refuse('所选好友已在群聊中')
    if (isInCharge(seat)) bringIn(call, conversation, userIds)
    else for (const userId of userIds) askToJoin(call.world, conversation, { userId, inviterId: seat.userId, isByCard: false })
    return ok(null, isInCharge(seat) ? '邀请成功' : '已发出邀请，等待群主或管理员确认')
  }),
  'imchat.removeChat': signedIn(call => {
    const { world, fields, user } = call
    const { conversation, seat } = seatedInGroup(call, ['owner', 'admin'])
    // Picked from the seats, so ids of people who have already left drop out silently.
    const leaving = [...conversation.seats.values()].filter(({ userId }) => fields.ids('users').includes(userId))
    if (leaving.length === 0) return refuse('所选成员已不在群聊中')
    // All or nothing: an administrator who names a member and a fellow administrator removes
    // neither. This also keeps callers from removing themselves.
    if (!leaving.every(other => standsAbove(seat, other))) return refuse('你没有权限移除该成员')
    const userIds = leaving.map(({ userId }) => userId)
    for (const userId of userIds) removeMember(world, conversation, userId)
    postLine(world, conversation, `${user.nickname}将${namesOf(world, userIds)}移出了群聊`)
    return ok(null)
  }),
  'imchat.outGroup': signedIn(call => {
    const { world, user } = call
    const { conversation, seat } = seatedInGroup(call)
    // Otherwise the group would go on without an owner. An owner who is alone may go: the removal
    // leaves 0 seats, and the group is dissolved below. The size is therefore read again after
    // removeMember.
    if (seat.role === 'owner' && conversation.seats.size > 1) return refuse('请先转让群主，或解散群聊')
    removeMember(world, conversation, user.id)
    if (conversation.seats.size === 0) dissolveGroup(world, conversation)
    else postLine(world, conversation, `${user.nickname}退出了群聊`)
    return ok(null, '已退出群聊')
  }),
  'imchat.removeGroup': signedIn(call => {
    dissolveGroup(call.world, seatedInGroup(call, ['owner']).conversation)
    return ok(null, '群聊已解散')
  }),

  'imchat.applyGroup_show': signedIn(call => {
    const found = groupOfCard(call, 'invite_user_id')
    return ok({ photo_path: groupPhoto(found), show_name: found.group.name, count: found.seats.size })
  }),
  'imchat.applyGroups': signedIn(call => {
    const { world, fields, user } = call
    const group = groupOfCard(call, 'inviter_id')
    if (group.seats.has(user.id)) return refuse('你已在该群聊中')
    // If a request of theirs already waits, askToJoin returns without adding one, and the caller
    // gets the same reply as the first time.
    askToJoin(world, group, { userId: user.id, inviterId: fields.number('inviter_id'), isByCard: true })
    return ok(null, '已提交申请，等待群主或管理员确认')
  }),
  'imchat.applyGroup': signedIn(call => {
    const { world } = call
    const { conversation } = seatedInGroup(call, ['owner', 'admin'])
    // Takes requests of every stage, unlike waitingAtGroup, so settled ones stay visible with
    // their status.
    const requests = contactsOf(world).joinRequests.filter(({ groupId }) => groupId === conversation.id)
    return ok(
      requests.map(request => ({
        id: request.id,
        photo: faceOf(readUser(world, request.userId)),
        content: requestText(world, request),
        status: stageCodes[request.stage],
      })),
    )
  }),
  'imchat.addGroupAllow': signedIn(call => {
    const { request, group } = readJoinRequest(call)
    // Also turns the request to 'accepted', which is why no stage is set here.
    letIn(call.world, group, request)
    postLine(call.world, group, `${namesOf(call.world, [request.userId])}加入了群聊`)
    return ok(null)
  }),
  'imchat.refuseGroupAllow': signedIn(call => {
    const { request, group } = readJoinRequest(call)
    request.stage = 'refused'
    // A refusal posts no line, so the changed number of waiting requests is told here. Everybody
    // with a seat is told, although waitingToJoin counts just for those in charge.
    for (const userId of group.seats.keys()) tellCounts(call.world, userId)
    return ok(null)
  }),
}
