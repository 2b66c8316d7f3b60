/*
 * Answers the requests about watching adverts for points: the income so far, the report that a
 * video has ended, the log of rewards and the agreement. No amount is stored here; each reply is
 * worked out from the views that views.ts keeps for the user. The agreement is open to visitors,
 * while the other answers go through signedIn. The seed gives user 7 some past views through the
 * same rewardView that a live report uses.
 */
import { isOn } from '../../src/records/reply.ts'
import { ok, pageOf, refuse, signedIn, type Answers } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { day, hour, startOfDay, timeText } from '../time.ts'
import { cutFine } from '../wallet/coins.ts'
import { sumOf } from '../wallet/ledger.ts'
import { mostPerDay, reward, rewardView, viewsOf } from './views.ts'

/**
 * Numbers the texts from 1: two texts a and b become <p>1. a</p><p>2. b</p>. They go into the
 * markup unescaped, so a text with < or & would be read as HTML.
 */
const paragraphs = (...texts: string[]): string => texts.map((text, place) => `<p>${place + 1}. ${text}</p>`).join('')

const tips = paragraphs(
  `完整观看一条视频可获得 ${reward} 生态积分，中途退出不计收益。`,
  `每天最多可获得 ${mostPerDay} 次观看收益。`,
  '收益将在一分钟内结算到生态积分账户。',
)
const agreement = paragraphs(
  '广告内容由第三方提供，不代表平台的观点，也不构成任何购买或投资建议。',
  '请自行判断广告信息的真实性，不要向陌生人转账或透露验证码。',
  '使用脚本、模拟器等方式获取收益的，平台有权取消相应收益。',
)

const answers: Answers = {
  'addons.advert_info': signedIn(({ world, user }) => {
    // Views that are still waiting to settle count here too, so this can be ahead of what the
    // wallet has received.
    const profit = cutFine(sumOf(viewsOf(world, user.id)))
    return ok({ profit, total_profit: profit, invite_profit: '0.0000', team_profit: '0.0000', tips })
  }),

  'addons.urge_video_view': signedIn(({ fields, world, user }) => {
    if (!isOn(fields.value('is_end'))) return ok(null)
    // The limit has to be checked here, as rewardView doesn't count. With 19 views since the start
    // of the day the 20th is still rewarded; with 20 the next report is refused.
    if (viewsOf(world, user.id).filter(({ time }) => time >= startOfDay(world.now())).length >= mostPerDay) return refuse('今日收益已达上限')
    rewardView(world, user.id)
    return ok(null)
  }),

  'addons.advert_profit_log': signedIn(({ fields, world, user }) => {
    const { data: views, last_page } = pageOf(viewsOf(world, user.id), fields, 15)
    const data = views.map(({ amount, time, isSettled }) => ({
      memo: '观看视频',
      money: `+${amount}`,
      status_txt: isSettled ? '已结算' : '未结算',
      create_time: timeText(time),
    }))
    return ok({ list: { data }, last_page })
  }),

  'addons.advert_agreement': () => ok({ agreement }),
}

export const ads: Domain = {
  answers: [answers],
  seed(world) {
    // The ages run from the oldest to the latest because rewardView puts each view at the front of
    // the list.
    for (const age of [5 * day, 3 * day + hour, 3 * day, day + 2 * hour]) world.ago(age, () => rewardView(world, 7))
  },
}
