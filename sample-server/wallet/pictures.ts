/*
 * Draws a coin as an SVG disc with a pale rim and one letter, in the colours listed for its name;
 * a name without a look gives undefined.
 */
import { gradient, svg, text } from '../pictures/paper.ts'

const looks = new Map([
  ['VT', ['#ffb340', '#f2630d', 'V']],
  ['VQC', ['#5fd6a0', '#14915f', 'Q']],
  ['GOLD', ['#f3cf6b', '#b98514', 'G']],
  ['SCORE', ['#ff8f7a', '#e02e1b', 'S']],
])

export function drawCoin(name: string): string | undefined {
  const [from, to, letter] = looks.get(name) ?? []
  if (!from || !to || !letter) return undefined
  // The fill finds its gradient by the id "coin", so this must match the name given to gradient
  // below.
  const disc = '<circle cx="50" cy="50" r="48" fill="url(#coin)"/>'
  const rim = '<circle cx="50" cy="50" r="38" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="3"/>'
  return svg(100, 100, gradient('coin', from, to) + disc + rim + text(50, 66, 46, letter, 'fill="#fff" font-weight="700" text-anchor="middle"'))
}
