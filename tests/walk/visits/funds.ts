/*
 * Visits the pages about money: withdrawals, bank cards, lucky bags, credit, shares and agents.
 * One phone serves them all, and the queries name records of the sample data, except for the bag,
 * whose id is looked up. Where an `act` ends in `sees`, it holds the visit until the content it
 * tapped for is there.
 */
import type { App } from '../../app'
import type { Visits } from '../visit'

const phone = { signedIn: true, livedIn: true }

/**
 * Goes through the whole choice, from opening the list to confirming. 修改 is awaited last, as the
 * sign that the page has taken the card on.
 */
async function chooseBankCard(app: App): Promise<void> {
  await app.tap('提现方式')
  await app.tap('银行卡')
  await app.tap('确定')
  await app.sees('修改')
}

/**
 * Asks for the list of type 1 and takes its last entry, so another bag at the end of the sample
 * data changes what is opened. An empty list makes the query fail rather than open a page without
 * a bag.
 */
async function drawnBag(app: App): Promise<string> {
  const bags = await (await app.person('zhangsan1')).call('wallet.lucky_bag_list', { type: 1 })
  return `id=${bags.at(-1)!.id}`
}

/**
 * The first withdrawal page is opened for two sources, id 701 with a bank card chosen and id 0
 * with the choice of transfers open. `.pool` is a selector, where the other taps go by the text on
 * the page.
 */
export const visits: Visits = {
  '/pages/user/wallet/withdraw': [
    { phone, query: 'id=701&coin_id=1', act: chooseBankCard },
    { phone, query: 'id=0&coin_id=1', act: app => app.tap('划转').then(() => app.sees('划转方式')) },
  ],
  '/pages/user/wallet/withdraw2': { phone, query: 'sid=703', act: app => app.tap('提现方式') },
  '/pages/user/wallet/wechat': { phone },
  '/pages/user/wallet/transfer_out': { phone },
  '/pages/user/wallet/withdraw-log': { phone },
  '/pages/user/card/addCard': [
    { phone, query: 'id=70' },
    { phone, act: app => app.tap('开户银行') },
  ],
  '/pages/user/card/detail': { phone, query: 'type=1&id=71' },
  '/pages/wallet/operate/mony_way': [
    { phone, query: 'amount=3&sid=701' },
    { phone, query: 'amount=2&sid=701', act: app => app.tap('支付宝') },
  ],
  '/pages/wallet/operate/up_load': { phone, query: 'money=100.00' },
  '/pages/user/credit/index': { phone },
  '/pages/user/credit/bonus_pool': { phone, act: app => app.tap('.pool') },
  '/pages/wallet/jifen/shareholding_history': { phone },
  '/pages/public/bag': [{ phone }, { phone, act: app => app.tap('今日福袋').then(() => app.sees('待开奖')) }],
  '/pages/public/bag_list': { phone, query: drawnBag },
  '/pages/wallet/asset/bag': { phone, query: 'shop_id=21&shop_type=1' },
  '/pages/user/auction/my_order': { phone, query: 'id=1' },
  '/pages/wallet/pool/point': { phone },
  '/pages/user/agent/agent': { phone },
  '/pages/user/agent/agent2': [{ phone }, { phone, act: app => app.tap('本地商家').then(() => app.sees('展开全部')) }],
  '/pages/user/alliance/alliabce_ebterprice': { phone, query: 'id=1' },
  '/pages/wallet/asset/list': { phone },
}
