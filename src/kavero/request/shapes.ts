import type { GoesBackWhole } from '@/records/reply'

/**
 * What is left of a type while the app runs. Nobody writes shapes: the build derives them from `Replies`
 * (scripts/reply-shapes.mjs). "value" is anything but null, "any" is anything at all. A number is where a tree repeats itself:
 * it names one of the records around, the outermost being 0. A list of branches may also come as its only row ("orOne"), or as a
 * record of its rows ("orByKey").
 */
export type Shape = Plain | 'value' | 'any' | number | [Shape] | [Shape, 'orOne' | 'orByKey'] | Fields

type Plain = keyof typeof plain

/**
 * A name ends in "?" where the field may be missing, and in "|null" where it may be null. A reply whose name ends in "?" may come
 * without its data: its lists are empty then.
 */
export interface Fields {
  [name: string]: Shape
}

type Members = Record<string, unknown>

/** What the fitting has changed in a record that goes back whole, by member. Either side is missing where the member is. */
type Changes = Record<string, { came?: unknown; fitted?: unknown }>

const plain = {
  text: String,
  number: (value: unknown) => Number(value) || 0,
  figure: (value: unknown) => value,
  TextOrNone: (value: unknown) => String(value || ''),
  CodeOrNone: (value: unknown) => (value === '0' ? '' : String(value || '')),
  NumberOrNone: (value: unknown) => (value === '0' ? 0 : value),
}

const replies: Fields = {}

export function learnShapes(shapes: Fields): void {
  Object.assign(replies, shapes)
}

const isRecord = (value: unknown): value is Members => typeof value === 'object' && value !== null && !Array.isArray(value)

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other)

/** The value in its shape; undefined where it isn't there. The server writes "nothing" as null, false, [] or {}. */
function fit(value: unknown, shape: Shape, around: Fields[] = []): unknown {
  if (typeof shape === 'number') return fit(value, around[shape]!, around.slice(0, shape))
  if (shape === 'any') return value
  if (value === null || value === undefined) return undefined
  if (shape === 'value') return value
  if (value === false) return undefined
  if (typeof value !== 'object') return typeof shape === 'string' ? plain[shape](value) : undefined
  if (typeof shape === 'string') return undefined
  if (isRecord(value) && Object.keys(value).length === 0) return undefined
  if (!Array.isArray(shape)) return isRecord(value) ? fitRecord(value, shape, around) : undefined
  const [row, otherForm] = shape
  // A list with gaps in its numbering arrives as a record of its rows.
  const isList = Array.isArray(value) || otherForm === 'orByKey' || Object.keys(value).every(place => /^\d+$/.test(place))
  if (!isList && otherForm !== 'orOne') return undefined
  // Lists of lists are read by their numbers, so each keeps its own: an empty one, and those behind one that was left out.
  if (Array.isArray(row)) {
    const lists = Object.entries(value).map(([place, list]) => [place, fit(list, row, around) ?? []])
    return Object.assign([], Object.fromEntries(lists))
  }
  return (isList ? Object.values(value) : [value]).map(entry => fit(entry, row, around)).filter(entry => entry !== undefined)
}

function blank(shape: Shape): unknown {
  if (typeof shape === 'object') return Array.isArray(shape) ? [] : fitRecord({}, shape, [])
  // No figure is invented: an empty text shows as nothing, and counts as nothing.
  return shape === 'number' ? 0 : typeof shape === 'string' && shape in plain ? '' : undefined
}

function fitRecord(record: Members, fields: Fields, around: Fields[]): Members {
  const fitted = Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null))
  const within = [...around, fields]
  for (const [line, shape] of Object.entries(fields)) {
    const [, name, mark] = /^(.*?)(\?|\|null)?$/.exec(line)!
    // The server writes "not set" as 0, too.
    const isMissing = mark === '?' && shape === 'text' && record[name] === 0
    const value = isMissing ? undefined : fit(record[name], shape, within)
    if (value !== undefined) fitted[name] = value
    else if (mark === '|null') fitted[name] = null
    else if (mark === '?') delete fitted[name]
    else fitted[name] = blank(shape)
  }
  return '$fitted?' in fields ? withChanges(fitted, record, fields) : fitted
}

/** Records that go back whole by their own type note their changes themselves. */
const notesItself = (came: unknown, fitted: unknown): boolean =>
  Array.isArray(came) && Array.isArray(fitted)
    ? came.length === fitted.length && came.every(isRecord)
    : isRecord(came) && isRecord(fitted)

function goesBackWhole(name: string, fields: Fields): boolean {
  const shape = fields[name] ?? fields[`${name}?`] ?? fields[`${name}|null`]
  const row = Array.isArray(shape) ? shape[0] : shape
  return isRecord(row) && '$fitted?' in row
}

/** The note is a member of the record, so it stays with every copy: in a form, in the storage, through a reload. */
function withChanges(fitted: Members, came: Members, fields: Fields): Members {
  const isNoted = (name: string): boolean => goesBackWhole(name, fields) && notesItself(came[name], fitted[name])
  const changed = Object.keys({ ...came, ...fitted }).filter(name => !isNoted(name) && !isSame(came[name], fitted[name]))
  const changes: Changes = Object.fromEntries(changed.map(name => [name, { came: came[name], fitted: fitted[name] }]))
  // A copy, because the app may edit the record's lists in place.
  return changed.length ? { ...fitted, $fitted: JSON.parse(JSON.stringify(changes)) } : fitted
}

/** What is sent, with the fitting taken back in every `GoesBackWhole` record. A member that the app has changed stays changed. */
export function unfit<Value>(value: Value): Value {
  if (Array.isArray(value)) return value.map(unfit) as Value
  if (!isRecord(value)) return value
  const { $fitted: changes, ...members } = value
  const sent = Object.fromEntries(Object.entries(members).map(([name, member]) => [name, unfit(member)]))
  for (const [name, change] of Object.entries((changes ?? {}) as Changes)) {
    if (!change || !isSame(value[name], change.fitted)) continue
    if (change.came === undefined) delete sent[name]
    else sent[name] = change.came
  }
  return sent as Value
}

/** The fields that a form has picked from a record. An untouched number or null, which it holds as a text, is one again; its lists stay lists. */
export function asTheyCame(fields: object, record?: GoesBackWhole | null): Members {
  const changes = (record?.$fitted ?? {}) as Changes
  const sent = Object.entries(fields).map(([name, value]) => {
    const change = changes[name]
    return [name, change?.came !== undefined && value === (change.fitted ?? '') ? change.came : value]
  })
  return Object.fromEntries(sent)
}

const isNothing = (data: unknown): boolean => !data || (typeof data === 'object' && Object.keys(data).length === 0)

/**
 * The data of a successful reply, made to keep the promises of its type: lists are lists, texts are texts, and no null stands
 * where the type has none. Undefined when the reply came without the data that belongs to it.
 */
export function fitData(key: string, data: unknown): unknown {
  const optional = replies[`${key}|null`]
  if (optional) return fit(data, optional) ?? null
  const shape = replies[key] ?? replies[`${key}?`]
  return shape ? fit(data, shape) : (data ?? null)
}

/** What an answer without data says where the type promises nothing but lists: they are empty. Undefined for all others. */
export function emptyLists(key: string, data: unknown): unknown {
  const lists = replies[`${key}?`]
  return lists && isNothing(data) ? blank(lists) : undefined
}
