// What the oldest browsers lack, according to MDN's tables.
import { createRequire } from 'node:module'
import { oldestBrowsers } from '../oldest-browsers.mjs'

/** @typedef {import('@mdn/browser-compat-data').Identifier} Feature */

/** @type {import('@mdn/browser-compat-data').CompatData} */
export const tables = createRequire(import.meta.url)('@mdn/browser-compat-data')

/**
 * The version from which a browser has a feature under its plain name, be it in part.
 * @param {Feature} feature
 * @param {string} browser
 */
function firstVersion(feature, browser) {
  const ways = [feature.__compat?.support[/** @type {keyof typeof oldestBrowsers} */ (browser)] ?? []].flat()
  const plain = ways.filter(way => way.version_added && !way.prefix && !way.alternative_name && !way.flags)
  return Math.min(...plain.map(way => Number.parseFloat(String(way.version_added).replace('≤', '')) || Infinity))
}

/**
 * True for what one of today's phones has, and one of the oldest hasn't. What no phone has is no temptation.
 * @param {Feature | undefined} feature
 */
export function isNewer(feature) {
  if (!feature?.__compat || feature.__compat.status?.deprecated) return false
  const versions = Object.entries(oldestBrowsers).map(([browser, oldest]) => ({ oldest, first: firstVersion(feature, browser) }))
  return versions.some(({ first }) => first < Infinity) && versions.some(({ first, oldest }) => first > oldest)
}

/** @param {Feature} feature */
export const partsOf = feature => /** @type {[string, Feature][]} */ (Object.entries(feature).filter(([name]) => name !== '__compat'))

/** Everything that a script can name by itself: `Array`, `BroadcastChannel`, `structuredClone`. */
export const globals = new Map([...partsOf(tables.api.Window), ...partsOf(tables.api), ...partsOf(tables.javascript.builtins)])

/** The members of these. Parts with a `_` in their name describe an option or an event; the tables mark only some static members. */
export const members = [...partsOf(tables.api), ...partsOf(tables.javascript.builtins)].flatMap(([owner, table]) =>
  partsOf(table)
    .map(([part, feature]) => ({ owner, name: part.replace(/_static$/, ''), isStatic: part.endsWith('_static'), feature }))
    .filter(({ name }) => name !== owner && /^[a-z\d]+$/i.test(name)),
)
