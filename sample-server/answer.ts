import type { ApiKey } from '../src/kavero/request/catalogue.ts'
import type { ApiReply, PagedList } from '../src/records/reply.ts'
import type { User, World } from './world.ts'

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

export type Answer = (call: Call) => ApiReply | Promise<ApiReply>
export type Answers = Partial<Record<ApiKey, Answer>>

export const ok = <T>(data: T, msg = ''): ApiReply<T> => ({ code: 1, msg, data })
export const refuse = (msg: string): ApiReply<null> => ({ code: 0, msg, data: null })
export const sessionExpired = (): ApiReply<null> => ({ code: 401, msg: '请先登录', data: null })

/** An answer for a signed-in user, also where the catalogue leaves the key open. */
export const signedIn =
  (answer: (call: Call & { user: User }) => ApiReply | Promise<ApiReply>): Answer =>
  call => (call.user ? answer({ ...call, user: call.user }) : sessionExpired())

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
