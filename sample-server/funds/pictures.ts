/*
 * Draws a payment code as an SVG: three corner eyes, and dots chosen by hashing the owner with
 * each position.
 */
import { hash, svg, text } from '../pictures/paper.ts'

const side = 21
const eyes = [
  [0, 0],
  [side - 7, 0],
  [0, side - 7],
] as const

/**
 * An eye is 7 wide with its centre at 3, so a distance of 4 also keeps one blank ring around it.
 */
const isNearEye = (x: number, y: number): boolean => eyes.some(([left, top]) => Math.abs(x - left - 3) <= 4 && Math.abs(y - top - 3) <= 4)

/** It only looks like a code: nobody can send money to it. */
export function drawPayCode(provider: string, owner: string): string {
  const dots = Array.from({ length: side * side }, (_, place) => [place % side, Math.floor(place / side)] as const)
    .filter(([x, y]) => !isNearEye(x, y) && hash(`${x}/${owner}/${y}`) % 7 < 3)
    .map(([x, y]) => `M${x} ${y}h1v1h-1z`)
  // The middle square runs the other way round, which cuts a hole between frame and core.
  const corners = eyes.map(([x, y]) => `M${x} ${y}h7v7h-7zm1 1v5h5v-5zm1 1h3v3h-3z`)
  const ground = `<rect width="300" height="300" fill="${provider === 'wechat' ? '#07a650' : '#1677ff'}"/>`
  const paper = '<rect x="40" y="24" width="220" height="220" rx="12" fill="#fff"/>'
  // 21 modules of 9 make 189, which leaves 15.5 of the 220 wide paper on each side.
  const code = `<path transform="translate(55.5 39.5) scale(9)" d="${[...corners, ...dots].join('')}"/>`
  return svg(300, 300, ground + paper + code + text(150, 280, 22, '示例收款码', 'fill="#fff" text-anchor="middle"'), 600)
}
