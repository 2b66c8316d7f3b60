/*
 * Visits the pages for inviting others, the public ones that a guest may reach, and those about
 * commission. Signed-in pages share a phone, while guests get an Android one without a session.
 */
import type { Visits } from '../visit'

const phone = { livedIn: true }
/**
 * A whole visit and not just a phone: `downapp` uses it as it is, `down` spreads it and adds a
 * query.
 */
const asGuest = { phone: { signedIn: false, android: true } }
const commission = '/pages/app/commission'
/**
 * Stands in for the server's form, with one short label and one long enough to wrap on a phone.
 */
const questions = [{ name: '真实姓名' }, { name: '您打算通过哪些渠道推广（朋友圈、社区群、线下门店或其他）' }]

/**
 * The seven commission pages at the end need nothing but the phone, so their names alone make the
 * entries.
 */
export const visits: Visits = {
  '/pages/user/share': [{ phone }, { phone, act: app => app.tap('生成邀请链接') }],
  '/pages/user/share/index': [{ phone }, { act: app => app.tap('规则') }],
  '/pages/user/share/down': { ...asGuest, query: 'spm=7.0..4' },
  '/pages/user/share/select_position': [{ phone }, { phone, act: app => app.tap('右位').then(() => app.tap('确认并锁定排位')) }],
  '/pages/user/share/node_team': [{ phone }, { phone, act: app => app.tap('消费授信池') }],
  '/pages/user/favorite': { phone, act: app => app.tap('编辑') },
  '/pages/user/news/detail': { query: 'id=5' },
  '/pages/public/downapp': asGuest,
  '/pages/public/openapp': { leadsTo: '/pages/public/downapp' },
  '/pages/public/faq': { act: app => app.tap('交易密码在哪里设置？') },
  [`${commission}/apply`]: { phone: { signedIn: 'wangwu3', replies: { 'commission.form': { code: 1, data: { fields: questions } } } } },
  [`${commission}/commission-log`]: [{ phone }, { phone, act: app => app.tap('选择日期') }],
  ...Object.fromEntries(
    ['index', 'team', 'order', 'share_detail', 'share-log', 'rankings', 'rankings-invite'].map(name => [`${commission}/${name}`, { phone }]),
  ),
}
