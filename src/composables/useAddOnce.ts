import { isLost, type ApiReply } from '@/records/reply'
import { usePage } from '@/runtime/page-events'

interface Adding<Data> {
  add(): Promise<ApiReply>
  /** Asks for the list in which the new record would stand. */
  list(): Promise<ApiReply<Data>>
  isAmong(list: Data): boolean
}

/** Adds a record. Once an answer has been lost, the record is looked for before it is sent again, also after a reload. */
export function useAddOnce() {
  const page = usePage()

  return async function addOnce<Data>({ add, list, isAmong }: Adding<Data>): Promise<ApiReply> {
    const known = page.kept('unconfirmed') ? await list() : undefined
    if (known && known.code !== 1) return known
    // Noted before it is sent: a reload loses the answer, too.
    page.keep('unconfirmed', true)
    const reply = known && isAmong(known.data) ? { ...known, msg: '添加成功' } : await add()
    page.keep('unconfirmed', isLost(reply) || undefined)
    return reply
  }
}
