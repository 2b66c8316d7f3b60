/*
 * Builds the chat's emoji as SVG markup from string helpers, and gives each one a numbered picture
 * name. Small parts are drawn around the origin and moved into a 100 by 100 field, where they are
 * joined by plain concatenation; what comes later in the string is painted on top. The drawings
 * are assembled once while the module loads, so the helpers and parts have to be declared above
 * the table that uses them. The order of that table is shared state: the exported list turns a
 * position into a file number, and drawEmoji turns the number back into a position, so moving an
 * entry renumbers the pictures after it.
 */
import { svg } from './paper.ts'

const brown = '#5b3a12'
const red = '#ee3f4d'
const blue = '#55b4f0'
const yellow = '#ffd04a'

/**
 * The explicit fill of none matters because SVG would otherwise fill an open curve with black.
 * Round caps reach half the width past each end, so a stroke of 4.5 is 2.25 longer on both sides.
 */
const line = (path: string, colour = brown, width = 4.5): string =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
const shape = (path: string, colour = brown): string => `<path d="${path}" fill="${colour}"/>`
const disc = (x: number, y: number, radius: number, colour = brown): string => `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}"/>`
const box = (x: number, y: number, width: number, height: number, colour: string, corner = 4): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${corner}" fill="${colour}"/>`
/**
 * The drawing is scaled around its own origin first and moved afterwards, so x and y are never
 * multiplied by size. For the big heart, at(50, 52, heart(), 5) puts the lower tip, drawn at 0 9,
 * at 50 97.
 */
const at = (x: number, y: number, drawing: string, size = 1): string => `<g transform="translate(${x} ${y}) scale(${size})">${drawing}</g>`
/**
 * Flips around x = 0, so it suits only drawings centred on the origin and has to be applied before
 * at moves them.
 */
const mirrored = (drawing: string): string => `<g transform="scale(-1 1)">${drawing}</g>`

const heart = (colour = red): string => shape('M0 9C-14-1-7-12 0-4 7-12 14-1 0 9z', colour)
const star = (colour: string): string => shape('M0-10l3 6.5 7 .8-5.2 4.8 1.4 7L0 5.6l-6.2 3.5 1.4-7L-10-2.7l7-.8z', colour)
const drop = shape('M0-10C8 1 8 9 0 9S-8 1 0-10z', blue)

/** The left eye; the right one is its mirror image. */
const eyes = {
  open: disc(0, 0, 5),
  glad: line('M-7 3q7-11 14 0'),
  shut: line('M-7-1q7 8 14 0'),
  flat: line('M-7 0h14'),
  tight: line('M-6-6 6 0-6 6'),
  cross: line('M-6-6 6 6M6-6-6 6'),
  wide: disc(0, 0, 10, '#fff') + disc(0, 0, 4.5),
  rolled: disc(0, 0, 10, '#fff') + disc(0, -6, 4),
  stern: line('M-8-9 7-2') + disc(0, 5, 4),
  worried: line('M-8-7 5-13', brown, 3.5) + disc(0, 2, 5),
  pleading: line('M-9-10 4-16', brown, 3.5) + disc(0, 1, 9) + disc(-2, -2, 3.5, '#fff'),
  sly: line('M-8-3H7') + disc(3, 1, 4),
  heart: at(0, 0, heart(), 1.3),
  star: at(0, 0, star('#ff8a1e'), 1.25),
  shades: shape('M-15-7h32v6h-4q-2 11-13 10T-15-7z', '#2b2523'),
}

/**
 * Unlike the eyes, mouths are drawn directly in face coordinates around x = 50, so face adds them
 * without moving them. The smile, for example, runs from 34 62 to 66 62 and sags to 69.5.
 */
const mouths = {
  smile: line('M34 62q16 15 32 0'),
  small: line('M42 66q8 7 16 0'),
  laugh: shape('M29 57h42q-3 23-21 23T29 57z') + shape('M39 75q11-9 22 0-11 10-22 0z', '#ff7b7b'),
  teeth: shape('M27 57h46q-3 22-23 22T27 57z') + shape('M31 60h38l-3 9H34z', '#fff'),
  clenched: box(30, 62, 40, 15, brown, 7) + box(33, 65, 34, 9, '#fff') + line('M44 64v11M56 64v11', brown, 2),
  sad: line('M36 73q14-13 28 0'),
  wail: shape('M35 80q0-20 15-20t15 20z'),
  round: disc(50, 70, 9),
  flat: line('M37 69h26'),
  smirk: line('M38 69q16 6 28-7'),
  wavy: line('M32 70q4.5-6 9 0t9 0 9 0 9 0'),
  tongue: shape('M41 66v9a9 9 0 0 0 18 0v-9z', '#ff7b7b') + line('M32 61q18 12 36 0'),
  kiss: line('M46 60q14 3 2 8 12 5-2 8'),
  zipped: line('M33 69h34') + line('M40 64v10M50 64v10M60 64v10', brown, 3),
}

const blush = disc(21, 58, 8, '#ffa38a') + disc(79, 58, 8, '#ffa38a')
/**
 * The box covers x 25 to 75 and y 55 to 85, which hides the flat mouth at y 69 completely once it
 * is painted over the face.
 */
const mask = line('M8 50l20 10M92 50 72 60', '#fff', 3) + box(25, 55, 50, 30, '#fff', 10) + line('M35 65h30M35 74h30', '#c9d6df', 2.5)

interface Extras {
  /**
   * Names the eye before mirroring; when left out, both eyes use the same drawing.
   */
  right?: keyof typeof eyes
  /**
   * Finished markup in face coordinates, painted last and so over the eyes and mouth.
   */
  more?: string
  skin?: string
}

/**
 * The default of right can refer to eye because parameters are initialised from left to right. The
 * trailing empty object lets callers leave out the extras altogether.
 */
function face(eye: keyof typeof eyes, mouth: keyof typeof mouths, { right = eye, more = '', skin = yellow }: Extras = {}): string {
  // The second disc is white at about a quarter opacity, so it lightens whatever skin is given. It
  // sits 4 higher and is 6 smaller than the head, which leaves a thicker darker rim at the bottom.
  const head = disc(50, 50, 46, skin) + disc(50, 46, 40, '#ffffff40')
  // Mirroring happens inside the move, so the pair is symmetrical around x = 50: the sly pupil at
  // x 3 lands at 37 on the left and at 63 on the right.
  return head + at(34, 42, eyes[eye]) + at(66, 42, mirrored(eyes[right])) + mouths[mouth] + more
}

/**
 * Also serves the thumb pointing down, which is this drawing turned by 180 degrees around 50 50,
 * so the cuff moves from the left edge to the right.
 */
const thumb = box(10, 44, 17, 44, blue) + shape('M31 46 48 22l3-13q15 0 12 20l-2 11h22q10 2 8 12l-7 28q-2 8-11 8H31z', '#ffc23d')
const rays = line('M50 6v9m0 70v9M6 50h9m70 0h9M19 19l6 6m50 50 6 6M81 19l-6 6M25 75l-6 6', '#ffa41e', 6)
const flame = shape('M48 4q34 26 36 56a34 34 0 0 1-68 0q0-18 13-30l7 13q12-16 12-39z', '#ff6a2b')
const steam = line('M32 27q-6-8 2-17M52 27q-6-8 2-17', '#c9bfb8')
/**
 * Joined with an empty string because adding an array to a string would put commas between the
 * circles.
 */
const petals = [[50, 24], [75, 42], [65, 72], [35, 72], [25, 42]].map(([x, y]) => disc(x!, y!, 19, '#ff9dbb')).join('')

/** By the word that names it in a message. */
const drawings: Record<string, string> = {
  微笑: face('open', 'smile'),
  大笑: face('glad', 'laugh'),
  难过: face('worried', 'sad'),
  惊讶: face('wide', 'round'),
  眨眼: face('open', 'smile', { right: 'flat' }),
  喜欢: face('heart', 'smile'),
  生气: face('stern', 'sad', { skin: '#ff7a52' }),
  害羞: face('shut', 'small', { more: blush }),
  流泪: face('shut', 'sad', { more: at(26, 60, drop) }),
  酷: face('shades', 'smirk'),
  呲牙: face('open', 'teeth'),
  笑哭: face('glad', 'laugh', { more: at(12, 54, drop, 1.2) + at(88, 54, drop, 1.2) }),
  愉快: face('glad', 'smile', { more: blush }),
  调皮: face('open', 'tongue', { right: 'tight' }),
  亲亲: face('shut', 'kiss', { more: at(78, 66, heart(), 1.4) }),
  崇拜: face('star', 'laugh'),
  坏笑: face('sly', 'smirk'),
  馋: face('glad', 'tongue'),
  尴尬: face('open', 'clenched', { more: blush }),
  流汗: face('flat', 'wavy', { more: at(82, 26, drop, 1.5) }),
  无语: face('flat', 'flat'),
  白眼: face('rolled', 'flat'),
  疑问: face('open', 'flat', { right: 'sly', more: line('M78 12q7-10 14-2t-7 14', red, 5) + disc(85, 33, 3, red) }),
  委屈: face('pleading', 'sad'),
  大哭: face('shut', 'wail', { more: line('M27 52v30M73 52v30', blue, 9) }),
  抓狂: face('tight', 'clenched'),
  惊恐: face('wide', 'wail', { skin: '#a9d4f5' }),
  晕: face('cross', 'wavy'),
  睡觉: face('shut', 'small', { more: line('M72 7h17L72 26h17', '#3d8be0', 5) }),
  闭嘴: face('open', 'zipped'),
  口罩: face('shut', 'flat', { more: mask }),
  难受: face('tight', 'wavy', { skin: '#a8d672' }),
  天使: face('glad', 'small', { more: line('M24 11c0-10 52-10 52 0s-52 10-52 0', blue, 5) }),
  赞: thumb,
  踩: `<g transform="rotate(180 50 50)">${thumb}</g>`,
  爱心: at(50, 52, heart(), 5),
  心碎: at(50, 52, heart(), 5) + line('M50 32l-8 18 14 12-8 16 2 18', '#fff', 4),
  星星: at(50, 52, star('#ffc23d'), 4.5),
  太阳: rays + disc(50, 50, 26, '#ffc23d'),
  月亮: shape('M52 7a43 43 0 1 0 41 55A35 35 0 0 1 52 7z', '#ffc23d'),
  下雨: shape('M26 62a19 19 0 0 1 0-38 26 26 0 0 1 48 2 18 18 0 0 1 0 36z', '#b4c6d6') + [28, 50, 72].map(x => at(x, 80, drop)).join(''),
  花: petals + disc(50, 50, 14, yellow),
  火: flame + at(50, 70, shape('M0-22C22 2 18 22 0 22S-22 2 0-22z', yellow)),
  礼物: box(15, 42, 70, 50, red) + box(9, 28, 82, 18, '#ff6574') + line('M50 28v61M50 27C20 27 30-4 50 27 70-4 80 27 50 27', yellow, 7),
  红包: box(19, 6, 62, 88, red, 8) + line('M21 30q29 22 58 0', '#c42433', 3) + disc(50, 43, 11, yellow),
  蛋糕: box(12, 46, 76, 44, '#f3b779', 8) + box(12, 42, 76, 20, '#ff9dbb', 9) + line('M50 42V26', blue, 6) + disc(50, 14, 6, '#ffa41e'),
  咖啡: line('M72 48c26-4 22 26-4 24', '#c98a5b', 7) + shape('M12 38h62v24a31 31 0 0 1-62 0z', '#c98a5b') + steam,
  西瓜: shape('M4 30h92a46 46 0 0 1-92 0z', '#3aa564') + shape('M13 30h74a37 37 0 0 1-74 0z', '#ff6574') + line('M33 42v3M50 51v3M67 42v3'),
}

/** The chat's emoji: the code that a message carries, and the name of its picture. */
export const emoji = Object.keys(drawings).map((name, place) => ({ name: `[${name}]`, file: `face-${place + 1}.png` }))

/**
 * Takes the picture's name without its extension, such as face-3, and returns undefined when no
 * drawing has that number.
 */
export function drawEmoji(name: string): string | undefined {
  // Numbers start at 1 and positions at 0, so face-3 reads position 2. A name without face- or
  // with .png still attached gives NaN, and face-0 gives -1; neither is a position, so the lookup
  // yields undefined.
  const drawing = Object.values(drawings)[Number(name.split('face-')[1]) - 1]
  return drawing && svg(100, 100, drawing, 64)
}
