/*
 * Describes share posters as data: a background and a list of pictures, texts and codes with their
 * places. getPosterFormatter looks up the layout of a type, has it build its items from the
 * content, and adds the background picture and the plain ground. Small builders make the single
 * items, and the goods posters share their upper part through goodsHead and offer. A link that is
 * absent becomes an empty code text, which leadsSomewhere afterwards recognises.
 */
import { hasPrice } from '@/kavero/utils/goods'
import type { AppConfig } from '@/records/config'
import type { PosterCode, PosterDescription, PosterImage, PosterItem, PosterText } from '@/records/poster'
import type { ServerNumber } from '@/records/reply'
import type { OwnShop, PosterGoods, ShareDetail } from '@/records/share'

/** All that a poster may show. */
export interface PosterContent {
  backgrounds: NonNullable<AppConfig['share']> & { card: string }
  userInfo: { avatar?: string; username?: string; nickname?: string }
  shareDetail: ShareDetail
  posterInfo: PosterGoods
  /** The link that came with the call for the poster. */
  linkShare: string
  shop: OwnShop
}

/**
 * An item either has a left edge or is centred across the background; the distance from the top is
 * needed in both cases.
 */
type Place = { dx: number; dy: number } | { isBgCenter: true; dy: number }

const at = (dx: number, dy: number): Place => ({ dx, dy })
const centred = (dy: number): Place => ({ isBgCenter: true, dy })

/**
 * Without an address the picture stays in the list with an empty one, so the places of the other
 * items in the list don't move.
 */
const face = (url = '', place: Place, size: number): PosterImage => ({
  type: 'image',
  url,
  ...place,
  dWidth: size,
  dHeight: size,
  circleSet: {},
})

/**
 * The style is spread last, so it overrides the colour and could override the place or the size
 * too.
 */
const words = (text = '', place: Place, size: number, style: Partial<PosterText> = {}): PosterText => ({
  type: 'text',
  text,
  ...place,
  size,
  color: 'var(--ink)',
  ...style,
})

const code = (text = '', place: Place, size: number, correctLevel?: PosterCode['correctLevel']): PosterCode => ({
  type: 'qrcode',
  text,
  ...place,
  size,
  correctLevel,
})

/**
 * Zero is kept as an amount; only null and undefined leave the sign alone.
 */
const yuan = (amount?: ServerNumber): string => `￥${amount ?? ''}`

const price = (amount: ServerNumber | undefined, place: Place, size: number): PosterText =>
  words(yuan(amount), place, size, { color: 'var(--brand-fill)', fontWeight: 'bold', fontFamily: 'OPPOSANS' })

const recommendation = '推荐一个好物给你,请查收！'
const invitation = '发现一个好物，快来和我一起拼吧！'

/** Who shares, and which goods. */
function goodsHead({ userInfo, posterInfo }: PosterContent, greeting: string, titleTop: number, maxWidth: number): PosterItem[] {
  // The goods picture covers 140 to 760 downwards, so titleTop has to lie below that; the callers
  // pass 770 and 780.
  return [
    face(userInfo.avatar, at(38, 40), 80),
    words(userInfo.username, at(140, 40), 28),
    words(greeting, at(140, 80), 26),
    { type: 'image', url: posterInfo.image ?? '', ...centred(140), dWidth: 620, dHeight: 620, roundRectSet: { r: 20 } },
    words(posterInfo.title, at(36, titleTop), 28, { fontWeight: 'bold', lineFeed: { maxWidth, lineHeight: 40, lineNum: 2 } }),
  ]
}

function offer(content: PosterContent, greeting: string, tag: string, amount?: ServerNumber): PosterItem[] {
  // The coloured box stands before its tag in the list, since the words lie on it. It ends at 36 +
  // 78 = 114, just before the price at 120.
  return [
    ...goodsHead(content, greeting, 780, 620),
    { type: 'roundFillRect', ...at(36, 870), width: 78, height: 45, radius: 5, backgroundColor: 'var(--brand-soft)' },
    words(tag, at(42, 875), 24, { color: 'var(--brand)', fontFamily: 'PingFang SC' }),
    price(amount, at(120, 860), 32),
  ]
}

/** A long price pushes it aside. */
function formerPrice({ price: amount, original_price }: PosterGoods): PosterItem[] {
  // Reckons 24 for each character of the current price and one more as a gap. "￥10" gives 126 and
  // so stays at 180, while "￥1299.00" has eight characters and moves the former price to 30 + 24 *
  // 9 = 246.
  const left = Math.max(180, 30 + 24 * (yuan(amount).length + 1))
  const style = { color: 'var(--ink-3)', lineThrough: { style: 'var(--ink-3)' } }
  // The empty list vanishes when the goods layout spreads it, so no struck-out sign without a
  // price appears.
  return hasPrice(original_price) ? [words(yuan(original_price), at(left, 840), 28, style)] : []
}

interface Layout {
  /**
   * Names an entry of the backgrounds, not an address; the picture is looked up when the poster is
   * asked for.
   */
  background: keyof PosterContent['backgrounds']
  /** The plain ground that stands in when the picture can't be had. */
  plain: [width: number, height: number, colour?: string]
  items(content: PosterContent): PosterItem[]
}

const layouts = {
  chatCode: {
    background: 'card',
    plain: [600, 900],
    // The card is 600 wide, so a short title begins 13 left of the middle for each character: four
    // of them begin at 248. From ten characters on it begins at 140, and a line of at most 448
    // ends by 588.
    items: ({ shareDetail: { user, title = '', url } }) => [
      face(user, centred(10), 130),
      // A name that would leave the card goes on in a second line.
      words(title, at(title.length < 10 ? 300 - 13 * title.length : 140, 200), 32, {
        lineFeed: { maxWidth: 448, lineHeight: 40, lineNum: 2 },
      }),
      code(url, centred(300), 500, 3),
    ],
  },
  chumShare: {
    background: 'user_poster_bg',
    plain: [600, 900],
    // The link comes from the call itself, so this poster needs nothing from shareDetail.
    items: ({ linkShare }) => [code(linkShare, centred(685), 100, 1)],
  },
  userShare: {
    background: 'red_packet_share_bg',
    plain: [690, 1140],
    items: ({ shareDetail }) => [code(shareDetail.path, at(80, 980), 120, 1)],
  },
  transfer: {
    background: 'collection_code_poster_bg',
    plain: [750, 1060, 'var(--success)'],
    // The logo lies within the code, 520 to 640 inside 410 to 810, and therefore follows it in the
    // list. Without a realname the brackets are left out too.
    items: ({ linkShare, shop: { logo, nickname = '', realname } }) => [
      code(linkShare, centred(410), 400, 3),
      face(logo, centred(520), 120),
      words(realname ? `${nickname}(${realname})` : nickname, at(240, 850), 40, { color: 'var(--on-dark)' }),
    ],
  },
  user: {
    background: 'user_poster_bg',
    plain: [600, 900],
    items: ({ userInfo, shareDetail }) => [
      words(userInfo.username, centred(250), 28),
      face(userInfo.avatar, centred(95), 120),
      code(shareDetail.path, centred(560), 180),
    ],
  },
  chat: {
    background: 'chatim_share_bg',
    plain: [650, 1020],
    // The sharer goes by nickname here, while the user poster and goodsHead take the username.
    items: ({ userInfo, shareDetail }) => [
      face(userInfo.avatar, at(40, 40), 80),
      words(userInfo.nickname, at(138, 30), 28),
      code(shareDetail.copyLink, at(500, 870), 110, 1),
    ],
  },
  goods: {
    background: 'goods_poster_bg',
    plain: [690, 1030],
    items: content => [
      ...goodsHead(content, recommendation, 770, 500),
      price(content.posterInfo.price, at(30, 840), 38),
      ...formerPrice(content.posterInfo),
      code(content.shareDetail.copyLink, at(500, 850), 130, 1),
    ],
  },
  groupon: {
    background: 'groupon_poster_bg',
    plain: [690, 1080],
    // The activity may be absent, which leaves the team size blank, but one that is there must
    // have rules.
    items: content => [
      ...offer(content, invitation, '拼团', content.posterInfo.groupon_price),
      words(`${content.posterInfo.activity?.rules.team_num ?? ''}人团`, at(565, 865), 24, { color: 'var(--on-dark)' }),
      code(content.shareDetail.path, at(530, 925), 120, 1),
    ],
  },
  groupon_shequ: {
    background: 'groupon_shequ_poster_bg',
    plain: [690, 1080],
    items: content => [
      ...offer(content, invitation, '团购', content.posterInfo.currentprice),
      code(content.shareDetail.path, at(530, 930), 110),
    ],
  },
  seckill: {
    background: 'seckill_poster_bg',
    plain: [690, 1030],
    items: content => [
      ...offer(content, recommendation, '秒杀', content.posterInfo.price),
      code(content.shareDetail.path, at(500, 850), 140, 1),
    ],
  },
} satisfies Record<string, Layout>

/**
 * Looks at own keys only, so a type such as "toString" doesn't pass for a layout. The type guard
 * is what allows the lookup in layouts with a plain string.
 */
export const hasLayout = (posterType: string): posterType is keyof typeof layouts => Object.hasOwn(layouts, posterType)

/** The poster of a type; an empty description where no layout fits. */
export function getPosterFormatter(posterType: string, content: PosterContent): PosterDescription {
  // The empty description has no drawArray, so leadsSomewhere turns it down as well.
  if (!hasLayout(posterType)) return {}
  const { background, plain, items }: Layout = layouts[posterType]
  // Only transfer names a colour of its own; the others get white.
  const [width, height, backgroundColor = 'var(--white)'] = plain
  // The configured picture may be undefined. Size and colour are handed over in either case, so
  // there is a ground to fall back on.
  return { backgroundImage: content.backgrounds[background], background: { width, height, backgroundColor }, drawArray: items(content) }
}

/** A poster without a link in its code would lead nowhere. */
export const leadsSomewhere = ({ drawArray = [] }: PosterDescription): boolean =>
  drawArray.some(item => item.type === 'qrcode' && item.text)
