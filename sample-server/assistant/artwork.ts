/*
 * Draws a landscape as SVG in the colours of a style and the measures of a size. Sky, sun, birds
 * and four rows of hills are painted in that order, so nearer things cover farther ones. Positions
 * come from hashing the seed with a word for the feature, which makes them look random yet
 * repeatable.
 */
import { gradient, hash, svg } from '../pictures/paper.ts'
import { drawSizes, drawStyles } from './data/offers.ts'

/** A landscape. `name` is "STYLE-SIZE"; the same `seed` gives the same hills. */
export function drawArtwork(name: string, seed: string): string | undefined {
  // "3-2" means style 3 in size 2. A missing or non-numeric part matches no id and ends in
  // undefined.
  const [styleId, sizeId] = name.split('-').map(Number)
  const style = drawStyles.find(({ id }) => id === styleId)
  const size = drawSizes.find(({ id }) => id === sizeId)
  if (!style || !size) return undefined
  const { width, height } = size
  const [zenith, horizon, light, far, near] = style.colours
  const chance = (what: string): number => (hash(`${what}${seed}${what}`) % 1000) / 1000

  function hills(row: number): string {
    // Each further row starts 13% of the height lower. With a chance of 0.5, row 1 at height 300
    // lies at 300 × (0.42 + 0.13 + 0.1) = 195.
    const level = (step: number): number => Math.round(height * (0.42 + row * 0.13 + chance(`${step}-${row}`) * 0.2))
    const stride = width / 4
    // S mirrors the previous control point, which joins the slopes smoothly. The fourth ends
    // exactly at the full width, where the path drops to the bottom.
    const slopes = [1, 2, 3, 4].map(step => `S${(step - 0.5) * stride} ${level(step)} ${step * stride} ${level(step)}`)
    return `<path d="M0 ${height}V${level(0)}${slopes.join('')}V${height}z" fill="${row < 2 ? far : near}" opacity="${row % 2 ? 1 : 0.6}"/>`
  }

  const sky = `${gradient('sky', zenith!, horizon!, 'x2="0" y2=".7"')}<rect width="${width}" height="${height}" fill="url(#sky)"/>`
  const centre = `cx="${width * (0.2 + chance('sun') * 0.6)}" cy="${height * 0.27}" fill="${light}"`
  const sun = `<circle ${centre} r="44" opacity=".25"/><circle ${centre} r="28"/>`
  const birds = [1, 2, 3].map(bird => `M${width * (0.1 + chance(`x${bird}`) * 0.7)} ${height * (0.1 + chance(`y${bird}`) * 0.25)}q5-5 9 1q4-6 9-1`)
  const flock = `<path d="${birds.join('')}" fill="none" stroke="${near}" stroke-width="1.5" stroke-linecap="round"/>`
  return svg(width, height, sky + sun + flock + [0, 1, 2, 3].map(hills).join(''), width * 3)
}
