/*
 * Answers what the app asks about the platform itself: its settings, page templates, custom pages,
 * articles and version. The settings are built anew for each call, because their picture addresses
 * start with the origin the request came to. The other data is looked up in fixed tables, where an
 * unknown id is refused with a message.
 */
import type { AppConfig } from '../../../src/records/config.ts'
import { ok, refuse, type Answers } from '../../answer.ts'
import { faceOf } from '../../people/users.ts'
import { articles } from '../data/articles.ts'
import { customPages } from '../data/custom-pages.ts'
import { templates } from '../data/templates.ts'

/**
 * Sent both in the settings and as ver_nod of the version answer, so the two stay equal.
 */
const appVersion = '3.8.3'

function appConfig(origin: string): AppConfig {
  // With the name share this gives the origin followed by /imgs/poster/share.png.
  const poster = (name: string): string => `${origin}/imgs/poster/${name}.png`
  return {
    shop: {
      name: 'Tovami',
      logo: `${origin}/imgs/logo/tovami.png`,
      version: appVersion,
      domain: `${origin}/`,
      copyright: ['Tovami 好物与好友', '让附近的生活更近一点'],
      user_protocol: 1,
      privacy_protocol: 2,
      reg: 3,
      about_us: 4,
      sign: 5,
      vote: 6,
      diff_price: 7,
      chat_xieyi: 11,
      chat_guize: 12,
    },
    share: {
      title: 'Tovami，附近的好东西都在这里',
      image: poster('share'),
      user_poster_bg: poster('user'),
      goods_poster_bg: poster('goods'),
      groupon_poster_bg: poster('groupon'),
      groupon_shequ_poster_bg: poster('neighbours'),
      seckill_poster_bg: poster('seckill'),
      chatim_share_bg: poster('chat'),
      collection_code_poster_bg: poster('payee'),
      red_packet_share_bg: poster('red-packet'),
    },
    store: { protocol: 8, selfetch_protocol: 9 },
    payment: ['wallet'],
    addons: [],
    chat: { type: 'norvic' },
    message_list_type: 1,
    takeaway_apply_status: 1,
  }
}

export const commonAnswers: Answers = {
  'common.init': ({ origin }) => ok(appConfig(origin)),
  'common.template': () => ok(templates),

  'common.custom': ({ fields }) => {
    const page = customPages[fields.number('custom_id')]
    return page ? ok(page) : refuse('页面不存在')
  },

  'common.richText': ({ fields }) => {
    const article = articles[fields.number('id')]
    if (!article) return refuse('内容不存在')
    // Each key of paragraphs becomes a heading and its value the text below. They follow the order
    // of the object's keys, in which keys that look like whole numbers would come first.
    const content = Object.entries(article.paragraphs).map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`)
    return ok({ title: article.title, content: content.join('') })
  },

  'common.version': () => ok({ is_update: 0, ver_nod: appVersion, content: '', url: '', force_update: 0 }),

  /** What a receiving code shows of its owner. */
  'user.self_shop_info': ({ user }) => ok(user ? { logo: faceOf(user), nickname: user.nickname } : null),
}
