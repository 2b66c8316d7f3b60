import { unasked } from '@/kavero/request'
import { isLost, type ApiReply, type ServerNumber } from '@/records/reply'
import { hideLoading, showLoading } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'
import {
  beforeOf, doneElsewhere, fingerprintOf, mayRepeat, noteOf, readList, rowsSince, wantsAgain, wontTell,
  type Before, type Listed, type Listing, type Reading,
} from './unanswered'
import { useNextStep } from './useNextStep'

interface Adding<Data, Row> extends Listing<Data, Row> {
  /** Tells the lists apart that one page adds to, such as those of two shops. */
  to?: ServerNumber
  /** What the form holds, without passwords. */
  values: unknown
  add(): Promise<ApiReply>
  isAlike(row: Row): boolean
}

interface Unanswered {
  values: number
  before: Before
}

const outdated = '上次提交已成功，但之后的修改没有保存，再次提交可能会重复。'

/**
 * Adds a record, once. After a lost answer it is looked for before it is sent again, also by a form that is opened anew. Only a
 * row that wasn't there before counts, and its id becomes the data. Where the list can't tell, the person decides.
 */
export function useAddOnce() {
  const page = usePage()
  const next = useNextStep()

  async function read<Data, Row>({ list, rows }: Listing<Data, Row>, mostPages?: number): Promise<Reading<Row>> {
    showLoading('提交中...')
    return readList({ list: number => unasked(() => list(number)), rows }, mostPages).finally(hideLoading)
  }

  /** Completes with nothing when nothing was sent, and the person has been told why. */
  return function addOnce<Data, Row extends Listed>(adding: Adding<Data, Row>): Promise<ApiReply | undefined> {
    const note = noteOf<Unanswered>(`${page.route}_${adding.to ?? ''}`)
    const values = fingerprintOf(adding.values)
    /** Whoever has moved on doesn't learn of the success, and may come back to try again. */
    const forgetIfSeen = (): void => void (page.isInFront() && note.write(undefined))

    async function send(isAlone: () => boolean, before: Before, ifRefused?: Unanswered): Promise<ApiReply | undefined> {
      if (!isAlone()) return void next.say(doneElsewhere)
      if (!note.isOwnSession()) return undefined
      note.write({ values, before })
      const reply = await adding.add()
      // Another window may have lost one of its own meanwhile.
      if (!isAlone()) return reply
      if (reply.code === 1) forgetIfSeen()
      else if (!isLost(reply)) note.write(ifRefused)
      return reply
    }

    async function sendAgain(isAlone: () => boolean, earlier: Unanswered) {
      const now = await read(adding, Infinity)
      const found = rowsSince(earlier.before, now.rows).find(adding.isAlike)
      const isMade = found && earlier.before.isWhole
      if (isMade && earlier.values === values) {
        forgetIfSeen()
        return { code: 1, msg: '添加成功', data: found.id }
      }
      if (now.failure && !wontTell(now.failure)) return void next.say(now.failure.msg)
      // The earlier request may yet arrive, and then be the reason for a refusal.
      if (!found && !now.failure) return send(isAlone, beforeOf(now), earlier)
      return async () => {
        if (!page.isInFront() || !(await wantsAgain({ content: isMade ? outdated : mayRepeat }))) return undefined
        // Another window may have written it anew while the person was asked.
        if (JSON.stringify(note.read()) === JSON.stringify(earlier)) note.write(undefined)
        return addOnce(adding)
      }
    }

    return note.alone(async isAlone => {
      const earlier = note.read()
      return earlier ? sendAgain(isAlone, earlier) : send(isAlone, beforeOf(await read(adding)))
    })
  }
}
