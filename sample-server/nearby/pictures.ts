/*
 * Draws a shop's front as an SVG: wall, floor, striped awning and a drawing in the window. The
 * colours are chosen by the id without its view, which gives the logo and the wide picture the
 * same ones.
 */
import { drawings } from '../pictures/drawings.ts'
import { choose, gradient, svg } from '../pictures/paper.ts'
import { things } from '../pictures/scenery.ts'

const facades = [
  ['#d9483b', '#ffe9d6'],
  ['#2f8260', '#e8f4e4'],
  ['#c9822a', '#fff3d6'],
  ['#3b5b8c', '#e6eef9'],
  ['#a04d78', '#fdeaf1'],
] as const

const stripe = (place: number, fill: string): string => `<path d="M${place * 40} 0h40v34a20 16 0 0 1-40 0z" fill="${fill}"/>`

/**
 * Stripes are 40 wide: 5 fill the logo's 200 and 11 the wide 440. Both counts are odd, so the
 * awning begins and ends in the shop's colour.
 */
const awning = (colour: string, stripes: number): string =>
  Array.from({ length: stripes }, (_, place) => stripe(place, place % 2 ? '#fffaf0' : colour)).join('')

/** A shop window with one of the drawings in it. `file` is the shop's id; "21-logo" is the square one. */
export function drawStorefront(name: string, file: string): string | undefined {
  // `hasOwn` keeps inherited names such as "constructor" from passing as drawings.
  if (!Object.hasOwn(drawings, name)) return undefined
  const [id = '', view] = file.split('-')
  const [colour, wall] = choose(facades, id)
  const width = view === 'logo' ? 200 : 440
  const sides: Parameters<typeof things>[0] = view === 'logo' ? [] : [['plant', 28, 94, 0.5], ['lamp', 312, 94, 0.5]]
  const { defs, shapes } = things([[name, width / 2 - 80, 46, 0.8], ...sides])
  const room = `<rect width="${width}" height="200" fill="url(#w)"/><path d="M0 172h${width}v28H0z" fill="${colour}" opacity=".3"/>`
  return svg(width, 200, `<defs>${defs}${gradient('w', wall, '#f3d9bd')}</defs>${room}${awning(colour, width / 40)}${shapes}`, width * 2)
}
