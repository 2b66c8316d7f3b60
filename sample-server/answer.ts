import type { ApiKey } from '../src/kavero/request/catalogue.ts'
import type { ApiReply, PagedList, Replies } from '../src/records/reply.ts'
import type { User } from './people/users.ts'
import type { World } from './world.ts'

/** What an answer is given: the request's fields, the visitor's own data, and who is signed in. */
export interface Call {
  fields: Fields
  world: World
  /** Null for a visitor. Never null where the catalogue says that the key needs a session. */
  user: User | null
  token: string
  /** The app's own address, without a closing slash. */
  origin: string
}

export interface Success<Data> extends ApiReply<Data> {
  code: 1
}

export interface Refusal extends ApiReply {
  code: -1 | 0 | 2 | 3 | 4 | 401
}

export type Outcome<Data = unknown> = Success<Data> | Refusal
export type Answer<Data = unknown> = (call: Call) => Outcome<Data> | Promise<Outcome<Data>>
export type SignedInCall = Call & { user: User }

/** What the app expects of a key. */
export type DataOf<Key extends ApiKey> = Key extends keyof Replies ? Replies[Key] : unknown

export type Answers = { [Key in ApiKey]?: Answer<DataOf<Key>> }
export type Claims = { [Key in ApiKey]?: (call: Call) => ReturnType<Answer<DataOf<Key>>> | undefined }
/** Asked for signed-in users only, with the record as it stands so far. */
export type Additions = { [Key in ApiKey]?: (call: SignedInCall, record: DataOf<Key>) => Partial<DataOf<Key>> }

export const ok = <Data>(data: Data, msg = ''): Success<Data> => ({ code: 1, msg, data })
export const refuse = (msg: string, code: Refusal['code'] = 0): Refusal => ({ code, msg, data: null })
export const sessionExpired = (): Refusal => refuse('请先登录', 401)

/** Thrown from anywhere below an answer, it becomes the answer: a check that nobody can forget to look at. */
export class Refused extends Error {}

export function refusalOf(error: unknown): Refusal {
  if (error instanceof Refused) return refuse(error.message)
  throw error
}

/** An answer for a signed-in user, also where the catalogue leaves the key open. */
export const signedIn =
  <Result>(answer: (call: SignedInCall) => Result) =>
  (call: Call): Result | Refusal =>
    call.user ? answer({ ...call, user: call.user }) : sessionExpired()

export function pageOf<T>(rows: T[], fields: Fields, size = 10): PagedList<T> & { total: number; per_page: number } {
  const perPage = Math.min(Math.max(fields.number('per_page') || size, 1), 100)
  const page = Math.max(fields.number('page'), 1)
  return {
    current_page: page,
    last_page: Math.max(Math.ceil(rows.length / perPage), 1),
    per_page: perPage,
    total: rows.length,
    data: rows.slice((page - 1) * perPage, page * perPage),
  }
}

/** The fields of a request. They come as text from a query and as any JSON value from a body, so read them by kind. */
export class Fields {
  constructor(private readonly values: Record<string, unknown> = {}) {}

  has(name: string): boolean {
    return Object.hasOwn(this.values, name) && this.values[name] != null
  }

  value(name: string): unknown {
    return this.has(name) ? this.values[name] : undefined
  }

  text(name: string): string {
    const value = this.value(name)
    return typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''
  }

  /** 0 for anything that isn't a number. */
  number(name: string): number {
    const value = Number(this.text(name))
    return Number.isFinite(value) ? value : 0
  }

  /** A list as JSON, as JSON text, or as text with commas. */
  list(name: string): unknown[] {
    const value = this.value(name)
    if (Array.isArray(value)) return value
    const text = this.text(name)
    if (!text) return []
    if (!text.startsWith('[')) return text.split(',')
    try {
      return JSON.parse(text) as unknown[]
    } catch {
      return []
    }
  }

  /** The records of a list, each to be read like the request itself. */
  records(name: string): Fields[] {
    return this.list(name)
      .filter(entry => typeof entry === 'object' && entry !== null)
      .map(entry => new Fields(entry as Record<string, unknown>))
  }

  ids(name: string): number[] {
    return this.list(name).map(Number).filter(Number.isInteger)
  }

  file(name: string): File | undefined {
    const value = this.value(name)
    return value instanceof File ? value : undefined
  }
}
