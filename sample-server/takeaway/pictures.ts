/*
 * Draws a restaurant's pictures as SVG text. One exported function finds the shop in the written
 * sample data and picks a layout by kind: licences go to a plain certificate drawing, everything
 * else is a set of the shop's own drawings on a coloured gradient. An unknown shop gives
 * undefined, so the caller has to handle a missing picture.
 */
import { gradient, svg, text } from '../pictures/paper.ts'
import { things } from '../pictures/scenery.ts'
import { written } from './data/restaurants.ts'

/**
 * The shop's id modulo four picks the pair, so a shop keeps the same colours in all its scenes: id
 * 10 gives 10 % 4 = 2, the third pair.
 */
const grounds = [
  ['#ffd98a', '#ff9d4d'],
  ['#ffc2a8', '#f7705a'],
  ['#d5efb8', '#7cc48a'],
  ['#ffe3c2', '#e8a86b'],
] as const

function drawLicence(title: string, name: string): string {
  // The upper two lines end at x = 44 + 170 = 214, just left of the seal, which begins near 240 -
  // 24 = 216.
  const rules = [128, 148, 168].map(y => `<path d="M44 ${y}h${y === 168 ? 110 : 170}" stroke="#d9cdb4" stroke-width="5"/>`).join('')
  const seal = '<circle cx="240" cy="160" r="24" fill="none" stroke="#d8453a" stroke-width="3"/>'
  const frame = '<rect width="300" height="212" fill="#fdf8ea"/><path d="M12 12h276v188H12z" fill="none" stroke="#c9a55c" stroke-width="3"/>'
  const words = text(150, 58, 24, title, 'text-anchor="middle" font-weight="700" fill="#8f5c14"') + text(44, 102, 14, `名称：${name}`)
  return svg(300, 212, frame + words + rules + seal + text(240, 165, 14, '样例', 'text-anchor="middle" fill="#d8453a"'), 900)
}

/** `kind` is "logo", "head", "poster", or one of the licences "business" and "food". */
export function drawRestaurant(id: string, kind: string): string | undefined {
  // Ids are compared as text, so "010" does not find shop 10.
  const shop = written.find(one => String(one.id) === id)
  if (!shop) return undefined
  if (kind === 'business' || kind === 'food') return drawLicence(kind === 'food' ? '食品经营许可证' : '营业执照', shop.name)
  const [first, second, third] = shop.drawings
  const [light, deep] = grounds[shop.id % grounds.length]!
  const scene = (width: number, height: number, places: Parameters<typeof things>[0], words = ''): string => {
    const { defs, shapes } = things(places)
    // The fill refers to the gradient by the id "ground", so both names have to change together.
    const ground = `<defs>${defs}${gradient('ground', light, deep)}</defs><rect width="${width}" height="${height}" fill="url(#ground)"/>`
    return svg(width, height, ground + shapes + words, width * 2)
  }
  if (kind === 'logo') return scene(200, 200, [[first, 0, 0, 1]])
  if (kind === 'head') return scene(460, 200, [[second, 30, 40, 0.65], [first, 145, 10, 0.85], [third, 305, 40, 0.65]])
  // Any kind not handled above ends up here and gets the poster.
  const words = text(24, 44, 24, shop.name, 'font-weight="700" fill="#5a2a00"') + text(24, 74, 15, shop.feature, 'fill="#5a2a00"')
  return scene(470, 100, [[second, 290, 14, 0.42], [first, 360, 0, 0.52]], words)
}
