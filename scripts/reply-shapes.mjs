// Types are gone when the app runs, but a reply has to be checked against its type then. This plugin reads the interface
// `Replies` in src/records and gives each module the shapes of the keys that it names, so a page's download carries its own
// shapes and no others. src/kavero/request/shapes.ts says what a shape is and what is done with it.
import { readdirSync } from 'node:fs'
import { createRequire } from 'node:module'
import { fileURLToPath } from 'node:url'

/** @import { Symbol as Member, Type, TypeChecker } from 'typescript' */
/** @import { Fields, Shape } from '../src/kavero/request/shapes.ts' */

const source = fileURLToPath(new URL('../src/', import.meta.url)).replaceAll('\\', '/')
const records = `${source}records/`

/** @returns {typeof import('typescript')} */
const compiler = () => createRequire(import.meta.url)('typescript')

/**
 * @param {TypeChecker} checker
 * @param {Type} type
 * @param {Type[]} within The types around this one: where a tree repeats itself, its shape points back at one of them.
 * @returns {Shape}
 */
function shapeOf(checker, type, within) {
  const { TypeFlags } = compiler()
  if (type.flags & (TypeFlags.Any | TypeFlags.Unknown | TypeFlags.Null | TypeFlags.VoidLike)) return 'any'
  const present = checker.getNonNullableType(type)
  const kinds = present.isUnion() ? present.types : [present]
  if (within.includes(present)) return within.indexOf(present)
  const branches = branchesOf(checker, present, within)
  if (branches) return branches
  if (kinds.every(kind => kind.flags & TypeFlags.StringLike)) return 'text'
  if (kinds.every(kind => kind.flags & TypeFlags.NumberLike)) return 'number'
  if (kinds.every(kind => kind.flags & (TypeFlags.StringLike | TypeFlags.NumberLike))) return 'figure'
  if (kinds.length > 1 || checker.isTupleType(present) || !(present.flags & (TypeFlags.Object | TypeFlags.Intersection))) return 'value'
  const row = checker.isArrayType(present) && present.getNumberIndexType()
  return row ? [shapeOf(checker, row, within)] : fieldsOf(checker, present, [...within, present])
}

/**
 * The branches of a tree that come in one of two forms: `Node[] | Node`, or `Node[] | Record<string, Node>`.
 * @param {TypeChecker} checker
 * @param {Type} type
 * @param {Type[]} within
 * @returns {Shape | undefined}
 */
function branchesOf(checker, type, within) {
  const kinds = type.isUnion() && type.types.length === 2 ? type.types : []
  const node = kinds.find(kind => checker.isArrayType(kind))?.getNumberIndexType()
  if (!node?.getProperties().some(field => checker.getNonNullableType(checker.getTypeOfSymbol(field)) === type)) return undefined
  return [shapeOf(checker, node, within), kinds.includes(node) ? 'orOne' : 'orByKey']
}

/** Times, pictures and links are known by their names. None of them is ever 0: that is how the server says that there is none. */
const neverZero = /(time(start|end|_text|_str)?|date|image|img|logo|avatar|face|icon|photo|thumb|banner|_bg|video|mp3|url|link|path)$/

/** Ids, states and switches. Nobody reads them on a page, and a 0 means something there: without one, a record is in no state at all. */
const codes = /(^is_|(^|_)(u?ids?|status|state|types?|action)$)/

/** @param {Member} field */
function writtenType({ declarations }) {
  const [declaration] = declarations ?? []
  return declaration && compiler().isPropertySignature(declaration) ? declaration.type?.getText() : undefined
}

/**
 * The shape of a field that may be "not set", by its name or by the name of its type (src/records/reply.ts).
 * @param {Member} field
 * @returns {Shape | undefined}
 */
function orNone(field) {
  const { name } = field
  const written = writtenType(field)
  const named = /** @type {const} */ (['TextOrNone', 'CodeOrNone', 'NumberOrNone']).find(one => written?.split(' | ').includes(one))
  if (named) return named
  if (!neverZero.test(name)) return undefined
  return written === 'string' ? 'CodeOrNone' : written === 'ServerNumber' ? 'NumberOrNone' : undefined
}

/** The lists of `KnownRows`. @type {WeakSet<object>} */
const neverEmpty = new WeakSet()

/**
 * @param {Shape} shape
 * @returns {unknown[]}
 */
function promisesOf(shape) {
  // A tree without branches is none.
  if (Array.isArray(shape)) return [neverEmpty.has(shape) || shape.length > 1 ? 'rows' : 'list']
  return typeof shape === 'object' ? Object.entries(shape).flatMap(([name, part]) => (/^\w+$/.test(name) ? promisesOf(part) : [])) : [shape]
}

/**
 * A reply that promises nothing but lists, and figures about them, is whole without its data: there are no rows.
 * @param {Shape} shape
 */
function isOnlyLists(shape) {
  const promises = promisesOf(shape)
  return promises.includes('list') && promises.every(promise => ['list', 'figure', 'number', 'NumberOrNone'].includes(String(promise)))
}

/**
 * @param {TypeChecker} checker
 * @param {Type} record
 * @param {Type[]} within Empty for `Replies` itself, whose lines are all kept.
 */
function fieldsOf(checker, record, within) {
  const { SymbolFlags, TypeFlags } = compiler()
  /** @type {Fields} */
  const fields = {}
  for (const field of checker.getPropertiesOfType(record)) {
    const type = checker.getTypeOfSymbol(field)
    const shape = orNone(field) ?? shapeOf(checker, type, within)
    if (typeof shape === 'object' && writtenType(field)?.startsWith('KnownRows<')) neverEmpty.add(shape)
    const mayBeNull = type.isUnion() && type.types.some(kind => kind.flags & TypeFlags.Null)
    const mayBeMissing = within.length ? field.flags & SymbolFlags.Optional : isOnlyLists(shape)
    const mark = mayBeNull ? '|null' : mayBeMissing ? '?' : ''
    const isFree = shape === 'value' || (shape === 'figure' && (mark === '?' || codes.test(field.name)))
    const needsNoCare = within.length > 0 && !mayBeNull && isFree
    if (!needsNoCare) fields[field.name + mark] = shape
  }
  return fields
}

function readShapes() {
  const ts = compiler()
  const files = readdirSync(records, { recursive: true, encoding: 'utf8' }).filter(name => /(?<!\.test)\.ts$/.test(name))
  const program = ts.createProgram(
    files.map(name => records + name),
    { strict: true, lib: ['lib.es5.d.ts'], types: [], moduleResolution: ts.ModuleResolutionKind.Bundler, paths: { '@/*': [`${source}*`] } },
  )
  const checker = program.getTypeChecker()
  const interfaces = program.getSourceFile(`${records}reply.ts`)?.statements.filter(ts.isInterfaceDeclaration)
  const replies = interfaces?.find(({ name }) => name.text === 'Replies')
  if (!replies) throw new Error('src/records/reply.ts has no interface Replies')
  return Object.entries(fieldsOf(checker, checker.getTypeAtLocation(replies), []))
}

/** @returns {import('vite').Plugin} */
export function replyShapes() {
  /** @type {[string, Shape][] | undefined} */
  let shapes
  return {
    name: 'reply-shapes',
    enforce: 'post',
    hotUpdate({ file }) {
      if (!file.startsWith(records)) return
      shapes = undefined
      this.environment.moduleGraph.invalidateAll()
      // The browser holds no file of mere types, so nothing else would tell it.
      this.environment.hot.send({ type: 'full-reload' })
    },
    transform(code, id) {
      // The request layer lists keys without calling them.
      if (!id.startsWith(source) || /request\/(catalogue|index)\.ts$|type=style|\?raw|\.css$/.test(id)) return undefined
      const named = new Set(code.match(/(?<=["'`])\w+(\.\w+)+(?=["'`])/g))
      if (named.size === 0) return undefined
      shapes ??= readShapes()
      const own = shapes.filter(([line, shape]) => shape !== 'any' && named.has(line.replace(/(\|null|\?)$/, '')))
      if (own.length === 0) return undefined
      const learning = "import { learnShapes as __learnShapes } from '@/kavero/request/shapes'"
      return { code: `${learning};__learnShapes(${JSON.stringify(Object.fromEntries(own))});${code}`, map: null }
    },
  }
}
