/*
 * Plays through the promotions as a person would: team buying, flash sales, the neighbours' list,
 * daily signing, votes and the members' zone. Each test opens a page, taps, and reads the screen
 * or the requests that were sent. Where a test needs a failure or a certain record, it replaces
 * the reply of one request, and `undefined` puts the usual reply back.
 */
import { expect, test } from 'vitest'
import { lateReply, openApp } from '../../../tests/app'
import { payFromWallet } from '../../../tests/scenes/orders'

test('the last member joins a team and sees it complete', async () => {
  const app = await openApp('/pages/activity/groupon/list', { signedIn: true })
  await app.tap('拼团 全自动晴雨两用伞 十骨加固')
  await app.tap('去参团')
  await app.arrives('/pages/activity/groupon/detail')
  // Kept to prove at the end that the link among the person's own teams leads to this very team.
  const team = app.route()
  await app.sees('还差 1人 成团')
  await app.tap('去参团')
  await app.tap('立即购买')
  await app.sees('科技园')
  await app.tap('提交订单')
  await payFromWallet(app, '246810')
  await app.arrives('/pages/order/payment/result')
  await app.open('/pages/activity/groupon/my-groupon')
  await app.tap('全自动晴雨两用伞 十骨加固')
  await app.arrives(team)
  await app.sees('拼团成功')
  await app.seesNot('去参团')
})

test('a team’s time goes on behind another page, and nobody joins once it is over', async () => {
  const now = new Date()
  // Two of five members are missing, and the team has one hour left.
  const data = { id: 5, num: 5, current_num: 3, expiretime: now.getTime() / 1000 + 3600, goods: { id: 31, title: '雨伞', price: '45.00' } }
  const app = await openApp('/pages/activity/groupon/detail?id=5', { signedIn: true, now, replies: { 'goods.grouponDetail': { code: 1, data } } })
  await app.sees('还差 2人 成团')
  // From here on the server can't refresh the record, so the clock has to go on from what the page
  // already holds.
  await app.reply('goods.grouponDetail', 'offline')
  await app.tap('雨伞')
  await app.arrives('/pages/goods/detail?id=31')
  // 1830 of the 3600 seconds pass behind the goods page. That leaves 29 minutes and 30 seconds,
  // and the seconds are left out of the check because they keep running.
  await app.skip(1830)
  await app.back()
  await app.sees('00:29:')
  // Together 3630 seconds have gone, more than the hour the team had.
  await app.skip(1800)
  await app.sees('拼团已结束')
  await app.seesNot('去参团')
})

test('an invited friend joins a team whose record only names its goods', async () => {
  // Neither an id nor a price is in here. The id stands beside it as `goods_id`, and the price has
  // to come from `goods.detail`.
  const goods = { title: '雨伞', subtitle: '', image: '' }
  const data = { num: 5, current_num: 3, expiretime: Date.now() / 1000 + 3600, goods_id: 12, goods }
  const app = await openApp('/pages/activity/groupon/detail?id=5', {
    signedIn: true,
    replies: { 'goods.grouponDetail': { code: 1, data }, 'goods.detail': 'offline' },
  })
  // The goods can't be fetched yet, so this tap ends in a message. The same button must work once
  // the reply is back.
  await app.tap('去参团')
  await app.sees('网络')
  await app.reply('goods.detail', undefined)
  await app.tap('去参团')
  await app.tap('.sku .van-button')
  await app.arrives('/pages/order/confirm')
  // The record named no price, so 59.90 shows that the fetched goods were used. The query is
  // encoded and has to be decoded before it is compared.
  expect(decodeURIComponent(app.route())).toContain('"goods_price":"59.90"')
  expect(decodeURIComponent(app.route())).toContain('grouponBuyType=groupon&grouponId=5')
})

test('flash sales are told apart by their time and by their shop', async () => {
  const app = await openApp('/pages/activity/seckill/list?store_id=3')
  await app.sees('桌面循环风扇')
  await app.seesNot('草莓')
  await app.seesNot('羽毛球拍')
  await app.tap('即将开始')
  await app.sees('便携蓝牙音箱')
  await app.seesNot('桌面循环风扇')
})

test('the neighbours’ list shows the category chosen last, whatever arrives late', async () => {
  const app = await openApp('/pages/activity/shequ-groupon-list/list')
  await app.sees('土鸡蛋')
  // Until a category is chosen, the list is asked for with "0".
  expect(await app.sends('goods.grouponShequList')).toMatchObject({ cate_id: '0' })
  // This reply is held back until `release`, so the answer to the earlier choice can arrive after
  // that to the later one.
  const late = lateReply()
  await app.reply('goods.grouponShequList', late)
  await app.tap('生鲜果蔬')
  // The second request must be on its way before the usual reply is put back, or it would not be
  // the one held up.
  await app.sends('goods.grouponShequList', 2)
  await app.reply('goods.grouponShequList', undefined)
  await app.tap('家居日用')
  await app.sees('加厚毛巾')
  // The towels of the later choice are already on screen, and the older answer must not replace
  // them.
  late.release()
  await app.tap('.promotion-row')
  await app.back()
  await app.sees('加厚毛巾')
  await app.seesNot('土鸡蛋')
})

test('a category without goods leaves the others to choose from', async () => {
  const app = await openApp('/pages/activity/shequ-groupon-list/list')
  await app.sees('土鸡蛋')
  // The list is missing altogether here, not just empty. The page still has to show its empty text
  // and keep the categories within reach.
  await app.reply('goods.grouponShequList', { code: 1, data: null })
  await app.tap('生鲜果蔬')
  await app.sees('暂无该商品')
  await app.reply('goods.grouponShequList', undefined)
  await app.tap('家居日用')
  await app.sees('加厚毛巾')
})

test('signing brings points once a day, and a month that can’t be loaded changes nothing', async () => {
  const app = await openApp('/pages/activity/sign/index', { signedIn: true })
  await app.tap('签到领取')
  await app.sees('积分+10')
  await app.tap('确认')
  await app.sees('已连续签到 1天 当前签到积分: 610')
  // Read before the failing request, so that the heading can be compared with itself whatever
  // month the test runs in.
  const title = await app.find('.section-card h2').innerText()
  await app.reply('user.signList', { code: 0, msg: '系统繁忙' })
  await app.tap('上个月')
  await app.sees('系统繁忙')
  await app.sees(title)
  // The refused month must not undo today's signing either.
  expect(await app.page.getByRole('button', { name: '今日已签到' }).isDisabled()).toBe(true)
})

test('a sign-in whose answer is lost shows as done', async () => {
  // The reply to the signing never reaches the page, which still has to end up showing the day as
  // signed.
  const app = await openApp('/pages/activity/sign/index', { signedIn: true, replies: { 'user.sign': 'lost' } })
  await app.tap('签到领取')
  await app.sees('今日已签到')
})

test('a vote costs points only when it is confirmed, and is found again among one’s own', async () => {
  const app = await openApp('/pages/activity/goods_vote/index', { signedIn: true })
  await app.tap('本周最想回购的零食')
  await app.sees('投票池： 5000 签到积分')
  await app.tap('.rows .van-button')
  await app.tap('取消投票')
  await app.tap('.rows .van-button')
  await app.tap('确认投票')
  await app.sees('投票池： 5010 签到积分')
  // One request in all: the cancelled question sent nothing. The single vote raised the pool by
  // 10, from 5000 to 5010.
  expect(app.sent('goods.vote')).toEqual([{ id: 111, act_id: '1' }])
  await app.tap('我的投票')
  await app.sees('已投票 10 签到积分 进行中')
})

test('a past vote keeps its name, has one winner and takes no more votes', async () => {
  // "&" and "=" would cut the name short if it were put into an address without being encoded.
  const row = { id: 4, name: '茶&咖啡=早晨', image: '' }
  const replies = { 'goods.gvote_lists': { code: 1, data: { data: [row] } } }
  const app = await openApp('/pages/activity/goods_vote/index', { signedIn: true, replies })
  await app.tap('往期投票')
  await app.sees('投票活动结束')
  await app.tap(row.name)
  await app.sees('总投 412 票 获胜')
  await app.sees(row.name)
  // The winner's mark may stand on a new line of the screen's text, hence the optional space.
  // Exactly one match means that no other goods carry it.
  expect((await app.screen()).match(/票\s*获胜/g)).toHaveLength(1)
  await app.tap('护眼台灯 三档色温 无频闪')
  await app.sees('1/3')
  expect(await app.page.getByRole('button', { name: '立即投票' }).isDisabled()).toBe(true)
})

test('two quick taps on an arrow turn two months', async () => {
  const app = await openApp('/pages/activity/sign/index', { signedIn: true, now: '2026-02-10T10:00:00+08:00' })
  await app.sees('2026 年 2 月')
  const late = lateReply()
  await app.reply('user.signList', late)
  await app.tap('上个月')
  await app.tap('上个月')
  // The third request, after those for February and January. The second tap has to count from the
  // month already asked for, as February is still shown: counting from there would ask for January
  // twice.
  expect(await app.sends('user.signList', 3)).toEqual({ month: '2025-12' })
  late.release()
  await app.sees('2025 年 12 月')
})

test('the members’ zone keeps its goods when a reload is lost, and is empty when it is refused', async () => {
  const app = await openApp('/pages/activity/vip_zone/vip_zone')
  await app.sees('赠送算力')
  // A lost reload says nothing about the goods, so they stay. The refusal further down is an
  // answer, and it empties the list.
  await app.reply('goods.millList', 'offline')
  await app.pullDown()
  await app.sees('网络')
  await app.sees('赠送算力')
  await app.reply('goods.millList', { code: 0, msg: '专区已关闭' })
  await app.pullDown()
  await app.sees('暂无商品，还有更多好货等着你噢~')
  await app.seesNot('赠送算力')
})
