/*
 * Joins contacts to the rest of the sample server. On import it registers three counters, which
 * count afresh from the world whenever they are called. The exported domain hands over the
 * answers, an addition to the group details and the seed. The seed writes straight into the
 * contacts state, without askToJoin or letIn, so it posts no lines and records no arrivals.
 */
import { counters } from '../chat/conversation-list.ts'
import type { Domain } from '../domain.ts'
import { day } from '../time.ts'
import type { World } from '../world.ts'
import { friendAnswers } from './answers/friends.ts'
import { memberAnswers } from './answers/members.ts'
import { settingAnswers } from './answers/settings.ts'
import { newGroupsOf, waitingAtGroup, waitingFriends, waitingToJoin } from './requests.ts'
import { contactsOf } from './state.ts'

// From the seed, user 7 gets 2: requests 51 and 52 wait, 53 is already accepted, and 54 is one he
// sent himself.
counters.friend_apply_num = (world, userId) => waitingFriends(world, userId).length
counters.group_apply_num = (world, userId) => waitingToJoin(world, userId).length
counters.baru_num = (world, userId) => newGroupsOf(world, userId).length

/** Two people wait for zhangsan1's answer, he waits for one, and somebody wants into his group. */
function seed(world: World): void {
  const { friendRequests, joinRequests, notices } = contactsOf(world)
  friendRequests.push(
    { id: 51, fromId: 121, toId: 7, reason: '我是新搬来的 6 栋吴桐', remark: '', stage: 'waiting' },
    { id: 52, fromId: 122, toId: 7, reason: '烘焙群里看到你的面包，想请教配方', remark: '', stage: 'waiting' },
    { id: 53, fromId: 123, toId: 7, reason: '上周一起徒步的杨帆', remark: '', stage: 'accepted' },
    { id: 54, fromId: 7, toId: 117, reason: '你好，我是 3 栋的邻居', remark: '', stage: 'waiting' },
  )
  joinRequests.push({ id: 55, groupId: 42, userId: 114, inviterId: 8, isByCard: false, stage: 'waiting' })
  // Counted back from the world's own clock, so the notice is a day old when the world begins.
  notices.set(41, { userId: 101, time: world.now() - day })
}

export const contacts: Domain = {
  answers: [friendAnswers, memberAnswers, settingAnswers],
  additions: {
    'imchat.getChatDetails': ({ world }, { group, is_action }) => ({
      group: { ...group, applyGroup_count: is_action ? waitingAtGroup(world, Number(group.id)).length : 0 },
    }),
  },
  seed,
}
