/*
 * Answers the calls that change a group's settings, a member's own settings in it, and the roles
 * of its members. The roles passed to seatedInGroup limit who may call; where none are passed, a
 * seat is enough. Settings of the group lie in conversation.group, personal ones in the caller's
 * seat, and the author and time of the notice in the contacts state. Personal changes are followed
 * by tellList for the caller, while most changes to the group are posted as a line in its chat.
 */
import { ok, refuse, Refused, signedIn, type Answers, type SignedInCall } from '../../answer.ts'
import { tellList } from '../../chat/conversation-list.ts'
import { clearHistory, isInCharge } from '../../chat/conversations.ts'
import { nameIn } from '../../chat/friends.ts'
import { seatedInGroup, setNotice } from '../../chat/groups.ts'
import { postLine } from '../../chat/messages.ts'
import type { Group, Seat } from '../../chat/state.ts'
import { faceOf } from '../../people/users.ts'
import { minuteText } from '../../time.ts'
import { inSections, namesOf, peopleFound, readName, readUser } from '../people.ts'
import { contactsOf } from '../state.ts'

const saved = () => ok(null, '设置成功')
/**
 * Leaving the owner out here means that appoint can't take the owner's role away, and that a
 * transfer can't pick the owner as heir.
 */
const beneathOwner = ({ seats }: Group): Seat[] => [...seats.values()].filter(({ role }) => role !== 'owner')

function rename(call: SignedInCall): void {
  const { conversation, seat } = seatedInGroup(call)
  // The lock binds plain members alone. It is checked before the name is read, so they hear of the
  // lock even if the name is too long as well.
  if (conversation.group.isNameLocked && !isInCharge(seat)) throw new Refused('当前群聊仅群主/群管理员可修改群聊名称')
  const name = readName(call.fields, 'content')
  // readName refuses a name that is too long but lets an empty one through.
  if (!name) throw new Refused('请输入群聊名称')
  conversation.group.name = name
  postLine(call.world, conversation, `${call.user.nickname}修改群名为“${name}”`)
}

function publishNotice(call: SignedInCall): void {
  const { world, fields, user } = call
  const { conversation } = seatedInGroup(call, ['owner', 'admin'])
  if (!fields.text('content')) throw new Refused('请输入群公告')
  setNotice(conversation, fields.text('content'))
  // The text lies with the group, its author and time here under the group's id; getGroupData puts
  // the two together. Both have to be written, or a new text would appear under the previous
  // author and time.
  contactsOf(world).notices.set(conversation.id, { userId: user.id, time: world.now() })
  postLine(world, conversation, `${user.nickname}更新了群公告`)
}

/** The owner decides, member by member, who is an administrator from now on. */
function appoint(call: SignedInCall, isAdmin: (seat: Seat, isNamed: boolean) => boolean) {
  const { conversation } = seatedInGroup(call, ['owner'])
  for (const seat of beneathOwner(conversation)) {
    // With administrators 8 and 102, setGroupAdmin with `users` [8, 7] raises 7, lowers 102 and
    // passes over 8, which makes two lines in the chat. For delGroupAdmin `users` names those who
    // lose the role: [8] lowers 8, keeps 102 and raises nobody.
    const role = isAdmin(seat, call.fields.ids('users').includes(seat.userId)) ? 'admin' : 'member'
    if (role === seat.role) continue
    seat.role = role
    postLine(call.world, conversation, `${namesOf(call.world, [seat.userId])}${role === 'admin' ? '已成为' : '不再是'}群管理员`)
  }
  return saved()
}

export const settingAnswers: Answers = {
  'imchat.getGroupData': signedIn(call => {
    const { world } = call
    const { conversation } = seatedInGroup(call)
    // Undefined for a group without an entry. The reply then has no author or time, but still
    // carries the text.
    const written = contactsOf(world).notices.get(conversation.id)
    const notice = written && {
      avatar: faceOf(readUser(world, written.userId)),
      nickname: nameIn(world, written.userId, conversation),
      add_time: minuteText(written.time),
    }
    return ok({ notice, data: conversation.group.notice })
  }),
  'imchat.setGroupData': signedIn(call => {
    // Every branch checks the caller's rights for itself: any member may rename an unlocked group,
    // the owner and administrators may publish a notice, and the owner alone sets the lock.
    const type = call.fields.text('type')
    if (type === 'name') rename(call)
    else if (type === 'notice') publishNotice(call)
    else if (type === 'name_edit_status') seatedInGroup(call, ['owner']).conversation.group.isNameLocked = call.fields.number('content') === 1
    else return refuse('参数错误')
    return saved()
  }),
  'imchat.setGroupUserData': signedIn(call => {
    const { world, fields, user } = call
    const { seat } = seatedInGroup(call)
    const type = fields.text('type')
    // Unlike the group's name, an empty nickname is accepted and stored.
    if (type === 'nickname') seat.nickname = readName(fields, 'content')
    else if (type === 'is_refuse_msg') seat.isQuiet = fields.number('content') === 1
    else if (type === 'is_show_nickname') seat.showsNicknames = fields.number('content') === 1
    else return refuse('参数错误')
    tellList(world, user.id)
    return saved()
  }),
  'imchat.groupIsMsg': signedIn(call => {
    const { conversation } = seatedInGroup(call, ['owner', 'admin'])
    const isMuted = call.fields.number('value') === 1
    // Sending the same value again must not post a second line.
    if (isMuted === conversation.group.isMuted) return saved()
    conversation.group.isMuted = isMuted
    postLine(call.world, conversation, `${call.user.nickname}${isMuted ? '开启' : '关闭'}了全员禁言`)
    return saved()
  }),
  'imchat.removeGroupChat': signedIn(call => {
    const { conversation, seat } = seatedInGroup(call)
    // Works with the caller's own seat, and the caller alone is told of it afterwards, so no role
    // is required.
    clearHistory(conversation, seat)
    tellList(call.world, call.user.id)
    return ok(null)
  }),

  'imchat.getGroupAdmin': signedIn(call => {
    const { conversation } = seatedInGroup(call, ['owner'])
    const members = peopleFound(call, beneathOwner(conversation).map(({ userId }) => userId), conversation)
    // The `!` holds because the members asked about were taken from these same seats.
    const isAdmin = (userId: number): number => Number(conversation.seats.get(userId)!.role === 'admin')
    return ok({ list: inSections(members.map(member => ({ ...member, is_admin: isAdmin(member.user_id) }))) })
  }),
  // `users` is the whole staff: who isn't named is an administrator no longer.
  'imchat.setGroupAdmin': signedIn(call => appoint(call, (_, isNamed) => isNamed)),
  'imchat.delGroupAdmin': signedIn(call => appoint(call, (seat, isNamed) => seat.role === 'admin' && !isNamed)),
  'imchat.transferGroupLeader': signedIn(call => {
    const { conversation, seat } = seatedInGroup(call, ['owner'])
    const heir = beneathOwner(conversation).find(({ userId }) => userId === call.fields.number('user_id'))
    if (!heir) return refuse('该成员已不在群聊中')
    // Both roles change together, so the group keeps exactly one owner. The former owner becomes a
    // plain member, not an administrator.
    seat.role = 'member'
    heir.role = 'owner'
    postLine(call.world, conversation, `${namesOf(call.world, [heir.userId])}已成为新群主`)
    return ok(null)
  }),
}
