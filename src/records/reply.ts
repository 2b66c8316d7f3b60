/**
 * The data that belongs to each key. Every records file adds the lines of its own keys:
 * `declare module './reply' { interface Replies { 'goods.detail': GoodsInfo } }`.
 * A code 1 without that data counts as lost. Write `| null` where nothing is an answer too, `unknown` where nobody reads it. A type
 * that promises nothing but lists, and figures about them, needs no `| null`: its lists are empty then.
 */
export interface Replies {}

/** The keys whose data is a `Data`, for code that serves several. */
export type KeyFor<Data> = { [Key in keyof Replies]: Replies[Key] extends Data ? Key : never }[keyof Replies]

/** What every call to the server completes with. A page acts on code 1. */
export interface ApiReply<T = unknown> {
  /** 1 success, 0 refused (`msg` says why), 401 session expired, -1 lost. Some keys have more codes, also a -1 of their own. */
  code: number
  msg: string
  data: T
  lost?: true
  /** Lost, though the server has answered: with an error page, or something else that is no reply. */
  isGarbled?: true
  /** The server has said yes, but without the data that belongs to the key. Lost, unless that is nothing but lists. */
  isEmpty?: true
}

/** No usable answer arrived: the server may or may not have done what it was asked. */
export const isLost = (reply: ApiReply): boolean => reply.lost === true

/** The server has been reached, though it may have refused or sent nothing: to ask again would change little. */
export const hasAnswered = (reply: ApiReply): boolean => !isLost(reply) || reply.isEmpty === true

/** A switch of the server, which says yes with 1, "1" or true. */
export const isOn = (flag: unknown): boolean => flag === 1 || flag === '1' || flag === true

/** A mark that may hold anything, such as the id of what it tells about: nothing is written as 0 and "0" too. */
export const isSet = (mark: unknown): boolean => Boolean(mark) && mark !== '0'

export interface PagedList<T> {
  current_page: number
  last_page: number
  data: T[]
}

/** Rows that the app asks for because they exist: an answer without them counts as lost, and not as an empty list. */
export type KnownRows<Row> = Row[]

/** Texts by their key. Where the keys run 0, 1, 2 …, the server sends a list. */
export type Labels = Record<string, string> | string[]

/** An id, a count or a switch: the server sends them as numbers or as texts. */
export type ServerNumber = number | string

// What a page only shows or follows when it is there. The server writes "not set" as 0, which must not arrive as a text that counts
// as set. Times, pictures and links need none of these types: the build knows them by their names.

/** Words, such as a remark: the number 0 arrives empty, and a "0" that somebody wrote stays. */
export type TextOrNone = string
/** A phone number or a code: 0 and "0" arrive empty. */
export type CodeOrNone = string
/** An id or a price: "0" arrives as the number. */
export type NumberOrNone = ServerNumber

/**
 * A record that the app hands back to the server whole. Pages read it fitted to its type like any other; `$http` sends each member
 * that they haven't changed as it came, nulls too. Copy it whole (`{ ...row }`), and let the records within it extend this as well.
 * A form that only picks fields from it sends them through `asTheyCame`.
 */
export interface GoesBackWhole {
  /** The request layer's note of what it has fitted. It is never sent. */
  $fitted?: unknown
}
