/**
 * What is left of a type while the app runs. Nobody writes shapes: the build derives them from `Replies`
 * (scripts/reply-shapes.mjs). "value" is anything but null, "any" is anything at all.
 */
export type Shape = 'text' | 'number' | 'value' | 'any' | [Shape] | Fields

/** A name ends in "?" where the field may be missing, and in "|null" where it may be null. */
export interface Fields {
  [name: string]: Shape
}

const replies: Fields = {}

export function learnShapes(shapes: Fields): void {
  Object.assign(replies, shapes)
}

/** The value in its shape; undefined where it isn't there. The server writes "nothing" as null, false, [] or {}. */
function fit(value: unknown, shape: Shape): unknown {
  if (shape === 'any') return value
  if (value === null || value === undefined) return undefined
  if (shape === 'value') return value
  if (value === false) return undefined
  if (typeof value !== 'object') return shape === 'text' ? String(value) : shape === 'number' ? Number(value) || 0 : undefined
  if (typeof shape === 'string') return undefined
  const isEmpty = Object.keys(value).length === 0
  if (!Array.isArray(shape)) return isEmpty || Array.isArray(value) ? undefined : fitRecord(value, shape)
  if (isEmpty && !Array.isArray(value)) return undefined
  // A list with gaps in its numbering arrives as a record of its rows.
  if (!Array.isArray(value) && Object.keys(value).some(place => !/^\d+$/.test(place))) return undefined
  const [row] = shape
  // Lists of lists are read by their places, so an empty one keeps its own.
  return Object.values(value)
    .map(entry => fit(entry, row) ?? (Array.isArray(row) ? [] : undefined))
    .filter(entry => entry !== undefined)
}

function blank(shape: Shape): unknown {
  if (typeof shape === 'object') return Array.isArray(shape) ? [] : fitRecord({}, shape)
  return shape === 'text' ? '' : shape === 'number' ? 0 : undefined
}

function fitRecord(record: object, fields: Fields): object {
  const fitted: Record<string, unknown> = Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null))
  for (const [line, shape] of Object.entries(fields)) {
    const [, name, mark] = /^(.*?)(\?|\|null)?$/.exec(line)!
    const sent = (record as Record<string, unknown>)[name]
    const value = fit(sent, shape)
    if (value !== undefined) fitted[name] = value
    else if (mark === '|null') fitted[name] = null
    else if (mark === '?') delete fitted[name]
    else fitted[name] = blank(shape)
  }
  return fitted
}

/**
 * The data of a successful reply, made to keep the promises of its type: lists are lists, texts are texts, and no null stands
 * where the type has none. Undefined when the reply came without the data that belongs to it.
 */
export function fitData(key: string, data: unknown): unknown {
  const optional = replies[`${key}|null`]
  if (optional) return fit(data, optional) ?? null
  return replies[key] ? fit(data, replies[key]) : (data ?? null)
}
