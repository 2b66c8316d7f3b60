import { reactive, shallowRef, toRaw } from 'vue'
import { settledAs } from '../red_bag/settlement'
import { isEmpty, type ChatEntry } from './entries'

/** An entry as the screen has it. What is changed in it shows. */
export type ShownEntry = ChatEntry & { readonly key: number }

/** A burst of messages is drawn at most once in so many milliseconds. */
const drawEvery = 100

/** An entry that the server hasn't placed yet stays behind the one that it follows. */
function inOrder(entries: ShownEntry[]): ShownEntry[] {
  let rank = 0
  const ranked = entries.map(entry => ({ entry, rank: (rank = toRaw(entry).order ?? rank) }))
  return ranked.sort((one, other) => one.rank - other.rank).map(({ entry }) => entry)
}

/** What the server says of a message that is on the screen already. A recall is never taken back by a late reply. */
function update(known: ChatEntry, { id, order, type, msg, isDeleted }: ChatEntry): void {
  Object.assign(known, { id: id ?? known.id, order: order ?? known.order, isDeleted: isDeleted || known.isDeleted })
  const isMoney = type === 'envelope' || type === 'transfer'
  if (known.type === 'system' || isEmpty({ type, msg } as ChatEntry)) return
  if (type === 'system' || isEmpty(known) || type === 'file' || type === 'card') Object.assign(known, { type, msg })
  // The history tells how a red packet or a transfer stands by now.
  else if (isMoney && known.type === type && Number(msg.status) && Number(msg.status) !== Number(known.msg.status))
    Object.assign(known.msg, type === 'transfer' ? settledAs(msg.status) : { status: msg.status })
}

/** The entries of one conversation, the oldest first and each only once, in whatever order and however often they arrive. */
export function createTimeline() {
  const entries = shallowRef<ShownEntry[]>([])
  const byUuid = new Map<string, ShownEntry>()
  const byOrder = new Map<number | undefined, ShownEntry>()
  let all: ShownEntry[] = []
  let lastKey = 0
  let isResting = false

  function drawSoon(): void {
    if (isResting || entries.value === all) return
    entries.value = all = inOrder(all)
    isResting = true
    setTimeout(() => {
      isResting = false
      drawSoon()
    }, drawEvery)
  }

  /** Answers with the entry when it is new. */
  function take(entry: ChatEntry): ShownEntry | undefined {
    // A notice may carry the uuid of the message that it tells of.
    const uuid = entry.type === 'system_v2' ? '' : entry.uuid
    const known = byUuid.get(uuid) ?? byOrder.get(entry.order)
    const shown = known ?? (reactive({ ...entry, key: ++lastKey }) as ShownEntry)
    if (known) update(known, entry)
    if (uuid) byUuid.set(uuid, shown)
    if (entry.order) byOrder.set(entry.order, shown)
    return known ? undefined : shown
  }

  return {
    entries,
    find: (uuid: string | undefined): ShownEntry | undefined => byUuid.get(uuid ?? ''),
    /** An echo or a live message. Answers with the entry when it is new. */
    add(entry: ChatEntry): ShownEntry | undefined {
      const added = take(entry)
      all = all.concat(added ?? [])
      // What the person has just sent never waits.
      if (entry.isMine && !entry.order) isResting = false
      drawSoon()
      return added
    },
    clear(): void {
      byUuid.clear()
      byOrder.clear()
      entries.value = all = []
    },
    /** Records of the history, the oldest first. Answers with those that are new. */
    merge(records: ChatEntry[]): ShownEntry[] {
      const added = records.flatMap(record => take(record) ?? [])
      entries.value = all = inOrder([...added, ...all])
      return added
    },
  }
}

export type Timeline = ReturnType<typeof createTimeline>
