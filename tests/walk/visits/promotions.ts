/*
 * Visits to activities, coupons, after-sale, parcel and merchant pages. Some addresses hold fixed
 * ids; the others are looked up on the server, in the name of the person concerned, just before
 * the page opens. These lookups create nothing, so they depend on fitting records being in the
 * sample data.
 */
import type { App } from '../../app'
import type { Visits } from '../visit'

/**
 * The walk compares phones as they are written, defaults not counted, so stops share a phone only
 * if they spell out the same options.
 */
const phone = { livedIn: true, signedIn: true }
/**
 * The stored storeId is the store that centreOrder asks for; change both together.
 */
const keeper = { livedIn: true, signedIn: 'lisi2024', storage: { storeId: 440305 } }
const vote = (id: number, type: number) => ({ query: `id=${id}&type=${type}&name=${encodeURIComponent('本周最想回购的零食')}` })

const buyer = (app: App) => app.person('zhangsan1')

/**
 * Takes the last finished request. An empty list throws here, and the visit fails before its page
 * opens.
 */
async function request(app: App): Promise<string> {
  const { data } = await (await buyer(app)).call('order.aftersaleList', { type: 'finish' })
  return `aftersaleId=${data.at(-1)!.id}`
}

/** An order of the buyer's that is on its way, or waits to be fetched. */
async function orderLine(app: App, mode: 'express' | 'selfetch') {
  const { data } = await (await buyer(app)).call('order.index_v3', { type: 'noget' })
  // An order may lack this mode or have an empty list for it; both count as false, and the search
  // goes on.
  const order = data.find(({ item }) => item[mode]?.data.length)!
  const { id } = order.item[mode]!.data[0]!
  return `orderId=${order.id}&orderItemId=${id}&expressId=${id}&expressType=${mode}`
}

const sent = { phone, query: (app: App) => orderLine(app, 'express') }

/**
 * Takes the first order listed for the store, and throws if there is none.
 */
async function centreOrder(app: App): Promise<string> {
  const { result } = await (await app.person('lisi2024')).call('store.order', { store_id: 440305, date_type: 'custom' })
  return `orderId=${result.data[0]!.id}`
}

/**
 * Each tap brings up what the next step needs; the final wait keeps measuring from starting before
 * the range is open.
 */
async function openRange(app: App): Promise<void> {
  await app.tap('今日')
  await app.tap('自定义')
  await app.sees('开始')
}

/**
 * The discount's endtime is worked out at load: now in whole seconds plus 200,000, some 2.3 days
 * ahead, so it still lies in the future whenever the walk runs.
 */
export const visits: Visits = {
  '/pages/activity/groupon/detail': { query: 'id=9000120' },
  '/pages/activity/groupon/my-groupon': { phone },
  '/pages/activity/discounts/list': { query: `goods_ids=18,19,20&starttime=1&endtime=${Math.floor(Date.now() / 1000) + 200_000}` },
  '/pages/activity/sign/index': [{ phone }, { act: app => app.tap('签到领取').then(() => app.sees('积分+')) }],
  '/pages/activity/goods_vote/vote_list': [vote(1, 1), vote(4, 3)],
  '/pages/activity/goods_vote/details': { query: 'id=1&type=1&voteId=113' },
  '/pages/activity/goods_vote/my_vote': { phone },
  '/pages/app/coupon/detail': { query: 'id=2' },
  '/pages/order/after-sale/list': { phone },
  '/pages/order/after-sale/detail': { phone, query: request },
  '/pages/order/after-sale/log': { phone, query: request },
  '/pages/order/after-sale/refund': sent,
  '/pages/order/express/express-list': sent,
  '/pages/order/express/express-detail': sent,
  '/pages/order/express/distribution-detail': { phone, query: app => orderLine(app, 'selfetch') },
  '/pages/app/merchant/index': [{ phone: keeper }, { phone: keeper, act: openRange }],
  '/pages/app/merchant/list': { phone: keeper },
  '/pages/app/merchant/info': { phone: keeper },
  '/pages/app/merchant/detail': { phone: keeper, query: centreOrder },
  '/pages/app/merchant/apply': [{}, { act: app => app.tap('营业时间') }],
}
