/** Values that travel to a page: texts, or whole records and lists. Numbers and switches arrive as text. */
// oxlint-disable-next-line typescript/no-explicit-any
export type Query = Record<string, any>

export interface Target {
  path: string
  query?: Query
}

// Marks a record or a list in an address; a text that begins with it is written with the mark doubled.
const mark = '~'

// The parameter that exists to hand a record to the next page. It holds plain JSON, without the mark.
const handOver = 'query'

function writeValue(name: string, value: unknown): string {
  if (typeof value === 'object') return (name === handOver ? '' : mark) + JSON.stringify(value)
  const text = String(value)
  return text.startsWith(mark) ? mark + text : text
}

function readValue(name: string, text: string): unknown {
  const isMarked = text.startsWith(mark)
  if (!isMarked && !(name === handOver && /^[{[]/.test(text))) return text
  if (text.startsWith(mark + mark)) return text.slice(1)
  try {
    return JSON.parse(isMarked ? text.slice(1) : text)
  } catch {
    return text
  }
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** "a=1&b=2" as a record. A "+" stays a "+": calling codes travel here. */
function readQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.replace(/^\?/, '').split('&')) {
    if (!pair) continue
    const equals = pair.indexOf('=')
    const name = decode(equals < 0 ? pair : pair.slice(0, equals))
    query[name] = readValue(name, equals < 0 ? '' : decode(pair.slice(equals + 1)))
  }
  return query
}

export function readTarget(target: string | Target): Required<Target> {
  const [address, given] = typeof target === 'string' ? [target, {}] : [target.path, target.query ?? {}]
  const question = address.indexOf('?')
  const path = question < 0 ? address : address.slice(0, question)
  const query = question < 0 ? {} : readQuery(address.slice(question + 1))
  for (const [name, value] of Object.entries(given)) {
    if (value !== undefined && value !== null) query[name] = typeof value === 'object' ? value : String(value)
  }
  return { path: path.startsWith('/') ? path : `/${path}`, query }
}

export function writeAddress({ path, query = {} }: Target): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(writeValue(name, value))}`)
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}
