/*
 * Draws posters as SVG text, picked by name. Most designs build their cards and words as strings
 * and hand them to one shared function, which adds the gradient, the soft light and the colours of
 * the app's mark, and wraps the whole. The share card comes ready from scenery.ts and skips that
 * step. An unknown name gets the invitation.
 */
import { gradient, svg, text } from './paper.ts'
import { drawShareCard, mark, markColours, things } from './scenery.ts'

/** The grounds of the posters: each leaves room where the app puts faces, goods and codes. */

const grey = 'fill="#756b67"'
const middle = 'text-anchor="middle"'
/**
 * Includes `middle`, so the x of such a text is the centre of the line and not its start.
 */
const headline = `fill="#fff" font-weight="700" ${middle}`

const card = (x: number, y: number, width: number, height: number, fill = '#fff'): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="24" fill="${fill}"/>`

/**
 * The mark is 100 units scaled to 60, and the words start 14 further on, at x + 74. It needs the
 * gradient of the mark, which `ground` defines for every poster it wraps.
 */
const signature = (x: number, y: number, note: string): string =>
  mark(x, y, 0.6) + text(x + 74, y + 26, 26, 'Tovami', 'fill="#2b2523" font-weight="700"') + text(x + 74, y + 56, 20, note, grey)

/**
 * `shapes` go last and so lie above the light. Gradients that they bring along have to come in
 * through `defs`, with ids other than 'b' and 'l', which are taken here.
 */
function ground(width: number, height: number, [from, to]: [string, string], shapes: string, defs = ''): string {
  const light = `<circle cx="${width - 60}" cy="90" r="190"/><circle cx="30" cy="${height * 0.45}" r="120"/>`
  const colours = `<defs>${gradient('b', from, to, 'x2="0" y2="1"')}${markColours}${defs}</defs>`
  return svg(width, height, `${colours}<rect width="100%" height="100%" fill="url(#b)"/><g fill="#fff" opacity=".14">${light}</g>${shapes}`)
}

/**
 * The card leaves 14 units free on every side, as 662 is 690 - 28. The signature is tied to the
 * bottom: on a height of 1030 it starts at 930. `more` is painted last, above the card.
 */
const goods = (height: number, colours: [string, string], more = ''): string =>
  ground(690, height, colours, card(14, 14, 662, height - 28) + signature(36, height - 100, '长按识别二维码，查看商品') + more)

function invitation(): string {
  const words =
    text(300, 380, 52, '邀请你加入 Tovami', `fill="#cc1a06" font-weight="700" ${middle}`) +
    text(300, 436, 26, '附近的好东西都在这里', `${grey} ${middle}`) +
    text(300, 826, 22, '长按识别二维码，一起逛逛', `${grey} ${middle}`)
  return ground(600, 900, ['#f2250d', '#ff9a5c'], card(36, 40, 528, 820) + mark(250, 105, 1) + words)
}

function chat(): string {
  // Half the width of 380 is added to x, which centres the words. Bubbles are 96 high and follow
  // at steps of 130, so 34 stay free between them.
  const bubble = (x: number, y: number, fill: string, words: string): string =>
    card(x, y, 380, 96, fill) + text(x + 190, y + 58, 30, words, `fill="#2b2523" ${middle}`)
  const talk = bubble(70, 430, '#fff', '这家的橙子真不错') + bubble(200, 560, '#ffe0d6', '快发给我，一起拼') + bubble(70, 690, '#fff', '红包也给你啦')
  const head = card(20, 16, 610, 128) + text(138, 104, 24, '邀请你来一起畅聊', grey) + text(325, 310, 54, '可以畅聊的购物商城', headline)
  return ground(650, 1020, ['#3567e0', '#a7c8ff'], head + talk + card(20, 850, 610, 150) + signature(48, 895, '长按识别二维码，加入聊天'))
}

function payee(): string {
  const words = text(375, 270, 64, '扫码向我付款', headline) + text(375, 990, 26, '打开 Tovami，点首页的扫一扫', `fill="#fff" ${middle}`)
  return ground(750, 1060, ['#0b7350', '#1f9a5c'], mark(325, 70, 1) + card(150, 385, 450, 450) + words)
}

function redPacket(note: string): string {
  // `defs` must travel on to `ground`, or the references in the bear's shapes would lead to no
  // gradient.
  const { defs, shapes } = things([['bear', 165, 400, 1.8]])
  const head = text(345, 210, 72, '好友同享好礼', headline) + text(345, 280, 32, '来 Tovami 逛好店，领红包', `fill="#ffefc9" ${middle}`)
  const foot = card(50, 960, 590, 160) + signature(230, 1010, note)
  return ground(690, 1140, ['#d8231f', '#f8693f'], `${head}<circle cx="345" cy="600" r="240" fill="#ffefc9"/>${shapes}${foot}`, defs)
}

/**
 * Functions and not finished strings, so a poster is drawn when it is asked for and not at
 * loading.
 */
const posters: Record<string, () => string> = {
  share: drawShareCard,
  user: invitation,
  goods: () => goods(1030, ['#ff7a5c', '#ffd2b0']),
  groupon: () => goods(1080, ['#ff7a1f', '#ffc46b'], '<rect x="546" y="856" width="104" height="40" rx="20" fill="#c53d00"/>'),
  neighbours: () => goods(1080, ['#2fae78', '#b6e58e']),
  seckill: () => goods(1030, ['#d01325', '#ff6b5c']),
  chat,
  payee,
  'red-packet': () => redPacket('长按识别二维码，马上看看'),
  'red-packet-advert': () => redPacket('点一下，邀请好友'),
  card: () => ground(600, 900, ['#ffffff', '#fff1ed'], text(300, 856, 24, '用 Tovami 扫一扫上面的二维码', `${grey} ${middle}`)),
}

/**
 * `hasOwn` keeps a name like 'toString' from reaching an inherited function.
 */
export const drawPoster = (name: string): string => (Object.hasOwn(posters, name) ? posters[name]! : invitation)()
