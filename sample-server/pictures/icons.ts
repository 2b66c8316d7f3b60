/*
 * Draws small square symbols as SVG text from an address path. A path is looked up in a table that
 * gives a glyph, three tones and a form; paths of orders that the table lacks are matched by their
 * state instead. Either way the choice goes to one function, which lays the strokes over a tile, a
 * disc or nothing and wraps them in a picture. The stroke drawing is exported too, so that other
 * pictures can place a glyph in their own coordinates. A path that fits neither way gives
 * undefined, and the caller has to draw something else.
 */
import { gradient, svg } from './paper.ts'

/** Strokes in a square of 24. */
const glyphs = {
  coupon: '<path d="M3 7h18v3a2 2 0 0 0 0 4v3H3v-3a2 2 0 0 0 0-4z"/><path d="M14.5 9.5v5" stroke-dasharray="1.6 2.4"/>',
  grid: '<rect x="4" y="4" width="6.5" height="6.5" rx="2"/><rect x="13.5" y="4" width="6.5" height="6.5" rx="2"/><rect x="4" y="13.5" width="6.5" height="6.5" rx="2"/><circle cx="16.75" cy="16.75" r="3.25"/>',
  pin: '<path d="M12 21c-5-4.8-7-8-7-11a7 7 0 0 1 14 0c0 3-2 6.2-7 11z"/><circle cx="12" cy="10" r="2.5"/>',
  heart: '<path d="M12 20C5.5 15.5 3 12.5 3 9a4.6 4.6 0 0 1 9-1.5A4.6 4.6 0 0 1 21 9c0 3.5-2.5 6.5-9 11z"/>',
  team: '<circle cx="9" cy="8" r="3.2"/><path d="M3 19c0-4 2.5-6 6-6s6 2 6 6"/><path d="M15.5 5.2a3 3 0 0 1 0 5.6M17.5 13.6c2.3.7 3.5 2.7 3.5 5.4"/>',
  calendar: '<rect x="4" y="5" width="16" height="15" rx="3"/><path d="M8 3v4M16 3v4M4 10h16M9 15l2 2 4-4"/>',
  gift: '<path d="M5 12h14v8H5zM4 8h16v4H4zM12 8v12"/><path d="M12 8C8 8 7 3.5 9.5 3.5S12 8 12 8s0-4.5 2.5-4.5S16 8 12 8z"/>',
  bubble: '<path d="M4 5h16v11h-8l-4 4v-4H4z"/><path d="M8 10.5h8"/>',
  question: '<circle cx="12" cy="12" r="8.5"/><path d="M9.5 9.8c0-3.4 5-3.4 5 0 0 2-2.5 2-2.5 4M12 16.8v.1"/>',
  gear: '<circle cx="12" cy="12" r="3"/><path d="M12 3l2 2.5 3.2-.7.7 3.2L21 10l-1.6 2.7 1 3.1-3.2.9-1.4 3L12 18.5 8.2 19.7l-1.4-3-3.2-.9 1-3.1L3 10l3.1-2 .7-3.2 3.2.7z"/>',
  truck: '<path d="M2.5 6H14v11H2.5zM14 10h4l3.5 3.5V17H14z"/><circle cx="7" cy="17.5" r="2" fill="#fff"/><circle cx="17.5" cy="17.5" r="2" fill="#fff"/>',
  store: '<path d="M5 11v9h14v-9M4 4h16l1.5 5a3 3 0 0 1-5 1.5 3 3 0 0 1-4.5 0 3 3 0 0 1-4.5 0A3 3 0 0 1 2.5 9zM10 20v-5h4v5"/>',
  scooter: '<circle cx="6" cy="17.5" r="2.5"/><circle cx="18" cy="17.5" r="2.5"/><path d="M8.5 17.5h6L17 8h-2.5M3.5 14c2-2 6-2 7.5 1M4 7h5v4H4z"/>',
  bolt: '<path d="M13 3L5 13.5h6L10 21l9-11h-6.5z"/>',
  box: '<path d="M12 3l8.5 4.5v9L12 21l-8.5-4.5v-9zM3.5 7.5L12 12l8.5-4.5M12 12v9"/>',
  check: '<path d="M5 12.5l4.5 4.5L19 7.5"/>',
  plus: '<path d="M12 5.5v13M5.5 12h13"/>',
  cross: '<path d="M6.5 6.5l11 11M17.5 6.5l-11 11"/>',
  clock: '<circle cx="12" cy="12" r="8.5"/><path d="M12 7v5.5l3.5 2"/>',
  wallet: '<path d="M4 7h14a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2zM4 7c0-2 1-3 3-3h9v3"/><path d="M15 13.5h5"/>',
  card: '<rect x="3" y="5.5" width="18" height="13" rx="2.5"/><path d="M3 10h18M6.5 15h4"/>',
  picture: '<rect x="3.5" y="4.5" width="17" height="15" rx="2.5"/><circle cx="9" cy="9.5" r="1.7"/><path d="M4 17l5-4.5 3 2.5 4-4.5 4.5 5"/>',
  bag: '<path d="M5.5 8h13l1 12.5h-15zM8.5 10.5V7a3.5 3.5 0 0 1 7 0v3.5"/>',
  paper: '<path d="M6 3.5h12v17l-3-2-3 2-3-2-3 2zM9 8.5h6M9 12.5h6"/>',
  microphone: '<rect x="9" y="3" width="6" height="11" rx="3"/><path d="M5.5 11.5a6.5 6.5 0 0 0 13 0M12 18v3"/>',
  sound: '<path d="M4 9.5v5h3.5L12 18V6L7.5 9.5zM15 9.5a4 4 0 0 1 0 5M17.5 7a7.5 7.5 0 0 1 0 10"/>',
  off: '<path d="M4.5 4.5l15 15"/>',
  copy: '<rect x="8.5" y="8.5" width="11.5" height="11.5" rx="2.5"/><path d="M5.5 15.5H5a1.5 1.5 0 0 1-1.5-1.5V5.5A2 2 0 0 1 5.5 3.5H14A1.5 1.5 0 0 1 15.5 5v.5"/>',
  share: '<path d="M14 4.5l6.5 6.5-6.5 6v-3.7c-5 0-8 1.7-10.5 5.2.5-6 4-10 10.5-10.5z"/>',
  up: '<path d="M12 19.5V5M6 11l6-6 6 6"/>',
  down: '<path d="M12 4.5V19M6 13l6 6 6-6"/>',
  coin: '<circle cx="12" cy="12" r="8.5"/><path d="M9 7.5l3 4 3-4M12 11.5v5M9 12.5h6"/>',
  camera: '<path d="M3.5 7.5h4L9 5h6l1.5 2.5h4V19h-17z"/><circle cx="12" cy="13" r="3.5"/>',
  link: '<path d="M10 14.5a4 4 0 0 0 6 0l3-3a4 4 0 0 0-6-5.5l-1 1M14 9.5a4 4 0 0 0-6 0l-3 3a4 4 0 0 0 6 5.5l1-1"/>',
  star: '<path d="M12 3.5l2.6 5.4 5.9.8-4.3 4.1 1 5.9-5.2-2.8-5.2 2.8 1-5.9-4.3-4.1 5.9-.8z"/>',
  person: '<circle cx="12" cy="8" r="4"/><path d="M4.5 20.5c0-4.5 3-7 7.5-7s7.5 2.5 7.5 7"/>',
  bell: '<path d="M5 17c2-2 1.5-5 2-8a5 5 0 0 1 10 0c.5 3 0 6 2 8zM10 20h4"/>',
  phone: '<rect x="6.5" y="3" width="11" height="18" rx="2.5"/><path d="M11 18h2"/>',
  exclamation: '<path d="M12 6v7.5M12 17.8v.1"/>',
} as const

/**
 * Taken from the keys above, so a table that names a glyph without strokes fails to compile.
 * Renaming a key means changing the tables that use it, the shop signs in scenery.ts among them.
 */
export type Glyph = keyof typeof glyphs

/**
 * Gives a group, not a whole picture: the caller wraps it in an SVG and scales it from the 24
 * square. The width is in glyph units and grows with that scale, so 2 under a scale of 2.5 is
 * drawn 5 wide. `colour` may be a reference such as url(#f), but then the same picture must define
 * that gradient. Shapes stay open because the group turns filling off; one with a fill of its own,
 * like the truck's wheels, keeps it.
 */
export const strokes = (glyph: Glyph, colour: string, width = 1.8): string =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${glyphs[glyph]}</g>`

/** Tile: on a pale rounded square. Disc: white on a full circle. Plain: the strokes alone. */
type Form = 'tile' | 'disc' | 'plain'

/**
 * In the order light, full, pale, as `draw` takes them apart. The first two are the ends of the
 * gradient, and the third is the ground of a tile; a disc or a plain icon makes no use of it.
 */
const red = ['#ff7a5c', '#f2250d', '#fff0ec'] as const
const orange = ['#ffb55c', '#f58a1f', '#fff5e6'] as const
const green = ['#5fd39b', '#1fa463', '#e9f8f0'] as const
const blue = ['#7db6ff', '#3f7fe8', '#ecf4ff'] as const
const violet = ['#b79bff', '#7d5fe0', '#f3efff'] as const
const gold = ['#ffdd7a', '#e2a32a', '#fff8e3'] as const
const grey = ['#c9c2be', '#a39a95', '#f5f2f0'] as const

/**
 * An entry has the order of the first three parameters of `draw`, because `drawIcon` spreads it
 * into the call. The key is the whole path and must match exactly. A key that ends in _close also
 * gets a slash through its glyph, so 'chat/ling_close' is the grey sound glyph struck out, while
 * 'chat/ling_open' is the green one without a slash.
 */
const icons: Record<string, readonly [Glyph, readonly [string, string, string], Form]> = {
  'icon/coupon': ['coupon', red, 'tile'],
  'icon/vote': ['star', orange, 'tile'],
  'icon/all': ['grid', violet, 'tile'],
  'icon/nearby': ['store', orange, 'tile'],
  'icon/address': ['pin', red, 'tile'],
  'icon/favorite': ['heart', red, 'tile'],
  'icon/groupon': ['team', orange, 'tile'],
  'icon/sign': ['calendar', green, 'tile'],
  'icon/invite': ['gift', gold, 'tile'],
  'icon/feedback': ['bubble', blue, 'tile'],
  'icon/agent': ['phone', orange, 'tile'],
  'icon/assistant': ['bolt', violet, 'tile'],
  'icon/service': ['question', green, 'tile'],
  'icon/supplier': ['truck', orange, 'tile'],
  'icon/refund': ['paper', orange, 'tile'],
  'icon/points': ['star', gold, 'tile'],
  'icon/score': ['coin', orange, 'tile'],
  'icon/products': ['box', violet, 'tile'],
  'icon/auction': ['clock', red, 'tile'],
  'icon/pool': ['coin', gold, 'tile'],
  'icon/alliance': ['link', blue, 'tile'],
  'icon/promoter': ['store', green, 'tile'],
  'icon/recharge': ['wallet', orange, 'tile'],
  'icon/card': ['card', blue, 'tile'],
  'icon/person': ['person', red, 'tile'],
  'icon/setting': ['gear', grey, 'tile'],
  'chat/ai': ['bubble', violet, 'disc'],
  'chat/imgs_icon': ['picture', blue, 'tile'],
  'chat/goods_icon': ['bag', red, 'tile'],
  'chat/order_icon': ['paper', orange, 'tile'],
  'chat/ling_open': ['sound', green, 'disc'],
  'chat/ling_close': ['sound', grey, 'disc'],
  'chat/maikefeng_open': ['microphone', green, 'disc'],
  'chat/maikefeng_close': ['microphone', grey, 'disc'],
  'kefu/img/more': ['plus', orange, 'disc'],
  'chat/shutdown': ['cross', red, 'disc'],
  'chat/voice': ['sound', green, 'plain'],
  'chat/sky_class_icon': ['microphone', violet, 'disc'],
  'chat/sys_head': ['bell', orange, 'disc'],
  'commission/auth_check': ['clock', orange, 'disc'],
  'commission/auth_check2': ['clock', orange, 'disc'],
  'commission/auth_reject': ['cross', red, 'disc'],
  'detail/detail_favorite': ['heart', grey, 'plain'],
  'detail/detail_favorite_end': ['heart', red, 'disc'],
  'order/e0': ['truck', red, 'plain'],
  'order/e1': ['store', red, 'plain'],
  'order/e2': ['scooter', red, 'plain'],
  'order/e3': ['bolt', red, 'plain'],
  'order/location': ['pin', red, 'disc'],
  'order/order_apple_pay': ['phone', grey, 'disc'],
  'order/order_paying': ['clock', orange, 'disc'],
  'order/order_pay_success': ['check', green, 'disc'],
  'order/order_pay_fail': ['cross', red, 'disc'],
  'public/bi': ['coin', gold, 'disc'],
  'public/ling': ['coin', gold, 'disc'],
  'public/sign1': ['coin', grey, 'disc'],
  'public/chose': ['check', green, 'disc'],
  'public/copys': ['share', ['#fff', '#fff', '#fff'], 'plain'],
  'public/up': ['up', red, 'plain'],
  'public/down': ['down', green, 'plain'],
  'public/map': ['pin', red, 'plain'],
  'public/upload': ['camera', grey, 'tile'],
  'public/transfer_out': ['share', red, 'plain'],
  'score/score': ['coin', gold, 'disc'],
  'share/share_wx': ['bubble', green, 'disc'],
  'share/share_poster': ['picture', orange, 'disc'],
  'share/share_link': ['link', blue, 'disc'],
  'user/bind_wx': ['bubble', green, 'disc'],
  'wallet/wx_type': ['bubble', green, 'disc'],
  'wallet/ali_type': ['wallet', blue, 'disc'],
  'wallet/bank_type': ['card', orange, 'disc'],
  'wallet/offline': ['coin', violet, 'disc'],
}

/** An order's picture is named after its state and its way of delivery. */
const orderStates: Record<string, Glyph> = { nopay: 'wallet', nosend: 'box', noget: 'truck', nocomment: 'star', cancel: 'cross' }

/** `path` is the part after /imgs/, without its ending. */
export function drawIcon(path: string): string | undefined {
  // The table goes first, because some of its own keys begin with 'order/'. Were the states tried
  // earlier, 'order/order_pay_fail' would match none of them and come out as a check instead of a
  // cross.
  const icon = icons[path]
  if (icon) return draw(...icon, path.endsWith('_close'))
  // Gives way for other paths, so that `drawPicture` can go on to its panel or photo.
  if (!path.startsWith('order/')) return undefined
  // Just the beginning has to match, so whatever follows the state is ignored: a path that starts
  // with 'order/noget' gives the truck. No state is the beginning of another, so the order of the
  // keys does not matter; a new key should keep it that way.
  const state = Object.keys(orderStates).find(name => path.startsWith(`order/${name}`))
  // An order path without a known state still gets a picture, the check on a red disc. The lookup
  // cannot miss, since `state` came from the keys of the same table.
  return draw(state ? orderStates[state]! : 'check', red, 'disc')
}

/**
 * Works in the 24 square of the glyphs: the paper fills it, and the strokes are shrunk and centred
 * on top. `crossedOut` lays the 'off' stroke over the glyph in the same ink.
 */
function draw(glyph: Glyph, [light, full, pale]: readonly [string, string, string], form: Form, crossedOut = false): string {
  // A gradient measured on the glyph itself would vanish on straight lines.
  const fill = gradient('f', light, full, 'x2="24" y2="24" gradientUnits="userSpaceOnUse"')
  // A new form needs an entry here and in `size`. Plain has no ground, so whatever lies behind the
  // picture shows through.
  const paper = {
    tile: `<rect width="24" height="24" rx="7.6" fill="${pale}"/>`,
    disc: '<circle cx="12" cy="12" r="12" fill="url(#f)"/>',
    plain: '',
  }[form]
  // On a disc the gradient is already the ground, and strokes in it would disappear, so they are
  // white there. On the other forms the strokes carry the gradient themselves.
  const ink = form === 'disc' ? '#fff' : 'url(#f)'
  // The share of the square that the glyph takes. Without paper around it, the glyph can fill
  // nearly the whole.
  const size = { tile: 0.6, disc: 0.62, plain: 0.96 }[form]
  const marks = strokes(glyph, ink, 1.9) + (crossedOut ? strokes('off', ink, 1.9) : '')
  // Half of what the scaling leaves free, so that the glyph sits in the middle. A tile has 24 *
  // 0.4 / 2 = 4.8 on each side, and its glyph square runs from 4.8 to 19.2; a plain icon keeps a
  // margin of 0.48.
  const place = (24 * (1 - size)) / 2
  // Drawn in 24 units but shown at 160 by 160, about 6.7 pixels to a unit. The gradient must stand
  // in this same picture, because the disc and the strokes refer to it by its id.
  return svg(24, 24, `<defs>${fill}</defs>${paper}<g transform="translate(${place} ${place}) scale(${size})">${marks}</g>`, 160)
}
