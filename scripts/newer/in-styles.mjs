// Finds in a style sheet what the oldest browsers lack.
import { parse, Rule } from 'postcss'
import { isNewer, partsOf, tables } from './features.mjs'

const { properties, selectors, types, 'at-rules': atRules } = tables.css

/** `color-mix` stands beneath `color`, `round` by itself. */
const functions = new Map([...partsOf(types).flatMap(([, type]) => partsOf(type)), ...partsOf(types)])

/** The tables list most units by family. */
const units = new Map([
  ...partsOf(types.length),
  ...['vw', 'vh', 'vi', 'vb', 'vmin', 'vmax'].flatMap(unit => /** @type {const} */ ([
    [`d${unit}`, types.length.viewport_percentage_units_dynamic],
    [`s${unit}`, types.length.viewport_percentage_units_small],
    [`l${unit}`, types.length.viewport_percentage_units_large],
    [`cq${unit.slice(1)}`, types.length.container_query_length_units],
  ])),
])

/**
 * @param {string} text
 * @param {RegExp} pattern
 */
const namesIn = (text, pattern) => [...text.replace(/url\([^)]*\)|"[^"]*"|'[^']*'|--[\w-]+/g, '').matchAll(pattern)].map(([, name]) => name)

/**
 * @param {string} selector
 * @returns {string[]}
 */
export const newerInSelector = selector =>
  namesIn(selector, /:([a-z][a-z-]*)/g).filter(name => isNewer(selectors[name])).map(name => `:${name}`)

/** @param {{ prop: string, value: string }} declaration */
export function newerInDeclaration({ prop, value }) {
  if (isNewer(properties[prop])) return [prop]
  return [
    ...namesIn(value, /([a-z-]+)(?![\w(-])/g).filter(word => isNewer(properties[prop]?.[word])).map(word => `${prop}: ${word}`),
    ...namesIn(value, /([a-z-]+)\(/g).filter(name => isNewer(functions.get(name))).map(name => `${name}()`),
    ...namesIn(value, /\d([a-z]+)\b/g).filter(unit => isNewer(units.get(unit))),
  ]
}

/**
 * A browser passes over a declaration that it doesn't know, and keeps the one before it or the one with its maker's prefix.
 * A value with a variable is taken unseen, though, and then counts as unset.
 * @param {import('postcss').Declaration} declaration
 */
function hasFallback(declaration) {
  const { prop, value, parent } = declaration
  const others = (parent?.nodes ?? []).filter(node => node.type === 'decl')
  const before = others.slice(0, others.indexOf(declaration))
  if (others.some(other => other.prop === `-webkit-${prop}`)) return true
  // These words came late to rows only; grids have always had them.
  if (/^(?:start|end|center| )+$/.test(value)) return !others.some(other => other.prop === 'display' && other.value.includes('flex'))
  return !value.includes('var(') && !prop.startsWith('--') && before.some(other => other.prop === prop && !newerInDeclaration(other).length)
}

/**
 * @param {import('postcss').ChildNode} node
 * @returns {string[]}
 */
function newerIn(node) {
  if (node.type === 'decl') return hasFallback(node) ? [] : newerInDeclaration(node)
  if (node.type === 'rule') return newerInSelector(node.selector)
  if (node.type !== 'atrule') return []
  if (isNewer(atRules[node.name])) return [`@${node.name}`]
  return namesIn(node.params, /\(([a-z-]+)/g).filter(name => isNewer(atRules[node.name]?.[name])).map(name => `@${node.name} (${name})`)
}

/**
 * The newer things that a style sheet uses without a fallback and outside `@supports`, each with its rule.
 * @param {string} css
 */
export function newerInStyles(css) {
  /** @type {{ feature: string, rule: string }[]} */
  const found = []
  const sheet = parse(css)
  /** "contain .page": the selectors that have a rule for browsers without this property. */
  const provided = new Set()
  sheet.walkAtRules('supports', block => {
    const [, property] = /^not \(([a-z-]+):/.exec(block.params) ?? []
    block.walkRules(rule => rule.selectors.forEach(selector => provided.add(`${property} ${selector}`)))
  })

  /** @param {import('postcss').ChildNode} node */
  const isProvidedFor = node =>
    node.type === 'decl' && node.parent instanceof Rule && node.parent.selectors.every(selector => provided.has(`${node.prop} ${selector}`))

  /**
   * @param {import('postcss').Container} block
   * @param {string} outerRule
   */
  function search(block, outerRule) {
    for (const node of block.nodes ?? []) {
      if ((node.type === 'atrule' && node.name === 'supports') || isProvidedFor(node)) continue
      const rule = node.type === 'rule' ? node.selector.replace(/\[data-v-\w+\]/g, '') : outerRule
      found.push(...newerIn(node).map(feature => ({ feature, rule })))
      if ('nodes' in node) search(node, rule)
    }
  }
  search(sheet, '')
  return found
}
