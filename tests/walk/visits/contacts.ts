/*
 * Visits the address book, the ways to add a friend and the management of groups. Nearly all share
 * one phone, so that a visit is little more than a query, with an `act` where a result or a sheet
 * has to be brought out. The ids in the queries, such as groups 41 and 42, must exist in the
 * sample server's data.
 */
import type { App } from '../../app'
import type { Visit, Visits } from '../visit'

const pages = '/pages/user/group_chat'
const phone = { signedIn: true, livedIn: true }
/**
 * Serves as it stands for pages that need nothing but the group, and is spread where an `act` is
 * added.
 */
const ownGroup: Visit = { phone, query: 'list_id=42' }

/**
 * Changes the server's data before the page is opened: zhangsan1 gets a nickname of 16 characters
 * in group 41, which puts the layout of the settings under strain. Returns the query for that same
 * group.
 */
async function longNameInGroup(app: App): Promise<string> {
  const { call } = await app.person('zhangsan1')
  await call('imchat.setGroupUserData', { list_id: 41, type: 'nickname', content: '三栋二单元张三周末可以帮忙收快递' })
  return 'list_id=41'
}

/**
 * The search in the book waits for 安然, so that the page is looked at with its result and not while
 * it is still searching. `group_set` is seen three times: with the long nickname, in group 42 as
 * it is, and there with 退出群聊 tapped.
 */
export const visits: Visits = {
  [`${pages}/book_list`]: { phone },
  [`${pages}/search`]: [
    { phone, query: 'from=book', act: app => app.type('搜索好友/群聊', '安').then(() => app.sees('安然')) },
    { phone, query: 'from=add', act: app => app.type('搜索手机号/UID账号', '13500000106') },
  ],
  [`${pages}/friend_detail`]: { phone, query: 'from=qun&user_id=8&list_id=41' },
  [`${pages}/add/add_friend`]: { phone, query: 'from=book' },
  [`${pages}/add/add_detail`]: { phone, query: 'user_id=106' },
  [`${pages}/add/new_require`]: { phone },
  [`${pages}/add/pass`]: { phone, query: 'apply_id=51' },
  [`${pages}/add/pass_detail`]: { phone, query: 'id=52' },
  [`${pages}/group/group_list`]: { phone },
  [`${pages}/group/group_set`]: [{ phone, query: longNameInGroup }, ownGroup, { ...ownGroup, act: app => app.tap('退出群聊') }],
  [`${pages}/group/member_list`]: { phone, query: 'list_id=41&user_type=2&group_member=12' },
  [`${pages}/group/invite_friend`]: [
    { phone, act: app => app.tap('安然') },
    { phone, query: 'from=jia&list_id=41' },
  ],
  [`${pages}/group/group_require`]: ownGroup,
  [`${pages}/group/group_notice`]: { phone, query: 'list_id=41' },
  [`${pages}/group/group_manager`]: ownGroup,
  [`${pages}/group/add_manager`]: ownGroup,
  [`${pages}/group/del_manager`]: ownGroup,
  [`${pages}/group/group_trade`]: ownGroup,
  [`${pages}/group/group_ma`]: [{ phone }, { phone, query: 'from=group&list_id=42' }],
  [`${pages}/group/add_group`]: { phone, query: 'list_id=41&user_id=8' },
}
