import { holdSession } from '@/kavero/request'
import { useUserStore } from '@/kavero/store/user'
import type { ApiReply, PagedList, ServerNumber } from '@/records/reply'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import { doAlone } from '@/runtime/device/windows'
import { hideToast, showModal, showToast, type ModalOptions } from '@/runtime/screen/feedback'

/* What `useOrderOnce`, `useAddOnce`, `useDoubt` and `useSpentCodes` have in common. */

/**
 * The note of what the signed-in person has sent about a matter without getting an answer. It is written before the request
 * leaves, and outlasts the page, a restart and a sign-out. Every window reads it, and no other person.
 */
export function noteOf<Note>(matter: string) {
  const key = `unanswered_${useUserStore().userInfo.id}_${matter}` as const
  const read = () => getStorage(key) as Note | undefined
  const write = (note: Note | undefined): void => (note === undefined ? removeStorage(key) : setStorage(key, note))

  /**
   * No list shows what is still on its way, so a matter takes one attempt at a time, from whichever page or window. `isAlone`
   * turns false when another window has taken over. What waits for the person comes back as a function: it bars nobody.
   */
  async function alone<Result>(attempt: (isAlone: () => boolean) => Promise<Result | (() => Promise<Result>)>): Promise<Result | undefined> {
    let done: { result: Result | (() => Promise<Result>) } | undefined
    await doAlone(key, async isAlone => void (done = { result: await attempt(isAlone) }))
    if (!done) showToast('上次提交仍在处理中，请稍后再试')
    const result = done?.result
    return result instanceof Function ? result() : result
  }

  return { read, write, alone, isOwnSession: holdSession() }
}

/** For a window that has slept through its own attempt. */
export const doneElsewhere = '已在其他窗口提交，请先核对'

export const mayRepeat = '上次提交的结果尚未确认，再次提交可能会重复。'

/** Leaves it to the person whether to send again. The toast about the lost answer would cover the question. */
export async function wantsAgain(question: ModalOptions): Promise<boolean> {
  hideToast()
  return (await showModal({ title: '温馨提示', cancelText: '暂不提交', confirmText: '仍要提交', ...question })).confirm
}

/** Tells whether the same is sent again, without leaving it on the phone. */
export const fingerprintOf = (value: unknown): number =>
  [...JSON.stringify(value)].reduce((sum, letter) => (Math.imul(sum, 31) + letter.codePointAt(0)!) | 0, 0)

export interface Listed {
  id: ServerNumber
}

/** The list in which a new record would stand. */
export interface Listing<Data, Row> {
  list(page: number): Promise<ApiReply<Data>>
  rows(data: Data): Row[] | Pick<PagedList<Row>, 'data' | 'last_page'>
}

/** Its rows, as far as they could be read. */
export interface Reading<Row> {
  rows: Row[]
  isWhole: boolean
  failure?: ApiReply
}

/** The server has answered, but without the list. That proves no record missing, and asking again won't help. */
export const wontTell = ({ code, isEmpty }: ApiReply): boolean => code === 0 || isEmpty === true

/** Of a list with more than `mostPages`, only the first page is read. */
export async function readList<Data, Row>({ list, rows }: Listing<Data, Row>, mostPages = 5): Promise<Reading<Row>> {
  const read: Row[] = []
  for (let page = 1; ; page++) {
    const reply = await list(page)
    if (reply.code !== 1 || reply.isEmpty) return { rows: read, isWhole: false, failure: reply }
    const part = rows(reply.data)
    const { data, last_page } = Array.isArray(part) ? { data: part, last_page: 1 } : part
    read.push(...data)
    const hasMore = page < Number(last_page)
    if (!hasMore || Number(last_page) > mostPages) return { rows: read, isWhole: !hasMore }
  }
}

/** What a list held before something was sent. Only where it is whole does a row that it lacks prove to be new. */
export interface Before {
  ids: string[]
  isWhole: boolean
}

export const beforeOf = ({ rows, isWhole }: Reading<Listed>): Before => ({ ids: rows.map(({ id }) => String(id)), isWhole })

export const rowsSince = <Row extends Listed>({ ids }: Before, rows: Row[]): Row[] => rows.filter(({ id }) => !ids.includes(String(id)))
