/** A light, a middle and a dark tone of the thing's own colour. */
type Tones = [light: string, middle: string, dark: string]

/**
 * A drawing is a function from tones to SVG markup without a root element. The strings refer to
 * the gradient `#m` but do not define it, so whoever embeds them must supply it, built from the
 * same tones that are passed to `shapes`. Otherwise the gradient and the directly coloured parts
 * would come from different palettes.
 */
export interface Drawing {
  /** One of these is chosen for each picture. */
  tones: Tones[]
  /** Shapes in a square of 200; the thing stands at y 160. `url(#m)` runs from the light to the middle tone. */
  shapes(tones: Tones): string
}

/**
 * Starts and ends at (104, 50), so a fruit that uses it needs its top near there. The green is
 * fixed and does not follow the tones. The apple and the mango share it.
 */
const leaf = '<path d="M104 50c6-16 24-20 38-15-4 15-21 23-38 15z" fill="#6cb35f"/>'
/**
 * Runs from (100, 68) up to (109, 42). An open path needs `fill="none"`, or SVG would fill the
 * bend with black.
 */
const stem = '<path d="M100 68c0-12 3-19 9-26" stroke="#7d5233" stroke-width="6" stroke-linecap="round" fill="none"/>'
/**
 * A translucent highlight. The turn of 18 degrees is about the ellipse's own centre, so `x` and
 * `y` stay where the caller puts them. It has to follow the body in the markup, since SVG paints
 * later elements on top.
 */
const shine = (x: number, y: number, rx = 7, ry = 16): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="#fff" opacity=".38" transform="rotate(18 ${x} ${y})"/>`
/**
 * Two wisps at x 84 and 104, rising from y 52 to 30. The place is fixed, so a thing that steams
 * has to leave that space free. White strokes need a darker ground behind them to be seen.
 */
const steam =
  '<path d="M84 52c-7-8 7-13 0-22M104 52c-7-8 7-13 0-22" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".8"/>'

/**
 * The palettes from here on are shared by reference among several drawings, so changing a colour,
 * or altering an array at run time, recolours each drawing that lists it. The order matters: the
 * gradient takes the first two, and drawings pick tones by position.
 */
const rose: Tones = ['#ffb3ba', '#ec5f73', '#b53650']
const sky: Tones = ['#bfe0ff', '#5b9fe6', '#2f66b0']
const mint: Tones = ['#c4ecd5', '#5fba8c', '#2f8260']
const night: Tones = ['#7a86a8', '#3b4566', '#222a42']
/**
 * Serves the milk tea, the greens and the headphones. The drawing named `cream` does not use it
 * and brings its own tones.
 */
const cream: Tones = ['#fffaf0', '#eeddc4', '#b99a72']
const lilac: Tones = ['#e2d4fb', '#a587e0', '#6f52ac']
const sun: Tones = ['#ffe9a8', '#f8c245', '#c98d16']
/**
 * Besides the drawing of the same name, this colours the rice, milk tea, hotpot and cake.
 */
const coffee: Tones = ['#c99a72', '#8a5a3a', '#573520']

/**
 * Within each string the order of elements is the depth: what comes first lies behind. Many
 * drawings rely on this to hide joints and cut edges, so moving an element can uncover them. The
 * key type is plain string, so a misspelt name compiles and finds nothing at run time.
 */
export const drawings: Record<string, Drawing> = {
  stirfry: {
    tones: [
      ['#e9a15c', '#b8552a', '#5fae4e'],
      ['#ff9a6b', '#d8402a', '#7cc05c'],
    ],
    // The third tone is a green here, not a darker shade. The five pieces take green, light, red,
    // green, light by `place % 3` and turn by -30, 17, 64, 111 and 158 degrees. Each is 20 by 8,
    // so adding 10 and 4 gives its centre as the pivot: the first turns about (78, 116).
    shapes: ([light, , green]) =>
      `<ellipse cx="100" cy="132" rx="76" ry="28" fill="#dfe5ee"/><ellipse cx="100" cy="127" rx="76" ry="27" fill="#fff"/><path d="M46 126c4-34 30-52 54-52s50 18 54 52c-20 18-88 18-108 0z" fill="url(#m)"/>${[[68, 112], [96, 88], [122, 116], [92, 122], [116, 96]].map(([x, y], place) => `<rect x="${x}" y="${y}" width="20" height="8" rx="4" fill="${[green, light, '#e8301c'][place % 3]}" transform="rotate(${place * 47 - 30} ${x! + 10} ${y! + 4})"/>`).join('')}${steam}`,
  },
  rice: {
    tones: [night, sky, coffee],
    // Rice and topping end at y 104 while the bowl begins at 102. Painted after them, the bowl
    // covers the flat edges without a gap. The tones reach this drawing only through the gradient.
    shapes: () =>
      `<path d="M46 104c2-26 26-40 54-40s52 14 54 40z" fill="#fffdf6"/><path d="M92 104c-2-22 10-36 28-36 18 6 32 18 34 36z" fill="#b8602e"/><circle cx="116" cy="86" r="6" fill="#f59a3c"/><circle cx="134" cy="94" r="5" fill="#6cb35f"/><circle cx="84" cy="92" r="10" fill="#6cb35f"/><path d="M38 102h124c0 28-16 46-38 52v6H76v-6c-22-6-38-24-38-52z" fill="url(#m)"/>${steam}`,
  },
  congee: {
    tones: [mint, sky, sun],
    // The spoon's handle comes first, so its lower end at (122, 94) disappears under the white
    // ellipse. The porridge ellipse is 8 narrower and 5 flatter on each side, which leaves the
    // white showing as a rim.
    shapes: ([, , dark]) =>
      `<path d="M122 94l36-40" stroke="${dark}" stroke-width="9" stroke-linecap="round"/><path d="M36 98h128c0 30-18 50-40 56v6H76v-6c-22-6-40-26-40-56z" fill="url(#m)"/><ellipse cx="100" cy="98" rx="64" ry="17" fill="#fff"/><ellipse cx="100" cy="99" rx="56" ry="12" fill="#fbefd5"/><path d="M80 97h8m14 5h8m4-7h7" stroke="#6cb35f" stroke-width="4" stroke-linecap="round"/>${steam}`,
  },
  burger: {
    tones: [['#ffcf85', '#e8933a', '#6b3a22']],
    // Stacked from the bottom up, each layer overlapping the one before. The lettuce is one curve
    // of 20 units continued by `t`, which mirrors the bend each time: six waves lead from x 40 to
    // 160. The third tone is the meat.
    shapes: ([, , meat]) =>
      `<path d="M44 136h112c0 16-8 24-22 24H66c-14 0-22-8-22-24z" fill="url(#m)"/><rect x="40" y="116" width="120" height="22" rx="11" fill="${meat}"/><path d="M46 114h108l-30 18-18-12-30 10z" fill="#ffd23c"/><rect x="46" y="104" width="108" height="11" rx="5" fill="#e8452f"/><path d="M40 102q10 10 20 0t20 0 20 0 20 0 20 0 20 0" fill="none" stroke="#6cb35f" stroke-width="9" stroke-linecap="round"/><path d="M42 98c0-30 24-48 58-48s58 18 58 48z" fill="url(#m)"/><path d="M76 72l5-2m18-6h5m16 8l5 2m-26 8h5" stroke="#fff6e0" stroke-width="4" stroke-linecap="round"/>`,
  },
  drumstick: {
    tones: [
      ['#ffc86b', '#d9822b', '#a85a18'],
      ['#f5a35c', '#bf5620', '#8a3a12'],
    ],
    // The bone starts at (112, 116), inside the meat, which is painted over it. Two circles at its
    // far end make the knuckle.
    shapes: ([, , dark]) =>
      `<path d="M112 116l30 28" stroke="#fff6e6" stroke-width="15"/><circle cx="151" cy="140" r="10" fill="#fff6e6"/><circle cx="139" cy="152" r="10" fill="#fff6e6"/><path d="M52 58c22-22 56-14 70 14 8 16 6 32 6 44l-14 14c-12 0-30 2-46-6-28-14-34-48-16-66z" fill="url(#m)"/><path d="M66 78l5-3m18-8l5 2m-14 28l5 2m18-10l3 4m-4 20l5 1" stroke="${dark}" stroke-width="4" stroke-linecap="round"/>`,
  },
  fries: {
    tones: [['#ff7d66', '#dd2f22', '#ffd257']],
    // The fries are 12 apart and turn by -10, -6, -2, 2, 6 and 10 degrees about (100, 150), which
    // fans them out evenly. Each is 76 long, so the tallest, with its top at 38, ends at 114. The
    // mouth of the carton dips to 107 in the middle, and the carton is painted later, so that end
    // stays hidden.
    shapes: ([, , potato]) =>
      `${[56, 44, 52, 38, 50, 58].map((top, place) => `<rect x="${64 + place * 12}" y="${top}" width="11" height="76" rx="2" fill="${potato}" stroke="#eaa92c" transform="rotate(${place * 4 - 10} 100 150)"/>`).join('')}<path d="M54 90q46 34 92 0l-14 70H68z" fill="url(#m)"/><circle cx="100" cy="132" r="12" fill="#fff" opacity=".85"/>`,
  },
  pizza: {
    tones: [
      ['#ffe9a0', '#ffc94d', '#d8402a'],
      ['#fff0b8', '#f8c245', '#8a5a3a'],
    ],
    // Circles of radius 62, 53 and 50 leave 9 units of crust and 3 of sauce. Six turns of 60
    // degrees repeat one slice: a cut, a topping and a herb. The topping sits about 30 degrees
    // from its cut, so it lands in the middle of the slice.
    shapes: ([, , topping]) =>
      `<circle cx="100" cy="100" r="62" fill="#dd9446"/><circle cx="100" cy="100" r="53" fill="#e2583a"/><circle cx="100" cy="100" r="50" fill="url(#m)"/>${[0, 60, 120, 180, 240, 300].map(turn => `<g transform="rotate(${turn} 100 100)"><path d="M100 100V40" stroke="#c9822f" stroke-width="1.5"/><circle cx="117" cy="70" r="8" fill="${topping}"/><circle cx="108" cy="86" r="3" fill="#5fae4e"/></g>`).join('')}`,
  },
  sushi: {
    tones: [
      ['#ffb08a', '#f7703f', '#ffe3d2'],
      ['#ffe08a', '#f5b92e', '#fff3c9'],
    ],
    // Both pieces are built around `x + 31`: rice, fish and band share that middle, which is 65
    // for the first and 135 for the second. The rice ends at y 136, where the board begins, and
    // the board's feet reach 160.
    shapes: ([, , stripe]) =>
      `<path d="M26 136h148v14h-18v10h-14v-10H58v10H44v-10H26z" fill="#c99a62"/>${[34, 104].map(x => `<rect x="${x + 3}" y="104" width="56" height="32" rx="15" fill="#fffdf6"/><path d="M${x - 2} 114c0-34 66-34 66 0-20-6-46-6-66 0z" fill="url(#m)"/><path d="M${x + 12} 108l7-14m26 13l6-10" stroke="${stripe}" stroke-width="3"/><path d="M${x + 24} 88h14v48h-14z" fill="#2f4638"/>`).join('')}`,
  },
  milktea: {
    tones: [coffee, cream, rose, mint, lilac],
    // The straw's foot at y 66 lies behind the lid, which covers 60 to 71 and is painted later.
    // The pearls keep a fixed dark brown, so they look the same with each of the five palettes.
    shapes: () =>
      `<path d="M104 66l12-38" stroke="#f2630d" stroke-width="8" stroke-linecap="round"/><path d="M64 68h72l-8 84q-1 8-9 8H81q-8 0-9-8z" fill="url(#m)"/><rect x="58" y="60" width="84" height="11" rx="5" fill="#fff"/>${[[84, 149], [98, 151], [113, 149], [90, 137], [106, 139], [119, 135]].map(([x, y]) => `<circle cx="${x}" cy="${y}" r="5" fill="#3d2618"/>`).join('')}${shine(78, 98, 4, 16)}`,
  },
  apple: {
    tones: [['#ff9a8b', '#e2413e', '#a8232c']],
    // The dip of the outline at (100, 67) meets the foot of the shared stem at (100, 68). Moving
    // the body means moving it back to that point, since stem and leaf have fixed places.
    shapes: () =>
      `<path d="M100 67c-17-15-54-8-54 30 0 34 25 63 43 63 5 0 7-2 11-2s6 2 11 2c18 0 43-29 43-63 0-38-37-45-54-30z" fill="url(#m)"/>${stem}${leaf}${shine(68, 94)}`,
  },
  orange: {
    tones: [['#ffcf70', '#f7931e', '#d06a00']],
    // The shine comes before the cut half, so it belongs to the whole fruit behind. Both circles
    // rest on 160: 108 + 52 and 130 + 30. The six segments start 3 above the centre of the half,
    // which keeps a small gap where they meet.
    shapes: ([, , dark]) =>
      `<circle cx="90" cy="108" r="52" fill="url(#m)"/><path d="M92 58c8-16 25-18 37-12-6 14-22 20-37 12z" fill="#6cb35f"/>${shine(64, 88)}<circle cx="134" cy="130" r="30" fill="${dark}"/><circle cx="134" cy="130" r="26" fill="#fff3da"/><g fill="#ffab38">${[0, 60, 120, 180, 240, 300].map(turn => `<path d="M134 127l-9-17q9-7 18 0z" transform="rotate(${turn} 134 130)"/>`).join('')}</g>`,
  },
  strawberry: {
    tones: [['#ff8f93', '#e8364b', '#a91d33']],
    // The seeds stand in rows of three, two and one, following the taper, and take their colour
    // from the group. The leaves come last because they cover the top edge of the fruit. They end
    // at y 80, just above the highest seed at 84.
    shapes: () =>
      `<path d="M100 161c-32-12-54-46-50-72 3-19 26-23 50-23s47 4 50 23c4 26-18 60-50 72z" fill="url(#m)"/><g fill="#ffe08a">${[[76, 92], [100, 88], [124, 92], [86, 112], [114, 112], [100, 132]].map(([x, y]) => `<ellipse cx="${x}" cy="${y}" rx="2.6" ry="4"/>`).join('')}</g><path d="M100 44l8 14 20-6-8 18 14 8-34 2-34-2 14-8-8-18 20 6z" fill="#63ad57"/>`,
  },
  mango: {
    tones: [['#ffd65c', '#f79a2d', '#d86a20']],
    // The skin's top at (106, 50) is where the shared leaf begins. The second path lays a red
    // blush over the lower side. `shine` takes its radii by position, so 7 is repeated here to
    // reach the height of 18.
    shapes: () =>
      `<path d="M52 128c-14-34 12-76 54-78 34-1 54 26 46 60-7 32-36 50-64 47-18-2-30-13-36-29z" fill="url(#m)"/><path d="M62 138c30 8 66-4 80-38 0 34-26 54-54 52-11-1-20-6-26-14z" fill="#ee6c4d" opacity=".4"/>${leaf}${shine(80, 86, 7, 18)}`,
  },
  avocado: {
    tones: [['#6f9a48', '#3f6b2e', '#2a4a1e']],
    // Skin, flesh and stone are nested by paint order. The flesh runs from y 49 to 150 inside a
    // skin from 38 to 160, which leaves a rind of about ten units. With no value to insert, a
    // plain string is enough.
    shapes: () =>
      '<path d="M100 38c25 0 29 27 37 47 9 22 15 32 9 49-7 18-26 26-46 26s-39-8-46-26c-6-17 0-27 9-49 8-20 12-47 37-47z" fill="url(#m)"/><path d="M100 49c17 0 20 22 27 41 8 20 13 27 8 41-5 13-19 19-35 19s-30-6-35-19c-5-14 0-21 8-41 7-19 10-41 27-41z" fill="#eff3b2"/><circle cx="100" cy="120" r="21" fill="#96602f"/><circle cx="93" cy="112" r="6" fill="#fff" opacity=".35"/>',
  },
  egg: {
    tones: [['#fff0df', '#eabf98', '#b98455']],
    // The tray is painted over the eggs from y 112 down, so they seem to sit in it. In the group
    // the middle egg comes last and overlaps its neighbours. A quarter-opaque white strip lightens
    // the tray's rim without needing another tone.
    shapes: ([, , dark]) =>
      `<g fill="url(#m)"><ellipse cx="66" cy="104" rx="22" ry="30"/><ellipse cx="134" cy="104" rx="22" ry="30"/><ellipse cx="100" cy="98" rx="24" ry="33"/></g>${shine(92, 84, 5, 10)}<path d="M34 112h132l-12 48H46z" fill="${dark}"/><path d="M34 112h132l-3 12H37z" fill="#fff" opacity=".25"/>`,
  },
  fish: {
    tones: [['#cfe3ee', '#7fa9c2', '#4b758f']],
    // Tail and fin come first, so the body covers where they join. The pale belly repeats the
    // lower curve of the body number for number; change one and the other must follow, or the
    // belly spills over the outline.
    shapes: ([, , dark]) =>
      `<path d="M132 106l38-30c-6 20-6 40 0 60z" fill="${dark}"/><path d="M82 74c10-18 30-20 42-16l-6 24z" fill="${dark}"/><path d="M28 108c18-34 76-50 116-2-40 46-98 36-116 2z" fill="url(#m)"/><path d="M28 108c30 16 80 20 116-2-40 46-98 36-116 2z" fill="#fff" opacity=".45"/><circle cx="54" cy="100" r="5" fill="#27384a"/><path d="M76 86c8 12 8 28 0 40M96 84c7 12 7 30 0 42" stroke="${dark}" stroke-width="3" fill="none" opacity=".6"/>`,
  },
  milk: {
    tones: [sky, mint],
    // The middle tone is used directly for the slanted top and the dot, besides its part in the
    // gradient. The faint strip on the right follows the wave, so that it shades both the white
    // and the coloured part of that side.
    shapes: ([, middle, dark]) =>
      `<path d="M66 72l14-26h42l14 26z" fill="${middle}"/><path d="M78 34h46v14H78z" fill="${dark}"/><path d="M64 72h74v88H64z" fill="#fff"/><path d="M64 112c18-12 28 12 46 2 12-7 18-6 28-2v48H64z" fill="url(#m)"/><path d="M122 72h16v88h-16z" fill="${dark}" opacity=".12"/><circle cx="92" cy="92" r="9" fill="${middle}"/>`,
  },

  tea: {
    tones: [mint],
    // The half-opaque band starts from the same rim as the white cup, from x 42 to 146. The
    // ellipse of tea has a radius of 52, which is just that width, and hides the flat upper edge.
    // Change these three together.
    shapes: ([, middle, dark]) =>
      `${steam}<path d="M42 76h104c0 44-16 74-52 74S42 120 42 76z" fill="#fff"/><path d="M42 76h104c0 8-1 16-3 23-30 10-68 10-98 0-2-7-3-15-3-23z" fill="url(#m)" opacity=".5"/><path d="M145 88c22-6 28 30-8 34" stroke="#fff" stroke-width="9" fill="none"/><ellipse cx="94" cy="76" rx="52" ry="9" fill="${middle}"/><path d="M78 76c8-8 22-6 28 0-8 7-20 7-28 0z" fill="${dark}"/><path d="M50 152h90l-10 8H60z" fill="#e3eee7"/>`,
  },
  coffee: {
    tones: [coffee],
    // The bean on the label turns about its own centre, (100, 106), and so stays in the middle of
    // the label. Its crease is drawn in the light tone to show against the dark. The two loose
    // beans take their fill from the group.
    shapes: ([light, , dark]) =>
      `<path d="M62 48h76l8 112H54z" fill="url(#m)"/><path d="M60 40h80v14H60z" fill="${dark}"/><path d="M70 80h60v52H70z" fill="#fff6ea"/><ellipse cx="100" cy="106" rx="13" ry="18" fill="${dark}" transform="rotate(28 100 106)"/><path d="M92 120c10-8 4-18 16-28" stroke="${light}" stroke-width="3" fill="none"/><g fill="${dark}"><ellipse cx="152" cy="152" rx="11" ry="8"/><ellipse cx="46" cy="154" rx="9" ry="7"/></g>`,
  },
  juice: {
    tones: [['#ffdc7a', '#f7a325', '#cf7208']],
    // The label is 72 wide, as the bottle is between y 98 and 150, so it may move only within that
    // stretch without sticking out. The shine ends at y 100, just above the label at 104.
    shapes: ([, , dark]) =>
      `<path d="M84 34h32v16H84z" fill="${dark}"/><path d="M86 50h28v12c0 10 22 14 22 36v52c0 6-4 10-10 10H74c-6 0-10-4-10-10V98c0-22 22-26 22-36z" fill="url(#m)"/><path d="M64 104h72v34H64z" fill="#fff"/><circle cx="100" cy="121" r="11" fill="#f9b233"/><path d="M100 110c2-7 9-9 15-7-2 6-8 9-15 7z" fill="#6cb35f"/>${shine(77, 88, 4, 12)}`,
  },
  nuts: {
    tones: [['#e8b77d', '#b97a3f', '#7b4a21']],
    // The nuts and their ribs reach below y 102, where the bowl begins and hides them, so the bowl
    // has to follow. The tinted band repeats the rim of the white bowl, from x 38 to 162.
    shapes: ([light, , dark]) =>
      `<g fill="url(#m)"><path d="M66 108c-8-24 4-44 18-50 12 12 16 36 4 52z"/><path d="M92 104c-6-26 8-48 24-54 12 14 14 42 0 56z"/><path d="M124 108c-2-20 12-36 28-38 4 18-4 34-16 42z"/></g><path d="M82 66c2 12 2 26-2 40M114 60c2 14 0 30-4 44" stroke="${dark}" stroke-width="2.5" fill="none" opacity=".5"/><path d="M38 102h124c0 32-20 58-62 58s-62-26-62-58z" fill="#fff"/><path d="M38 102h124c0 5 0 9-1 13H39c-1-4-1-8-1-13z" fill="${light}" opacity=".6"/>`,
  },
  cookie: {
    tones: [['#f3cf95', '#d79a52', '#8a5628']],
    // The cookie behind is the dark tone at just over half strength, which sets it back without
    // another colour. The six chips lie inside the thin ring of radius 42: the one at (98, 140)
    // reaches about 38 from the centre.
    shapes: ([, , dark]) =>
      `<circle cx="124" cy="92" r="42" fill="${dark}" opacity=".55"/><circle cx="88" cy="110" r="50" fill="url(#m)"/><circle cx="88" cy="110" r="42" fill="none" stroke="#fff" stroke-width="2" opacity=".35"/><g fill="${dark}"><circle cx="70" cy="92" r="7"/><circle cx="102" cy="86" r="6"/><circle cx="112" cy="114" r="7"/><circle cx="84" cy="118" r="6"/><circle cx="64" cy="128" r="5"/><circle cx="98" cy="140" r="6"/></g>`,
  },
  chocolate: {
    tones: [['#8a5a44', '#5a3425', '#3a1f15']],
    // The coordinates are those of an upright bar; the group tilts everything by 10 degrees at
    // once. Each `x` draws two squares, one per row, making six. The torn edge takes eleven steps
    // of 8, or 88 units, the width of the wrapper from 56 to 144.
    shapes: ([light]) =>
      `<g transform="rotate(10 100 100)"><path d="M60 40h80v64H60z" fill="url(#m)"/><g fill="${light}" opacity=".75">${[64, 91, 118].map(x => `<path d="M${x} 44h18v24h-18zM${x} 74h18v24h-18z"/>`).join('')}</g><path d="M56 100l8 6 8-6 8 6 8-6 8 6 8-6 8 6 8-6 8 6 8-6 8 6v56H56z" fill="#c8463f"/><path d="M56 122h88v18H56z" fill="#f6d9a8"/></g>`,
  },
  honey: {
    tones: [['#ffd766', '#ee9d1c', '#b46a08']],
    // The dipper goes in first, so jar and neck cover its lower end. The lid follows the neck and
    // overlaps it from y 62 to 66. Both hexagons are centred on (100, 112), which keeps the border
    // between them even.
    shapes: ([, , dark]) =>
      `<path d="M128 30l8 4-26 50-8-4z" fill="#b98146"/><path d="M58 62h84v10H58z" fill="#fff" opacity=".8"/><path d="M56 72h88c10 14 10 74 0 88H56c-10-14-10-74 0-88z" fill="url(#m)"/><path d="M60 46h80v20H60z" fill="${dark}"/><path d="M100 88l22 12v24l-22 12-22-12v-24z" fill="#fff3cf"/><path d="M100 98l13 7v14l-13 7-13-7v-14z" fill="#f2ac2e"/>${shine(62, 100, 4, 18)}`,
  },
  hotpot: {
    tones: [coffee, night],
    // One bar makes both handles: it runs from x 22 to 178, and the pot hides all but 12 units at
    // each end. The pale half of the soup follows the edge of the red ellipse from (100, 75) round
    // to (100, 109), so a change of that ellipse must be repeated in the path.
    shapes: ([, , dark]) =>
      `${steam}<path d="M22 104h156" stroke="${dark}" stroke-width="10" stroke-linecap="round"/><path d="M34 92h132v30c0 24-16 38-40 38H74c-24 0-40-14-40-38z" fill="url(#m)"/><ellipse cx="100" cy="92" rx="66" ry="22" fill="${dark}"/><ellipse cx="100" cy="92" rx="59" ry="17" fill="#e2413e"/><path d="M100 75c-18 12 18 22 0 34 34 0 59-8 59-17s-25-17-59-17z" fill="#fff1d0"/><path d="M60 90l14-4M70 99l12 1" stroke="#ffb24a" stroke-width="5" stroke-linecap="round"/><circle cx="126" cy="88" r="5" fill="#6cb35f"/><circle cx="138" cy="96" r="4" fill="#b99a72"/>`,
  },
  dumplings: {
    tones: [['#f3d9a4', '#d9a85c', '#a8703f']],
    // Each dumpling is drawn around the middle of its base and then moved into place. Only `place`
    // 0 is falsy, so the first, at x 100, stands at y 100 and the others at 112. Being first, it
    // also lies behind them.
    shapes: ([, , dark]) =>
      `${steam}${[100, 68, 132].map((x, place) => `<path transform="translate(${x} ${place ? 112 : 100})" d="M-26 0c0-20 14-28 26-38 12 10 26 18 26 38zM0-36l-9 18M0-36l9 18" fill="#fffaf0" stroke="#e6d2b0" stroke-width="3" stroke-linejoin="round"/>`).join('')}<rect x="32" y="108" width="136" height="52" rx="14" fill="url(#m)"/><path d="M32 122h136M32 146h136" stroke="${dark}" stroke-width="3" opacity=".5"/>`,
  },
  skewers: {
    tones: [['#f0a35c', '#b5562b', '#7d3a1d']],
    // The pivot at y 190 lies below the picture's ground, so a turn of 18 degrees moves the tip by
    // about 48 units sideways but the foot at y 158 by only 10. That spreads one upright skewer
    // into a fan of three.
    shapes: ([, , dark]) =>
      [-18, 0, 18].map(angle => `<g transform="rotate(${angle} 100 190)"><path d="M100 34v124" stroke="#d9a85c" stroke-width="4" stroke-linecap="round"/><rect x="86" y="46" width="28" height="24" rx="9" fill="url(#m)"/><rect x="88" y="72" width="24" height="14" rx="5" fill="#6cb35f"/><rect x="86" y="88" width="28" height="26" rx="9" fill="url(#m)"/><path d="M92 55l14 4M92 99l14 4" stroke="${dark}" stroke-width="3" stroke-linecap="round"/></g>`).join(''),
  },
  greens: {
    tones: [sky, cream],
    // The bowl's rim at y 106 cuts off the circles, which reach down to 118, so the bowl comes
    // last. Only the bowl takes the chosen tones.
    shapes: () =>
      `<g fill="#6cb35f"><circle cx="62" cy="96" r="22"/><circle cx="100" cy="82" r="27"/><circle cx="138" cy="96" r="22"/></g><g fill="#9bd27f"><circle cx="80" cy="98" r="17"/><circle cx="120" cy="96" r="18"/></g><g fill="#e2413e"><circle cx="100" cy="98" r="9"/><circle cx="128" cy="78" r="7"/></g><path d="M30 106h140c-4 34-28 54-70 54s-66-20-70-54z" fill="url(#m)"/>`,
  },
  cake: {
    tones: [rose, coffee],
    // Four drips of 27 units make up the 108 of the cake's width, so the icing ends flush at both
    // sides. A wider cake needs wider drips or more of them.
    shapes: () =>
      `<ellipse cx="100" cy="154" rx="70" ry="9" fill="#fff"/><rect x="46" y="86" width="108" height="68" rx="10" fill="url(#m)"/><path d="M46 128h108" stroke="#fffaf0" stroke-width="7"/><path d="M46 100V90q0-12 12-12h84q12 0 12 12v10q-13 16-27 0-13 16-27 0-13 16-27 0-13 16-27 0z" fill="#fffaf0"/><circle cx="100" cy="68" r="13" fill="#e2413e"/><path d="M100 56q2-12 12-15" stroke="#6cb35f" stroke-width="4" fill="none" stroke-linecap="round"/>`,
  },
  noodles: {
    tones: [rose],
    // The chopsticks end near y 103, inside the ellipse of broth that is painted over them. The
    // bowl then covers whatever lies below y 94, including the lower part of the egg.
    shapes: ([, , dark]) =>
      `${steam}<path d="M148 30l6 3-40 70-6-3zM162 38l5 4-46 64-5-4z" fill="#a8703f"/><ellipse cx="98" cy="94" rx="60" ry="16" fill="#ffe3a3"/><path d="M52 94c14-14 26 8 40-4s24 8 40-2" stroke="#f0b64c" stroke-width="6" fill="none"/><circle cx="78" cy="90" r="12" fill="#fff"/><circle cx="78" cy="90" r="6" fill="#f79a2d"/><path d="M36 94h124c0 36-20 60-44 62H80c-24-2-44-26-44-62z" fill="url(#m)"/><path d="M72 154h52v7H72z" fill="${dark}"/><path d="M42 108h112" stroke="#fff" stroke-width="4" opacity=".6"/>`,
  },

  shirt: {
    tones: [['#ffffff', '#dfe8f1', '#9db0c4'], sky],
    // The collar's stroke follows the neckline of the shirt in the opposite direction, with the
    // same numbers. The seams at x 66 and 134 lie on the sides of the body and help to outline the
    // near-white version.
    shapes: ([, , dark]) =>
      `<path d="M74 44l-42 22 16 36 18-8v66h68V94l18 8 16-36-42-22c-6 16-46 16-52 0z" fill="url(#m)"/><path d="M74 44c6 16 46 16 52 0" stroke="${dark}" stroke-width="5" fill="none"/><path d="M66 94v66M134 94v66" stroke="${dark}" stroke-width="2" opacity=".5"/><circle cx="116" cy="86" r="5" fill="#f2785c"/>`,
  },
  hoodie: {
    tones: [['#f3e6d2', '#d9c2a0', '#a1855d'], mint],
    // The hood lies over the shoulders and its light lining over the hood, so the opening looks
    // hollow. The pocket is the dark tone at 30 percent, which lets the body's gradient show
    // through.
    shapes: ([light, , dark]) =>
      `<path d="M68 56l-30 18-12 72 20 5 16-46v55h76v-55l16 46 20-5-12-72-30-18z" fill="url(#m)"/><path d="M66 58c0-26 68-26 68 0-10 18-58 18-68 0z" fill="${dark}"/><path d="M74 56c4-16 48-16 52 0-8 10-44 10-52 0z" fill="${light}"/><path d="M78 118h44l8 26H70z" fill="${dark}" opacity=".3"/><path d="M92 68v22M108 68v22" stroke="#fff" stroke-width="3"/>`,
  },
  shoe: {
    tones: [['#ffc08a', '#f4763b', '#bb4617'], ['#ffffff', '#dfe4ea', '#97a3b0']],
    // The sole covers the lower edge of the upper, from y 138 to 160. Its white is fixed, so the
    // dark line at y 148 is what gives it shape in the pale version.
    shapes: ([, , dark]) =>
      `<path d="M30 138c-2-26 2-46 8-56 10 9 24 9 34-2 14 24 38 36 66 39 20 2 32 10 32 23z" fill="url(#m)"/><path d="M28 138h144c2 16-6 22-18 22H44c-12 0-18-8-16-22z" fill="#fff"/><path d="M28 148h143" stroke="${dark}" stroke-width="3" opacity=".5"/><path d="M80 100l12-12M94 109l12-12M108 116l10-12" stroke="#fff" stroke-width="5" stroke-linecap="round"/><path d="M44 128c20-4 44 0 60-20" stroke="${dark}" stroke-width="6" stroke-linecap="round" fill="none" opacity=".7"/>`,
  },
  backpack: {
    tones: [night, mint],
    // The side straps are 8 wide and straddle the edges of the bag at x 52 and 148. The zip's pull
    // starts on the light line at y 118, so the two move together.
    shapes: ([light, , dark]) =>
      `<path d="M80 50c0-24 40-24 40 0" stroke="${dark}" stroke-width="8" fill="none"/><path d="M52 84c0-54 96-54 96 0v64c0 8-4 12-12 12H64c-8 0-12-4-12-12z" fill="url(#m)"/><path d="M66 108h68v38c0 5-3 8-8 8H74c-5 0-8-3-8-8z" fill="${dark}"/><path d="M66 118h68" stroke="${light}" stroke-width="3"/><path d="M70 78h60" stroke="${dark}" stroke-width="4"/><path d="M98 118h6v12h-6z" fill="#f7b955"/><path d="M46 100h8v44h-8zM146 100h8v44h-8z" fill="${dark}"/>`,
  },
  handbag: {
    tones: [['#e0a472', '#b26a38', '#7b4220']],
    // The handle ends at (70, 88) and (130, 88), behind the bag, whose top is at 82. The two tabs
    // are centred on the same x values, so the handle seems to pass through them. The stitching
    // alternates 5 units of line with 4 of gap.
    shapes: ([, , dark]) =>
      `<path d="M70 88c0-62 60-62 60 0" stroke="${dark}" stroke-width="7" fill="none"/><path d="M46 82h108l12 70c1 5-2 8-7 8H41c-5 0-8-3-7-8z" fill="url(#m)"/><path d="M44 92h112" stroke="#fff" stroke-width="2" stroke-dasharray="5 4" opacity=".7"/><circle cx="100" cy="108" r="8" fill="#f5d08a"/><path d="M66 82h8v16h-8zM126 82h8v16h-8z" fill="#f5d08a"/>`,
  },
  suitcase: {
    tones: [sky, ['#f7c9c3', '#e0867c', '#a9544c']],
    // The handle reaches 4 units below the top of the case, which hides its ends. Ribs and wheels
    // are placed evenly about x 100, the middle of the case.
    shapes: ([, , dark]) =>
      `<path d="M82 56V28h36v28" stroke="#8b97a6" stroke-width="6" fill="none"/><rect x="54" y="52" width="92" height="100" rx="14" fill="url(#m)"/><path d="M74 54v96M100 54v96M126 54v96" stroke="${dark}" stroke-width="4" opacity=".45"/><path d="M86 66h28v8H86z" fill="#fff"/><circle cx="70" cy="155" r="6" fill="#3d4654"/><circle cx="130" cy="155" r="6" fill="#3d4654"/>`,
  },
  cap: {
    tones: [['#8fb4d9', '#44719f', '#284a70']],
    // The brim follows the crown and covers part of its lower edge. The seams start at (94, 62),
    // beneath the button, which hides where they meet.
    shapes: ([, , dark]) =>
      `<path d="M40 124c-4-80 104-84 108-4z" fill="url(#m)"/><path d="M94 62c-6 20-8 40-6 60M94 62c20 14 30 36 32 58" stroke="${dark}" stroke-width="3" fill="none" opacity=".6"/><path d="M60 124c36-14 94-10 118 14 2 8-4 10-10 8-34-14-70-14-104-8z" fill="${dark}"/><circle cx="95" cy="60" r="6" fill="${dark}"/>`,
  },

  mug: {
    tones: [['#f4dcc2', '#d0a27a', '#94663f'], ['#d7ebf2', '#8fbfd2', '#4c8299']],
    // Both ends of the handle lie within the body and are painted over. The rim's radius of 45 is
    // half the body's top width of 90, so the ellipse closes it exactly; the drink is a smaller
    // ellipse inside it.
    shapes: ([, , dark]) =>
      `${steam}<path d="M134 84c38-6 38 50-4 48" stroke="${dark}" stroke-width="11" fill="none"/><path d="M50 66h90l-5 78c-1 10-8 16-18 16H73c-10 0-17-6-18-16z" fill="url(#m)"/><ellipse cx="95" cy="66" rx="45" ry="9" fill="${dark}"/><ellipse cx="95" cy="68" rx="37" ry="6" fill="#6a4026"/><path d="M53 112c24 12 60 12 84 0l-2 22c-22 10-58 10-80 0z" fill="#fff" opacity=".5"/>${shine(66, 92, 4, 12)}`,
  },
  pan: {
    tones: [['#5d6678', '#39404f', '#232834']],
    // The handle begins about 43 units from the centre of the pan, well within its radius of 58,
    // so no joint is seen. Radii of 58 and 47 leave a rim of 11.
    shapes: ([, , dark]) =>
      `<path d="M124 118l42 38" stroke="#b97a4a" stroke-width="14" stroke-linecap="round"/><circle cx="88" cy="94" r="58" fill="url(#m)"/><circle cx="88" cy="94" r="47" fill="${dark}"/><path d="M60 92c-4-24 22-28 34-22 16-6 32 8 24 24 2 18-20 24-30 18-14 6-26-4-28-20z" fill="#fff"/><circle cx="90" cy="92" r="13" fill="#f9b233"/><circle cx="86" cy="88" r="4" fill="#fff" opacity=".6"/>`,
  },
  lamp: {
    tones: [['#fff7dd', '#f5cf6b', '#3e4a5e']],
    // The beam comes first and is translucent, so the arm and shade stand in front of it. The
    // circle at (144, 92) covers the elbow of the arm. The dark tone is a separate blue-grey for
    // the metal parts, not a shade of the yellow.
    shapes: ([, , dark]) =>
      `<path d="M64 92L28 156h96L98 92z" fill="#fff2b8" opacity=".75"/><path d="M118 154l26-62-44-36" stroke="${dark}" stroke-width="7" stroke-linejoin="round" fill="none"/><circle cx="144" cy="92" r="7" fill="${dark}"/><path d="M62 94c-2-34 20-52 44-48l10 24z" fill="url(#m)"/><path d="M90 152h56v8H90z" fill="${dark}"/>`,
  },
  plant: {
    tones: [['#8fd08a', '#3f9a5b', '#236b3c']],
    // The three stems share one root at (100, 122). The pot's rim, from y 112 to 124, is painted
    // over it, so they seem to grow out of the soil.
    shapes: ([, , dark]) =>
      `<g stroke="${dark}" stroke-width="4" fill="none"><path d="M100 122C98 90 76 78 66 72M100 122c2-36 6-56 4-78M100 122c6-24 26-36 40-38"/></g><g fill="url(#m)"><path d="M74 84C42 92 34 62 40 46c24-2 40 16 34 38z"/><path d="M104 68c-22-14-14-42 0-50 16 10 20 36 0 50z"/><path d="M130 96c-4-28 20-40 38-36 4 22-14 40-38 36z"/></g><path d="M66 118h68l-8 42H74z" fill="#d98e62"/><path d="M62 112h76v12H62z" fill="#c27447"/>`,
  },
  pillow: {
    tones: [['#d6e2c9', '#a3bb8f', '#6f8a5c'], ['#f6cfb8', '#dc9673', '#a8613f']],
    // The second chevron is the first moved down by 30. Both run from x 62 to 138 and so stay
    // centred on 100.
    shapes: ([, , dark]) =>
      `<path d="M38 50c20 8 104 8 124 0 8 4 6 10 2 18-6 22-6 52 0 74 4 8 4 14-4 18-20-8-100-8-120 0-8-4-8-10-4-18 6-22 6-52 0-74-4-8-6-14 2-18z" fill="url(#m)"/><path d="M62 76l38 28 38-28M62 106l38 28 38-28" stroke="#fff" stroke-width="4" fill="none" opacity=".6"/><path d="M44 58c18 6 94 6 112 0" stroke="${dark}" stroke-width="2" fill="none" opacity=".4"/>`,
  },
  towel: {
    tones: [sky],
    // Each towel is 36 high but only 34 above the next, so an overlap of 2 closes the seam. Going
    // up, each is 8 narrower and starts 4 further right, which keeps the pile centred. Only the
    // lowest takes the tones.
    shapes: () =>
      `<rect x="38" y="124" width="124" height="36" rx="16" fill="url(#m)"/><rect x="42" y="90" width="116" height="36" rx="16" fill="#ffd9c7"/><rect x="46" y="56" width="108" height="36" rx="16" fill="#fff"/><path d="M130 56v36M142 56v36" stroke="#8fc0ea" stroke-width="5"/><path d="M132 90v36M144 90v36" stroke="#f19f7f" stroke-width="5"/><path d="M134 124v36M146 124v36" stroke="#fff" stroke-width="5"/>`,
  },
  umbrella: {
    tones: [['#ffc7c2', '#ea6a66', '#b23f45'], lilac],
    // The stick comes first and the canopy hides its upper part. Four scallops of 37 units span
    // the canopy from x 174 back to 26. The darker panel ends in the middle two of them, from 137
    // to 63, so its lower edge has to use the same curves.
    shapes: ([, , dark]) =>
      `<path d="M100 40v100c0 22 30 22 30 2" stroke="#6b5848" stroke-width="6" stroke-linecap="round" fill="none"/><path d="M26 106c4-86 144-86 148 0-12-12-26-12-37 0-12-12-25-12-37 0-12-12-25-12-37 0-11-12-25-12-37 0z" fill="url(#m)"/><path d="M63 106c2-34 16-58 37-64 21 6 35 30 37 64-12-12-25-12-37 0-12-12-25-12-37 0z" fill="${dark}" opacity=".3"/><path d="M97 30h6v14h-6z" fill="#6b5848"/>`,
  },

  phone: {
    tones: [['#a9c8ff', '#5a7de0', '#2c3f86']],
    // The front phone overlaps the one behind. The pale wave ends in corners of radius 8, like the
    // screen, so it fills the bottom of the screen without crossing onto the frame.
    shapes: ([, , dark]) =>
      `<rect x="88" y="34" width="64" height="122" rx="12" fill="${dark}"/><rect x="94" y="42" width="22" height="34" rx="9" fill="#fff" opacity=".25"/><circle cx="105" cy="52" r="6" fill="#10182f"/><circle cx="105" cy="66" r="6" fill="#10182f"/><rect x="50" y="40" width="66" height="120" rx="12" fill="#151c30"/><rect x="54" y="45" width="58" height="110" rx="8" fill="url(#m)"/><circle cx="83" cy="104" r="21" fill="#fff" opacity=".35"/><path d="M54 122c20-16 36 12 58-6v31c0 5-3 8-8 8H62c-5 0-8-3-8-8z" fill="#fff" opacity=".5"/>`,
  },
  laptop: {
    tones: [['#cfe2ff', '#7f9fe8', '#3d4a66']],
    // The screen is inset by 6 units on each side of the lid. The wave closes along the screen's
    // bottom edge at y 126, with the same corner of 3. The base starts at y 132, exactly where the
    // lid ends.
    shapes: ([, , dark]) =>
      `<rect x="42" y="52" width="116" height="80" rx="8" fill="${dark}"/><rect x="48" y="58" width="104" height="68" rx="3" fill="url(#m)"/><path d="M48 112c24-30 44-4 58-18s26-16 46-2v31c0 2-1 3-3 3H51c-2 0-3-1-3-3z" fill="#fff" opacity=".45"/><circle cx="124" cy="76" r="9" fill="#fff" opacity=".8"/><path d="M24 132h152l-8 16c-2 5-6 6-10 6H42c-4 0-8-1-10-6z" fill="#dbe1ea"/><path d="M84 132h32l-4 6H88z" fill="#aab4c3"/>`,
  },
  watch: {
    tones: [['#6d7896', '#333c57', '#1d2438']],
    // Each half of the strap runs 10 units under the case. The coloured arc has the same radius of
    // 23 as the track beneath it; its flags choose the long way round, clockwise from the top,
    // which covers about 288 degrees, or four fifths.
    shapes: ([, , dark]) =>
      `<path d="M74 62l6-32h40l6 32zM74 130l6 32h40l6-32z" fill="#f08a5d"/><rect x="58" y="52" width="84" height="88" rx="24" fill="url(#m)"/><rect x="66" y="60" width="68" height="72" rx="17" fill="${dark}"/><circle cx="100" cy="96" r="23" fill="none" stroke="#3b4766" stroke-width="6"/><path d="M100 73a23 23 0 1 1-22 16" stroke="#6be3b1" stroke-width="6" stroke-linecap="round" fill="none"/><path d="M90 97h5l4-9 5 16 3-7h5" stroke="#ff7b88" stroke-width="3" fill="none"/><path d="M142 84h6v18h-6z" fill="${dark}"/>`,
  },
  headphones: {
    tones: [['#c6d6ee', '#7f9cc7', '#46618c'], cream],
    // Left and right mirror each other about x 100: the outer shell runs from 30 to 54 on one side
    // and from 146 to 170 on the other. A shift on one side needs the opposite shift on the other.
    // The band takes the gradient as a stroke.
    shapes: ([, , dark]) =>
      `<path d="M48 118C38 22 162 22 152 118" stroke="url(#m)" stroke-width="13" fill="none"/><path d="M62 62c18-24 58-24 76 0" stroke="${dark}" stroke-width="5" fill="none" opacity=".5"/><rect x="34" y="96" width="36" height="60" rx="17" fill="${dark}"/><rect x="130" y="96" width="36" height="60" rx="17" fill="${dark}"/><rect x="30" y="100" width="24" height="52" rx="12" fill="url(#m)"/><rect x="146" y="100" width="24" height="52" rx="12" fill="url(#m)"/>`,
  },
  speaker: {
    tones: [['#ffbd9b', '#ee7752', '#a8452a'], mint],
    // The seven dotted lines are 10 apart. The first and last start 2 units further in and are 4
    // shorter, to keep clear of the rounded corners. The label follows them and covers their
    // middle.
    shapes: ([, , dark]) =>
      `<path d="M128 48c24 0 24 30 10 36" stroke="#4a4f5c" stroke-width="5" fill="none"/><rect x="60" y="42" width="80" height="118" rx="26" fill="url(#m)"/><g stroke="${dark}" stroke-width="3" stroke-dasharray="3 5" opacity=".6"><path d="M64 74h72M62 84h76M62 94h76M62 104h76M62 114h76M62 124h76M64 134h72"/></g><rect x="82" y="92" width="36" height="20" rx="5" fill="#fff"/><path d="M94 97l11 5-11 5z" fill="${dark}"/><ellipse cx="100" cy="52" rx="24" ry="5" fill="${dark}" opacity=".5"/>`,
  },
  kettle: {
    tones: [['#fbfcff', '#c8d3df', '#56647a']],
    // Handle and spout come before the body, which hides where they are attached. The lid overlaps
    // the body by 2 units at the top, and the dark base covers its lowest 12.
    shapes: ([, , dark]) =>
      `<path d="M136 62c42-6 42 76 4 82" stroke="${dark}" stroke-width="11" fill="none"/><path d="M66 112L34 70l14-8 24 26z" fill="#aebccb"/><path d="M66 58h66l12 92c1 6-2 10-8 10H62c-6 0-9-4-8-10z" fill="url(#m)"/><path d="M68 44h62l4 16H64z" fill="${dark}"/><circle cx="99" cy="38" r="7" fill="${dark}"/><path d="M52 148h94v12H52z" fill="${dark}"/><circle cx="99" cy="130" r="5" fill="#ff8a5c"/>${shine(78, 96, 5, 20)}`,
  },
  fan: {
    tones: [['#e3f5f0', '#8fd0bf', '#4e9a87']],
    // Five blades at steps of 72 degrees complete the circle. Each reaches about 44 units from the
    // hub, inside the guard of radius 50. The rings follow the blades, so the guard lies in front;
    // the hub comes last and covers where the blades meet.
    shapes: ([, , dark]) =>
      `<path d="M94 118h12v36H94z" fill="${dark}"/><path d="M62 152h76v8H62z" fill="${dark}"/><circle cx="100" cy="82" r="52" fill="#fff"/><g fill="url(#m)">${[0, 72, 144, 216, 288].map(turn => `<path d="M100 82c-4-18-2-36 14-42 12 10 6 30-14 42z" transform="rotate(${turn} 100 82)"/>`).join('')}</g><circle cx="100" cy="82" r="50" fill="none" stroke="${dark}" stroke-width="5"/><circle cx="100" cy="82" r="32" fill="none" stroke="${dark}" stroke-width="1.5" opacity=".5"/><circle cx="100" cy="82" r="9" fill="${dark}"/>`,
  },

  lipstick: {
    tones: [['#f08a97', '#c62f4b', '#8b1a33']],
    // Only the stick of colour follows the tones; case, collar and cap are fixed. The collar
    // overlaps the case by 2 units, so no gap shows between them.
    shapes: () =>
      '<path d="M64 84V58c0-12 22-22 30-20v46z" fill="url(#m)"/><path d="M60 84h38v26H60z" fill="#f1cf8d"/><path d="M54 108h50v52H54z" fill="#2f2c3a"/><path d="M60 114h7v40h-7z" fill="#fff" opacity=".2"/><path d="M118 92h40v68h-40z" fill="#2f2c3a"/><path d="M118 92h40v10h-40z" fill="#f1cf8d"/><path d="M124 108h6v46h-6z" fill="#fff" opacity=".2"/>',
  },
  perfume: {
    tones: [['#f4ecff', '#c9b2ee', '#7d62b3'], ['#eaf6ef', '#a9d3bd', '#5b9078']],
    // The liquid keeps 6 units from the glass at the sides and the bottom. It starts at y 96 while
    // the glass starts at 70, and the space between reads as the empty part of the bottle.
    shapes: ([, , dark]) =>
      `<path d="M84 34h32v24H84z" fill="${dark}"/><path d="M90 58h20v12H90z" fill="#ead7a2"/><rect x="52" y="70" width="96" height="90" rx="12" fill="#fff" opacity=".85"/><path d="M58 96h84v50c0 5-3 8-8 8H66c-5 0-8-3-8-8z" fill="url(#m)"/><rect x="78" y="104" width="44" height="30" rx="3" fill="#fff"/><path d="M86 115h28M92 123h16" stroke="${dark}" stroke-width="3"/>${shine(66, 92, 3, 14)}`,
  },
  cream: {
    tones: [['#ffffff', '#dcebf0', '#7fa8b6'], ['#fff5f3', '#f5cfc9', '#c88479']],
    // The lid overlaps the jar by 4 units, from y 96 to 100. The swirl stands on the lid's top
    // edge at y 64, and its crease uses the middle tone so that it shows on white.
    shapes: ([, middle, dark]) =>
      `<path d="M46 96h108v48c0 10-6 16-16 16H62c-10 0-16-6-16-16z" fill="url(#m)"/><rect x="42" y="64" width="116" height="36" rx="7" fill="${dark}"/><path d="M50 70h100" stroke="#fff" stroke-width="3" opacity=".4"/><path d="M70 120h60M82 132h36" stroke="${dark}" stroke-width="4" stroke-linecap="round"/><path d="M72 64c6-22 30-10 34-26 14 10 18 18 18 26z" fill="#fff"/><path d="M84 60c8-6 18-4 24-10" stroke="${middle}" stroke-width="3" fill="none"/>`,
  },
  serum: {
    tones: [['#ffe2b8', '#e9a24d', '#3c3a45']],
    // The glass pipette runs down to y 130, but the label is painted over it from 106, so only its
    // upper part shows. The label is 72 wide, like the straight part of the bottle.
    shapes: ([, , dark]) =>
      `<path d="M90 28c0-8 20-8 20 0v24H90z" fill="${dark}"/><path d="M82 50h36v20H82z" fill="#e7d2a3"/><path d="M84 70h32c2 14 20 12 20 30v50c0 6-4 10-10 10H74c-6 0-10-4-10-10v-50c0-18 18-16 20-30z" fill="url(#m)"/><path d="M98 70h4v60h-4z" fill="#fff" opacity=".6"/><path d="M64 106h72v36H64z" fill="#fff"/><path d="M76 118h48M84 128h32" stroke="${dark}" stroke-width="3"/>`,
  },
  tube: {
    tones: [['#fff1b8', '#fbc34a', '#e0812a']],
    // The eight rays form one path and start 24 units from the centre of the sun: the slanting
    // ones are offset by 17 both ways, and 17 times the square root of 2 is about 24. A larger
    // disc would need them moved outwards.
    shapes: ([, , dark]) =>
      `<path d="M58 36h84l-10 98H68z" fill="url(#m)"/><path d="M56 30h88v10H56z" fill="#fff"/><path d="M72 134h56v26H72z" fill="${dark}"/><circle cx="100" cy="80" r="15" fill="#fff"/><g stroke="#fff" stroke-width="4" stroke-linecap="round"><path d="M100 56v-5M100 104v5M76 80h-5M124 80h5M83 63l-4-4M117 63l4-4M83 97l-4 4M117 97l4 4"/></g><path d="M88 120h24" stroke="#fff" stroke-width="4"/>`,
  },
  pump: {
    tones: [mint, ['#ffd9bd', '#f2a071', '#b9683a']],
    // Nozzle, stem and collar overlap and share the dark tone, so they read as one piece. The drop
    // closes with an arc of radius 12 across 24 units, a half circle, and takes the gradient again
    // to stand out on the white label.
    shapes: ([, , dark]) =>
      `<path d="M60 38h44v10H60z" fill="${dark}"/><path d="M94 44h12v20H94z" fill="${dark}"/><path d="M80 62h40v16H80z" fill="${dark}"/><path d="M66 78h68c8 0 12 5 12 12v60c0 6-4 10-10 10H64c-6 0-10-4-10-10V90c0-7 4-12 12-12z" fill="url(#m)"/><rect x="68" y="98" width="64" height="44" rx="6" fill="#fff"/><path d="M100 106c10 10 12 16 12 20a12 12 0 0 1-24 0c0-4 2-10 12-20z" fill="url(#m)"/>`,
  },

  bear: {
    tones: [['#e6bd8f', '#c08a56', '#7c5230']],
    // Ears, arms and body precede the head within the group, so the head covers where they join.
    // The inner ears come after the group, as they would otherwise vanish under the outer ones.
    // Eyes and nose follow the muzzle for the same reason.
    shapes: ([light, , dark]) =>
      `<g fill="url(#m)"><ellipse cx="100" cy="134" rx="38" ry="27"/><circle cx="60" cy="48" r="17"/><circle cx="140" cy="48" r="17"/><ellipse cx="62" cy="128" rx="14" ry="18"/><ellipse cx="138" cy="128" rx="14" ry="18"/><circle cx="100" cy="78" r="47"/></g><circle cx="60" cy="48" r="8" fill="${light}"/><circle cx="140" cy="48" r="8" fill="${light}"/><ellipse cx="100" cy="92" rx="20" ry="16" fill="#fbe8d0"/><g fill="${dark}"><circle cx="82" cy="72" r="5"/><circle cx="118" cy="72" r="5"/><ellipse cx="100" cy="86" rx="7" ry="5"/></g><path d="M76 118l24 8 24-8v18l-24-8-24 8z" fill="#ea6a66"/>`,
  },
  blocks: {
    tones: [sun],
    // The three blocks are 52 wide. The upper one, from x 74 to 126, spans the gap of 12 between
    // the lower two and rests 20 units on each. It alone takes the gradient; the other colours are
    // fixed.
    shapes: () =>
      '<path d="M42 108h52v52H42z" fill="#5b9fe6"/><path d="M106 108h52v52h-52z" fill="#ec6a5e"/><path d="M74 56h52v52H74z" fill="url(#m)"/><path d="M74 56l26-26 26 26z" fill="#5fba8c"/><g fill="#fff"><circle cx="68" cy="134" r="13"/><path d="M132 120l4 9 10 1-7 7 2 10-9-5-9 5 2-10-7-7 10-1z"/><path d="M90 72h20v20H90z"/></g>',
  },
  duck: {
    tones: [['#ffe78a', '#fbc02d', '#e08a12']],
    // The water comes last and covers the bottom of the body, which reaches y 150, so the duck
    // seems to float. Body and head each take the gradient, while the beak keeps its own orange.
    shapes: ([, , dark]) =>
      `<path d="M40 104c18 10 34 4 40-6 10 6 58-6 82 2-2 36-28 50-60 50-36 0-60-16-62-46z" fill="url(#m)"/><circle cx="82" cy="72" r="34" fill="url(#m)"/><path d="M52 72c-18-4-26 4-26 10 8 8 20 8 30 4z" fill="#f0743c"/><circle cx="74" cy="64" r="5" fill="#2c2c36"/><path d="M98 112c18 16 40 8 48-6-16 2-32 0-48 6z" fill="${dark}" opacity=".6"/><path d="M22 146c14-8 24 6 38 0s24 6 40 0 26 6 40 0 24 6 38 0v14H22z" fill="#a5dcf5"/>`,
  },
  bottle: {
    tones: [['#ffe3e8', '#f6a9b8', '#d1677e']],
    // The milk is painted over the glass from y 108 down. The marks follow, 14 apart and
    // alternately 14 and 10 long, so they stay visible above and below the surface.
    shapes: ([, middle, dark]) =>
      `<path d="M88 56c0-10 6-12 6-20 0-8 12-8 12 0 0 8 6 10 6 20z" fill="#f3c79b"/><path d="M72 56h56v18H72z" fill="${dark}"/><path d="M70 74h60c8 8 8 18 6 26s-2 16 0 26v22c0 8-4 12-12 12H76c-8 0-12-4-12-12v-22c2-10 2-18 0-26s-2-18 6-26z" fill="#fff" opacity=".9"/><path d="M65 108h70c0 6 0 12 1 18v20c0 7-4 10-10 10H74c-6 0-10-3-10-10v-20c1-6 1-12 1-18z" fill="url(#m)"/><path d="M114 92h14M118 106h10M114 120h14M118 134h10" stroke="${middle}" stroke-width="3"/>`,
  },
  book: {
    tones: [['#8d9ff0', '#4b56b8', '#2d3479']],
    // The spine repeats the left edge of the cover, so both curves must change together. The moon
    // is made of two arcs between the same points: a long one of radius 26 and a short one of
    // radius 21 that hollows it out.
    shapes: ([, , dark]) =>
      `<path d="M44 142h112v18H50c-8 0-8-18-6-18z" fill="#fff"/><path d="M46 142h110v4H46z" fill="#e46b5c"/><path d="M60 36h90v104H60c-8 0-12 4-12 8V48c0-8 4-12 12-12z" fill="url(#m)"/><path d="M60 36h6v104h-6c-8 0-12 4-12 8V48c0-8 4-12 12-12z" fill="${dark}"/><path d="M118 60a26 26 0 1 0 12 34 21 21 0 0 1-12-34z" fill="#ffe28a"/><g fill="#fff"><circle cx="126" cy="54" r="2.5"/><circle cx="84" cy="56" r="2"/><circle cx="136" cy="76" r="2"/></g>`,
  },

  ball: {
    tones: [['#ffb066', '#e8722a', '#a9460f']],
    // The straight seams are 116 long, twice the radius of 58, and end on the ball's edge. The
    // curved ones mirror each other about x 100.
    shapes: () =>
      `<circle cx="100" cy="102" r="58" fill="url(#m)"/><path d="M42 102h116M100 44v116M60 60c24 22 24 62 0 84M140 60c-24 22-24 62 0 84" stroke="#4a2a1a" stroke-width="4" fill="none"/>${shine(76, 70, 7, 14)}`,
  },
  racket: {
    tones: [['#9fe0d0', '#2fa58c', '#176a5a']],
    // Racket and shuttlecock turn in separate groups, so each can be moved alone. The strings lie
    // between the pale face and the frame, whose stroke of 7 is painted after them to finish the
    // edge.
    shapes: ([, , dark]) =>
      `<g transform="rotate(32 100 100)"><ellipse cx="100" cy="66" rx="36" ry="46" fill="#fff" opacity=".7"/><path d="M76 34v66M88 24v86M100 20v92M112 24v86M124 34v66M66 50h68M64 64h72M66 78h68M72 92h56" stroke="#b9c8cf" stroke-width="1.6"/><ellipse cx="100" cy="66" rx="36" ry="46" fill="none" stroke="url(#m)" stroke-width="7"/><path d="M97 112h6v30h-6z" fill="#55606e"/><path d="M94 138h12v40H94z" fill="${dark}"/></g><g transform="rotate(30 148 140)"><path d="M134 116h28l-8 26h-12z" fill="#fff"/><path d="M136 122h24M139 130h18" stroke="#b9c8cf" stroke-width="2"/><path d="M141 142h14v6a7 7 0 0 1-14 0z" fill="#ee6a5b"/></g>`,
  },
  dumbbell: {
    tones: [lilac, mint],
    // Drawn level and then tilted as a whole by -18 degrees. The weights mirror each other about x
    // 100 and hide the ends of the bar, which runs from 60 to 140.
    shapes: ([, , dark]) =>
      `<g transform="rotate(-18 100 112)"><path d="M60 104h80v16H60z" fill="#8e99a8"/><rect x="34" y="78" width="34" height="68" rx="10" fill="url(#m)"/><rect x="132" y="78" width="34" height="68" rx="10" fill="url(#m)"/><rect x="24" y="92" width="14" height="40" rx="6" fill="${dark}"/><rect x="162" y="92" width="14" height="40" rx="6" fill="${dark}"/><path d="M44 88v48M142 88v48" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".4"/></g>`,
  },
  mat: {
    tones: [['#d3c4f3', '#9a7fd1', '#5f4799']],
    // The spiral is one path of three arcs whose radii shrink from 26 to 20 to 13, each starting
    // where the last one ended. The straps are 64 high, twice the radius of 32 at the end of the
    // roll.
    shapes: ([light, , dark]) =>
      `<g transform="rotate(-24 100 104)"><path d="M62 70h88a32 32 0 0 1 0 64H62z" fill="url(#m)"/><path d="M62 122h96c-3 7-8 12-16 12H62z" fill="${dark}" opacity=".35"/><circle cx="62" cy="102" r="32" fill="${light}"/><path d="M62 76a26 26 0 1 0 26 26 20 20 0 1 0-20 18 13 13 0 1 0-6-24" stroke="${dark}" stroke-width="5" fill="none"/><path d="M104 70h9v64h-9zM136 70h9v64h-9z" fill="${dark}"/></g>`,
  },
  tent: {
    tones: [['#ffcf8f', '#ee8f3d', '#b45f1b']],
    // The tree stands behind, so it comes first. The shaded side starts at the same peak and ends
    // at the same right corner as the tent, (164, 160). The open flap lies on the left edge of the
    // doorway and shares its top.
    shapes: ([, , dark]) =>
      `<path d="M152 72l20 46h-14l16 40h-44l16-40h-14z" fill="#5c9c6b"/><path d="M92 46L20 160h144z" fill="url(#m)"/><path d="M92 46l72 114h-40z" fill="${dark}" opacity=".55"/><path d="M92 82l-26 78h52z" fill="#4a3426"/><path d="M92 82l-26 78h16z" fill="#ffe2b6"/><circle cx="40" cy="52" r="13" fill="#fff" opacity=".8"/>`,
  },
  flask: {
    tones: [['#a7c9c4', '#4f8d88', '#2b5c59'], ['#ffc3b0', '#ee7c5f', '#ad4a32']],
    // The dark band at the foot repeats the lower corners of the body, both ending at y 160, so
    // that it does not stick out. The drop ends in a half circle: radius 11 across 22 units.
    shapes: ([, , dark]) =>
      `<path d="M80 34h40c4 0 6 2 6 6v20H74V40c0-4 2-6 6-6z" fill="${dark}"/><path d="M70 60h60v10H70z" fill="#e5eaee"/><path d="M68 70h64c4 6 6 12 6 20v58c0 8-4 12-12 12H74c-8 0-12-4-12-12V90c0-8 2-14 6-20z" fill="url(#m)"/><path d="M62 138h76v10c0 8-4 12-12 12H74c-8 0-12-4-12-12z" fill="${dark}"/><path d="M100 94c9 9 11 14 11 18a11 11 0 0 1-22 0c0-4 2-9 11-18z" fill="#fff" opacity=".85"/>${shine(74, 98, 4, 18)}`,
  },
}
