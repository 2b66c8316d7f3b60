/*
 * Plays through the pages for agents: the income log with its filters, applying to become an
 * agent, and the ranking. The clock is set where dates matter, and replies are replaced where a
 * test needs a certain record.
 */
import { expect, test } from 'vitest'
import { openApp, pagedReply } from '../../../../tests/app'

const pages = '/pages/app/commission'

test('the log is asked for the chosen days and state, and the eye hides the income', async () => {
  const app = await openApp(`${pages}/commission-log`, { signedIn: true, now: new Date('2026-03-20T04:00:00Z') })
  await app.tap('隐藏金额')
  await app.sees('总收益（元）***')
  await app.tap('选择日期')
  // The picker goes back to February for the 27th and forward again for 9 March, so the range
  // crosses a month's end.
  for (const target of ['上个月', '27', '下个月', '9', '确认']) await app.tap(target)
  await app.tap('已入账')
  // The third request, after the opening one and the one for the dates. Choosing a state must keep
  // the dates, which travel as JSON text.
  expect(await app.sends('commission.rewardLog', 3)).toEqual({ type: 'done', date: '["2026-02-27","2026-03-09"]', page: '1' })
})

test('a log without a total shows zero', async () => {
  const app = await openApp(`${pages}/commission-log`, { signedIn: true, replies: { 'commission.rewardLog': pagedReply([]) } })
  await app.sees('暂无')
  await app.sees('佣金合计 ￥0.00')
})

test('today can be chosen on a page that was left open overnight', async () => {
  const app = await openApp(`${pages}/commission-log`, { signedIn: true, now: new Date('2026-03-20T04:00:00Z') })
  // A whole day passes on the open page, so the 21st becomes today and has to be open to choice.
  await app.skip(24 * 3600)
  for (const target of ['选择日期', '20', '21', '确认']) await app.tap(target)
  await app.sees('2026-03-20 至 2026-03-21')
})

test('nobody sees the income of the account that was signed in before', async () => {
  const replies = { 'commission.auth': { code: 1, data: { data: { total_income: '77.70' } } } }
  const app = await openApp(`${pages}/commission-log`, { signedIn: true, replies })
  await app.sees('77.70')
  // The page asks again when it is back in front, and only the real server refuses a visitor.
  await app.reply('commission.auth', undefined)
  await app.open('/pages/user/info')
  await app.tap('退出登录')
  await app.tap('确定')
  // The stored income is looked at only after the logout has been sent.
  await app.sends('user.logout')
  expect(await app.stored('agentInfo')).toBeNull()
})

test('a newcomer applies, and is an agent once the application is read', async () => {
  const app = await openApp(`${pages}/index`, { signedIn: 'wangwu3', now: new Date() })
  await app.tap('申请分销商')
  await app.type('请填写真实姓名', '王五')
  await app.tap('提交申请')
  await app.sees('请填写推广渠道')
  await app.type('请填写推广渠道', '社区群')
  await app.tap('提交申请')
  await app.sees('申请已提交')
  await app.pass(2)
  await app.sees('分销商申请审核中')
  // The application is still under review shortly after it was sent. A minute later, a reload
  // finds it decided.
  await app.skip(60)
  await app.pullDown()
  await app.seesNot('分销商申请审核中')
})

test('an account that is gone keeps its place in the ranking', async () => {
  // With four rows the last one shows its rank as a number: rank 4, the text for a missing user,
  // the date of `createtime`, and its total of 6.
  const data = [9, 8, 7, 6].map(total_income => ({ total_income, createtime: 1_772_000_000, user: null }))
  const app = await openApp(`${pages}/rankings-invite`, { signedIn: true, replies: { 'commission.ranking_invite': { code: 1, data: { data } } } })
  await app.sees('4当前用户已注销2026年02月25日6累计邀请')
})
