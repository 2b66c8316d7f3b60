// Finds in a script what the oldest browsers lack. It knows names, not types: `list.toSorted()` is found, because nothing old has that name.
import { parseAst } from 'vite'
import { globals, isNewer, members, tables } from './features.mjs'
import { newerInDeclaration, newerInSelector } from './in-styles.mjs'

/** @typedef {{ type: string, [part: string]: any }} Node */

/** The objects that a script finds under a name of their own, with their kinds. */
const kindsOf = new Map(Object.entries({ navigator: 'Navigator', document: 'Document', crypto: 'Crypto', performance: 'Performance' }))
const windows = new Set(['window', 'globalThis', 'self'])
/** A property that isn't called could be any record's. It counts only when it is one of these, and no single word. */
const everydayKinds = /^(?:Node|Element|HTML\w*Element|\w*Event|CanvasRenderingContext2D)$/

const newerMembers = members.filter(({ feature }) => isNewer(feature))
const olderNames = new Set(members.filter(({ feature }) => !isNewer(feature)).map(({ name }) => name))
/** Members of what is newer as a whole need no search: its name is found. */
const telling = newerMembers.filter(({ owner, name, isStatic }) => !isStatic && !olderNames.has(name) && !isNewer(globals.get(owner)))
const newerMethods = new Set(telling.map(({ name }) => name))
const newerProperties = new Set(telling.filter(({ owner, name }) => everydayKinds.test(owner) && /[A-Z]/.test(name)).map(({ name }) => name))
const newerPaths = new Set(newerMembers.map(({ owner, name }) => `${owner}.${name}`))

const { regular_expressions: patterns, builtins } = tables.javascript

/**
 * @param {Node} node
 * @param {(node: Node, above: Node[]) => void} visit
 * @param {Node[]} above nearest first
 */
function walk(node, visit, above = []) {
  visit(node, above)
  above.unshift(node)
  for (const name in node) {
    const part = node[name]
    if (Array.isArray(part)) part.forEach(item => item && walk(item, visit, above))
    else if (part?.type) walk(part, visit, above)
  }
  above.shift()
}

/**
 * Whether the script only looks if the thing is there: `typeof x`, `x?.()`, `x && …`, `if (x)`, `x == null`, `const own = x`.
 * @param {Node} node
 * @param {Node} parent
 */
function isProbe(node, parent) {
  if (parent.operator === 'typeof') return true
  // The mere name of a global that isn't there throws.
  if (node.type === 'Identifier') return false
  if (parent.optional) return (parent.object ?? parent.callee) === node
  const isKept = parent.init === node || (parent.type === 'AssignmentExpression' && parent.right === node)
  const isTested = parent.test === node || parent.type === 'LogicalExpression' || /^(?:!|[!=]==?)$/.test(parent.operator)
  return isKept || isTested || parent.type === 'ChainExpression'
}

/**
 * The syntax that no build can rewrite.
 * @param {Node} node
 * @param {Node[]} above
 */
function newerSyntax(node, above) {
  const isMade = node.callee?.name === 'RegExp'
  const [pattern, flags] = isMade ? node.arguments : []
  const texts = isMade ? [JSON.stringify(pattern), flags?.value] : [node.regex?.pattern, node.regex?.flags]
  if (/\(\?<[=!]/.test(texts[0]) && isNewer(patterns.lookbehind_assertion)) return 'look-behind in a pattern'
  if (texts[1]?.includes('v') && isNewer(builtins.RegExp.unicodeSets)) return 'the flag v of a pattern'
  // The tables grant it, but Safari runs such a module too early when two others import it.
  const waitsAtTop = node.type === 'AwaitExpression' && !above.some(({ type }) => type.includes('Function'))
  return waitsAtTop ? 'await outside a function' : undefined
}

/**
 * The styles and selectors that a script writes: `:style="{ translate }"` of a template, `box.style.scale = …`, `box.matches(':has(a)')`.
 * @param {Node} node
 * @returns {string[]}
 */
function newerStyles(node) {
  /** @type {(name: unknown, value: Node) => string[]} */
  const judge = (name, { value = '' }) =>
    newerInDeclaration({ prop: String(name).replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`), value: String(value) })
  if (node.left?.object?.property?.name === 'style' && node.operator === '=') return judge(node.left.property.name, node.right)
  const [argument] = node.arguments ?? []
  if (/^(?:matches|closest|querySelector(?:All)?)$/.test(node.callee?.property?.name)) return newerInSelector(String(argument?.value))
  const style = node.callee?.name === 'normalizeStyle' ? argument : node.key?.name === 'style' ? node.value : undefined
  /** @type {Node[]} */
  const parts = (style?.elements ?? [style]).flatMap((/** @type {Node} */ record) => record?.properties ?? [])
  return parts.flatMap(({ key, value }) => (key ? judge(key.name ?? key.value, value) : []))
}

/**
 * The newer things that a script uses without looking anywhere whether they are there: `URL.canParse`, `.toSorted`, `BroadcastChannel`.
 * @param {string} code
 * @returns {string[]}
 */
export function newerInScript(code) {
  /** @type {Map<string, string>} By its last name. */
  const used = new Map()
  /** What the script looks for, or defines itself. */
  const minded = new Set()
  const variables = new Set()

  /**
   * @param {Node} node
   * @param {Node} parent
   */
  function newerMember({ object, property: { name } }, parent) {
    const owner = object.name ?? (windows.has(object.object?.name) ? object.property.name : undefined)
    if (windows.has(owner)) return isNewer(globals.get(name)) && name
    if (newerPaths.has(`${kindsOf.get(owner) ?? owner}.${name}`)) return `${owner}.${name}`
    return (parent.callee?.property?.name === name ? newerMethods : newerProperties).has(name) && `.${name}`
  }

  walk(/** @type {Node} */ (parseAst(code)), (node, above) => {
    const [parent] = above
    const syntax = newerSyntax(node, above)
    if (syntax) used.set(syntax, syntax)
    for (const style of newerStyles(node)) used.set(style, style)
    if (node.callee?.property?.name === 'supports') newerInSelector(String(node.arguments[0]?.value)).forEach(name => minded.add(name))
    if (node.operator === 'in') minded.add(node.left.value)
    if (node.key && (node.type === 'MethodDefinition' || node.value?.type.includes('Function'))) minded.add(node.key.name)

    if (node.type === 'MemberExpression' && !node.computed) {
      const found = newerMember(node, parent)
      const isDefined = parent.left === node && parent.right.type.includes('Function')
      if (isDefined || isProbe(node, parent)) minded.add(node.property.name)
      else if (found) used.set(node.property.name, found)
    } else if (node.type === 'Identifier' && isNewer(globals.get(node.name))) {
      const isUse = parent.callee === node || parent.object === node || parent.superClass === node || parent.operator === 'instanceof'
      const isDeclared = parent.id === node || parent.local === node || parent.params?.includes(node) || /Pattern$/.test(parent.type)
      if (isDeclared || (parent.value === node && above[1].type === 'ObjectPattern')) variables.add(node.name)
      else if (isProbe(node, parent)) minded.add(node.name)
      else if (isUse) used.set(node.name, node.name)
    }
  })
  return [...used].filter(([name, found]) => !minded.has(name) && !variables.has(found)).map(([, found]) => found)
}
