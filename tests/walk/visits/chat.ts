/*
 * Shows the chat list, conversations, forwarding and sharing in the states that matter for layout:
 * plain, with a panel open, with a message held down, or in a lesson. Most visits differ only in
 * the query and in what `act` taps. The visits about money come from `./packets` and are spread
 * into the lists of the two message pages.
 */
import type { App } from '../../app'
import type { Visits } from '../visit'
import { moneyBetweenTwo, moneyInGroup } from './packets'

const pages = '/pages/user/group_chat'
const livedIn = { phone: { livedIn: true } }
/**
 * Unlike `livedIn`, which is a visit's `phone` wrapped up for spreading, this is the bare phone.
 */
const host = { livedIn: true, microphone: true }
/**
 * The entry for the lesson is tapped only once 更多 has been, so the order counts.
 */
const askForRoom = (app: App) => app.tap('更多').then(() => app.tap('空中课堂'))
/**
 * The message travels as JSON within the address, so its quotes, braces and markup have to be
 * encoded.
 */
const forwarded = `query=${encodeURIComponent(JSON.stringify({ type: 'text', content: '周末去野餐吧[微笑]<br/>我找到一个好地方', list_id: 31 }))}`

export const visits: Visits = {
  '/pages/index/chat': [livedIn, { act: app => app.tap('更多') }],
  [`${pages}/message`]: [
    { ...livedIn, query: 'user_id=101&list_id=33' },
    { ...livedIn, query: 'user_id=8&list_id=31', act: app => app.tap('更多') },
    { ...livedIn, query: 'user_id=8&list_id=31', act: app => app.tap('表情') },
    { ...livedIn, query: 'user_id=8&list_id=31', act: app => app.longPress('苹果到了，记得来拿') },
    { query: 'user_id=8&list_id=31', act: app => app.tap('更多').then(() => app.tap('浏览足迹')) },
    ...moneyBetweenTwo,
  ],
  [`${pages}/group/group_message`]: [
    { ...livedIn, query: 'list_id=41' },
    { phone: host, query: 'list_id=42', act: askForRoom },
    { phone: host, query: 'list_id=42', act: app => askForRoom(app).then(() => app.tap('立即开启')).then(() => app.sees('正在讲课')) },
    { ...livedIn, query: 'list_id=41', act: app => app.longPress('花园的月季开了').then(() => app.tap('多选')) },
    ...moneyInGroup,
  ],
  [`${pages}/relay`]: [{ query: forwarded }, { query: forwarded, act: app => app.tap('李四') }],
  [`${pages}/share_list`]: { query: 'id=8' },
}
