/*
 * Builds SVG texts for a group's avatar and for two outdoor scenes, each from a name and with no
 * state kept between calls.
 */
import { gradient, svg } from '../pictures/paper.ts'
import { drawAvatar } from '../pictures/people.ts'

/** Four faces in a square. */
export function drawGroup(name: string): string {
  const faces = [0, 1, 2, 3].map(place => {
    const face = drawAvatar(`${name}-${place}`)
    // The places fill the square row by row: place 2 has column 0 and row 1, so its face starts at
    // x 4, y 51.
    return `<g transform="translate(${4 + (place % 2) * 47} ${4 + Math.floor(place / 2) * 47}) scale(.225)">${face}</g>`
  })
  return svg(100, 100, `<rect width="100" height="100" fill="#ece7e4"/>${faces.join('')}`, 200)
}

/**
 * The origin is the middle of the flower, and the stem comes first so that the circles cover its
 * top. At y 150 and scale 1 the stem reaches 240, past the snapshot's lower edge at 225.
 */
const rose = (x: number, y: number, size: number): string =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path d="M0 0v90" stroke="#2f8a57" stroke-width="3"/>` +
  '<circle r="16" fill="#ff6574"/><circle r="10" fill="#f0445a"/><circle r="4" fill="#ffb3bb"/></g>'

const foregrounds: Record<string, string> = {
  garden: [rose(50, 150, 1), rose(115, 125, 1.4), rose(185, 160, 1.1), rose(255, 135, 1.3)].join(''),
  lake: '<ellipse cx="190" cy="195" rx="170" ry="42" fill="#6bb8e6"/><path d="M170 190h44l-8 10h-28zm20-42 20 39h-28z" fill="#fff"/>',
}

/** A photo that somebody has taken outdoors. */
export function drawSnapshot(name: string): string | undefined {
  // A plain lookup would also find inherited keys such as `toString`.
  if (!Object.hasOwn(foregrounds, name)) return undefined
  const sky = `${gradient('sky', '#8cc8f5', '#fff0d8', 'x2="0" y2="1"')}<rect width="300" height="225" fill="url(#sky)"/>`
  const land = '<circle cx="235" cy="48" r="20" fill="#ffd26b"/><path d="M0 130q70-60 150-5t150-15v115H0z" fill="#8fcf9f"/>'
  return svg(300, 225, sky + land + foregrounds[name], 900)
}
