/*
 * Builds SVG text for banners, adverts, logos, buttons and plain grounds. Most follow one pattern:
 * a gradient with the id 'b' fills the ground, and shapes and words come on top. Drawings of goods
 * come in through one helper, which hands back definitions and shapes apart, as they belong in
 * different places of the picture. Pictures with the app's mark have to carry its gradient as
 * well. Where the colours are left open, a hash of the name, title or path settles them.
 */
import { drawings } from './drawings.ts'
import { strokes, type Glyph } from './icons.ts'
import { choose, gradient, svg, text } from './paper.ts'

/** Several things in one picture: each needs a gradient of its own. */
export function things(places: [name: string, x: number, y: number, scale: number][]): { defs: string; shapes: string } {
  // Drawings refer to their gradient as 'm', and an id counts for the whole picture, so two things
  // would end up with one set of colours. The index makes the ids 'm0', 'm1' and so on, in the
  // definition and in the references alike. The order of `places` is the order of painting: later
  // things cover earlier ones.
  const drawn = places.map(([name, x, y, scale], index) => {
    // The name must exist in `drawings`; an unknown one throws here.
    const { tones, shapes } = drawings[name]!
    const id = `m${index}`
    return {
      defs: gradient(id, tones[0]![0], tones[0]![1]),
      shapes: `<g transform="translate(${x} ${y}) scale(${scale})">${shapes(tones[0]!).replaceAll('url(#m)', `url(#${id})`)}</g>`,
    }
  })
  return { defs: drawn.map(({ defs }) => defs).join(''), shapes: drawn.map(({ shapes }) => shapes).join('') }
}

interface Banner {
  colours: [from: string, to: string]
  /** White, unless the ground is pale. */
  ink?: string
  title: string
  note: string
  things: string[]
}

/**
 * `drawBanner` draws two things, so an entry needs both names.
 */
const banners: Record<string, Banner> = {
  fresh: { colours: ['#4fb477', '#a5d86e'], title: '果园直达 鲜甜到家', note: '当季水果 坏果包赔', things: ['orange', 'strawberry'] },
  digital: { colours: ['#4a6cf0', '#8fb5ff'], title: '好声音 值得静下来听', note: '数码好物 限时直降', things: ['headphones', 'watch'] },
  home: { colours: ['#f0825a', '#fcc48c'], title: '给家一点新鲜感', note: '居家小物 十元起', things: ['plant', 'mug'] },
  linen: { colours: ['#fffefb', '#f7f1e6'], ink: '#8a7a64', title: '一件白衬衫 穿过整个夏天', note: '亚麻混纺 透气不闷', things: ['shirt', 'cap'] },
}

export function drawBanner(name: string): string {
  const banner = banners[name]
  // An unknown name gets a plain red panel, which has the panel's size of 750 by 400 and not the
  // banner's 710 by 260.
  if (!banner) return drawPanel('#d8160a', '#d03408')
  const { ink = '#fff' } = banner
  // The second thing goes into the list first, so that the larger first one is painted over it.
  const [first, second] = banner.things
  const { defs, shapes } = things([
    [second!, 556, 92, 0.7],
    [first!, 420, 30, 1.02],
  ])
  // The button is white, so its label cannot share the white of the title. It takes the ink where
  // one is set and the first ground colour otherwise: '#8a7a64' for linen, '#4fb477' for fresh.
  return svg(
    710,
    260,
    `<defs>${gradient('b', ...banner.colours)}${defs}</defs><rect width="710" height="260" fill="url(#b)"/><g fill="#fff" opacity=".16"><circle cx="540" cy="140" r="150"/><circle cx="690" cy="20" r="70"/><circle cx="30" cy="250" r="60"/></g>${shapes}${text(44, 108, 38, banner.title, `fill="${ink}" font-weight="700"`)}${text(44, 148, 22, banner.note, `fill="${ink}" opacity=".9"`)}<rect x="44" y="174" width="120" height="40" rx="20" fill="#fff"/>${text(104, 201, 20, '去看看', `fill="${banner.ink ?? banner.colours[0]}" text-anchor="middle" font-weight="600"`)}`,
  )
}

/** The head of a category: its name beside two of its things. */
export function drawShelf(title: string, note: string, [first, second = first]: string[]): string {
  // With a single name the default repeats it, a small one behind a large one. An empty list
  // leaves no name to draw and throws.
  const { defs, shapes } = things([
    [second!, 540, 92, 0.7],
    [first!, 400, 30, 1.02],
  ])
  // The title decides, so a category keeps its colours for as long as it keeps its name.
  const [from, to] = choose(photoColours, title)
  const ground = `<defs>${gradient('b', from, to)}${defs}</defs><rect width="710" height="260" fill="url(#b)"/>`
  const words = text(44, 124, 52, title, 'fill="#2b2523" font-weight="700"') + text(44, 176, 28, note, 'fill="#5f5652"')
  return svg(710, 260, `${ground}<circle cx="530" cy="140" r="150" fill="#fff" opacity=".4"/>${shapes}${words}`)
}

const adverts: Record<string, Banner> = {
  member: { colours: ['#fff3d6', '#f8d99a'], title: '会员专区', note: '精选好物 会员价', things: ['suitcase'] },
  points: { colours: ['#e4f3e4', '#b9dfc0'], title: '积分好礼', note: '签到攒分 免费换', things: ['mug'] },
  sign: { colours: ['#ffe6df', '#ffbfae'], title: '每日签到', note: '攒积分 换好礼', things: ['bear'] },
}

export function drawAdvert(name: string): string {
  const advert = adverts[name] ?? adverts.member!
  // Adverts have room for one thing; further names in an entry would not be drawn.
  const { defs, shapes } = things([[advert.things[0]!, 196, 20, 0.72]])
  return svg(
    345,
    170,
    `<defs>${gradient('b', ...advert.colours)}${defs}</defs><rect width="345" height="170" fill="url(#b)"/><circle cx="270" cy="96" r="72" fill="#fff" opacity=".4"/>${shapes}${text(24, 72, 32, advert.title, 'fill="#5a3222" font-weight="700"')}${text(24, 106, 20, advert.note, 'fill="#8d5f49"')}`,
    690,
  )
}

/** A goods on a photo that is taken upright. */
export function drawUpright(name: string): string {
  // `name` must be a known drawing. The upright folder in index.ts checks that before it comes
  // here and sends other names to `drawStanding`.
  const { defs, shapes } = things([[name, 0, 80, 1]])
  const [sky, land] = choose(photoColours, name)
  // 200 by 360 units, shown 600 wide and therefore 1080 high.
  return svg(200, 360, `<defs>${gradient('b', sky, land, 'x2="0" y2="1"')}${defs}</defs><rect width="200" height="360" fill="url(#b)"/>${shapes}`, 600)
}

/** A coloured ground with soft light, for heads of pages and cards. */
export function drawPanel(from: string, to: string, height = 400): string {
  // The wave and the lower circle move with the height, while the width stays 750. The wave starts
  // at 0.72 of the height, 288 of 400, and its side runs down by a full height, past the bottom
  // edge, where the view cuts it off.
  return svg(
    750,
    height,
    `<defs>${gradient('b', from, to)}</defs><rect width="750" height="${height}" fill="url(#b)"/><g fill="#fff" opacity=".12"><circle cx="640" cy="40" r="170"/><circle cx="90" cy="${height}" r="130"/><path d="M0 ${height * 0.72}c160-90 280 40 430-20s220-90 320-40v${height}H0z"/></g>`,
  )
}

/** A bag that smiles like a chat bubble. */
const sign =
  '<path d="M30 40h40c3 0 5 2 5 5l3 29c0 4-2 6-6 6H44L32 90V80h-4c-4 0-6-2-6-6l3-29c0-3 2-5 5-5z" fill="#fff"/><path d="M39 46v-9a11 11 0 0 1 22 0v9" stroke="#fff" stroke-width="6" fill="none" stroke-linecap="round"/><path d="M39 58c4 12 18 12 22 0" stroke="#f2250d" stroke-width="5.5" fill="none" stroke-linecap="round"/>'

/**
 * `sign` is drawn in a square of 100, so a scale of 0.6 gives a mark 60 wide. The square refers to
 * the gradient 'l', so a picture that uses this must also put `markColours` into its defs.
 */
export const mark = (x: number, y: number, scale: number): string =>
  `<g transform="translate(${x} ${y}) scale(${scale})"><rect width="100" height="100" rx="24" fill="url(#l)"/>${sign}</g>`
export const markColours = gradient('l', '#f20100', '#fd6a2e')

export function drawShareCard(): string {
  return svg(
    500,
    400,
    `<defs>${markColours}</defs><rect width="500" height="400" fill="#fff1ed"/><circle cx="430" cy="60" r="110" fill="#ffdfd5"/><circle cx="50" cy="360" r="90" fill="#ffdfd5"/>${mark(190, 90, 1.2)}${text(250, 278, 40, 'Tovami', 'fill="#2b2523" text-anchor="middle" font-weight="700"')}${text(250, 320, 22, '附近的好东西都在这里', 'fill="#776d69" text-anchor="middle"')}`,
  )
}

const shopSigns: Record<string, [Glyph, string, string]> = {
  1: ['heart', '#6fcf8f', '#2f9e5f'],
  2: ['bag', '#f5a3b5', '#d95f7c'],
  3: ['bolt', '#7da6ff', '#3c62d8'],
  4: ['star', '#ffc27a', '#ee8540'],
}

export function drawLogo(name: string): string {
  const shop = shopSigns[name]
  // Names without a shop sign, such as 'tovami', get the app's own mark.
  if (!shop) return svg(100, 100, `<defs>${markColours}</defs>${mark(0, 0, 1)}`, 300)
  const [glyph, from, to] = shop
  // The glyph's 24 units times 2.5 make 60, and with 20 before them they sit in the middle of 100.
  return svg(
    100,
    100,
    `<defs>${gradient('b', from, to)}</defs><rect width="100" height="100" fill="url(#b)"/><g transform="translate(20 20) scale(2.5)">${strokes(glyph, '#fff', 2)}</g>`,
    200,
  )
}

/** The lower half of a goods card on offer: it fades into the white card. */
export function drawTag(name: string): string {
  // Goes by the beginning of the name, so any ending may follow 'seckill'.
  const tint = name.startsWith('seckill') ? '#ffe1de' : '#ffecd9'
  return svg(345, 200, `<defs>${gradient('b', '#ffffff', tint, 'x2="0" y2="1"')}</defs><rect width="345" height="200" fill="url(#b)"/>`)
}

/** A button that is a picture. */
export function drawButton(label: string): string {
  // The label is neither wrapped nor shrunk: at size 28 in a pill 150 wide, it has to be a short
  // word.
  return svg(
    150,
    64,
    `<defs>${gradient('b', '#f20100', '#fd4e16')}</defs><rect width="150" height="64" rx="32" fill="url(#b)"/>${text(75, 42, 28, label, 'fill="#fff" text-anchor="middle" font-weight="600"')}`,
  )
}

/**
 * Pairs of gradient ends, shared by shelves, upright goods and photos. One more pair changes the
 * modulo in `choose` and with it the ground of existing names.
 */
const photoColours = [
  ['#cfe6f7', '#f5e2cf'],
  ['#dcd3f1', '#fbdcd2'],
  ['#d2e8d3', '#fdf0c9'],
] as const

/** A photo of nothing in particular, for addresses that no drawing belongs to. */
export function drawPhoto(path: string): string {
  const [sky, land] = choose(photoColours, path)
  return svg(
    400,
    300,
    `<defs>${gradient('b', sky, land, 'x2="0" y2="1"')}</defs><rect width="400" height="300" fill="url(#b)"/><circle cx="300" cy="80" r="30" fill="#fff" opacity=".8"/><path d="M0 240l110-110 70 70 60-50 160 130v20H0z" fill="#fff" opacity=".55"/>`,
  )
}
