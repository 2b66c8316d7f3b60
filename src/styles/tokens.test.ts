/*
 * Reads the stylesheet as text and checks that each ink reaches a contrast of 4.5 on its grounds.
 * Colours are taken as six-digit hex values, turned into luminances and compared pair by pair.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const tokens = readFileSync(new URL('tokens.css', import.meta.url), 'utf8')

/** The colour of a token, or each colour of a gradient. */
const coloursOf = (name: string): string[] => new RegExp(`--${name}: (.*);`).exec(tokens)![1]!.match(/#\w{6}/g)!

/**
 * Relative luminance, from 0 for black to 1 for white.
 */
function luminance(colour: string): number {
  const channel = (start: number) => {
    const share = parseInt(colour.slice(start, start + 2), 16) / 255
    // Undoes the sRGB curve, since the weights below hold only for linear light.
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
  }
  return 0.2126 * channel(1) + 0.7152 * channel(3) + 0.0722 * channel(5)
}

/**
 * The order of the pair doesn't matter. Black and white give 1.05 / 0.05 = 21, equal colours 1.
 */
function contrast(...pair: [string, string]): number {
  const lights = pair.map(colour => luminance(colour) + 0.05)
  return Math.max(...lights) / Math.min(...lights)
}

const hues = ['brand', 'orange', 'gold', 'success', 'info', 'purple']
const darkGradients = ['brand', 'orange', 'success', 'info', 'muted', 'night'].map(name => `${name}-gradient`)

// The walk through all pages can't judge text on a gradient, so the pairs are checked here.
test.each<[ink: string, grounds: string[]]>([
  ...hues.map((hue): [string, string[]] => [hue, ['card', 'ground', 'fill', `${hue}-soft`]]),
  ['ink-2', ['bubble-mine', 'packet-opened']],
  ['ink-3', ['card', 'ground', 'fill', ...hues.map(hue => `${hue}-soft`)]],
  ['on-dark', [...hues, ...darkGradients, 'brand-fill', 'brand-deep', 'packet']],
  ['on-dark-2', ['night', 'night-gradient']],
  ['on-dark-gold', ['night', 'night-gradient', 'packet', 'packet-flap']],
  ['on-bright', ['amber-gradient', 'gold-gradient', 'yellow']],
])('text in %s can be read on its grounds', (ink, grounds) => {
  // One faint colour fails a whole gradient; the failure then lists the grounds by name.
  const tooFaint = grounds.filter(ground => coloursOf(ground).some(colour => contrast(coloursOf(ink)[0]!, colour) < 4.5))
  expect(tooFaint).toEqual([])
})
