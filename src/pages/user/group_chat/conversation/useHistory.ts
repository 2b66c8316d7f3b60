import { nextTick, onBeforeMount, onScopeDispose, ref, toRaw, watch } from 'vue'
import { useEvent } from '@/composables/useEvent'
import { useInterval } from '@/composables/useInterval'
import { $http, unasked } from '@/kavero/request'
import { queuedUpload, uploadOf } from '@/kavero/shell/uploads'
import type { ChatMessage } from '@/records/message'
import { watchNetwork } from '@/runtime/network/network'
import { addressOf, entryOfRecord, inMilliseconds, isEmpty, type ChatEntry, type EntryOf } from './entries'
import { fillMemo } from './money-notes'
import type { Thread } from './thread'
import type { ShownEntry } from './timeline'

const retryEvery = 5000
/** So long after it was sent, an empty picture is still expected to be filled. */
const uploadPatience = 24 * 3600 * 1000

const idOf = (record: ChatMessage | undefined): number => Number(record?.msg?.id) || 0

async function refreshPrice({ msg }: EntryOf<'goods'>): Promise<void> {
  const { code, data } = await unasked(() => $http('imchat.chat_goods_detail', { id: msg.id }, '', false))
  if (code === 1) msg.price = data.price ?? msg.price
}

/** The history shows an own picture, voice or video empty while its file still waits on this device. */
function withWaitingFile(entry: ChatEntry): ChatEntry {
  const item = entry.isMine && isEmpty(entry) && queuedUpload(entry.uuid)
  if (!item) return entry
  if (entry.type === 'voice') entry.msg = { url: '', length: item.voice_time ?? 0 }
  if (entry.type === 'video') entry.msg = { content: '', width: item.width, height: item.height }
  return { ...entry, local: item.content }
}

/** What was said before the page opened, page by page, and what was said while the gateway was away. */
export function useHistory({ kind, list_id, me, timeline, scroller }: Thread) {
  const state = ref<'loading' | 'more' | 'whole' | 'failed'>('more')
  let currentPage = 1
  let oldestId = 0
  /** Up to here nothing is missing. Live messages don't count: there may be a gap before them. */
  let newestId = 0
  let isBehind = false
  let loading = Promise.resolve()
  let catchingUp = Promise.resolve(true)
  const askedFor = new Set<string>()
  let clearings = 0

  const ask = (page: number, last_id: number, toast: boolean) =>
    unasked(() => $http('imchat.messageListChat_V2', { page, list_id, last_id, page_size: kind.pageSize }, '', toast))

  /** Takes records, the newest first, and answers with the entries that are new. */
  function take(records: ChatMessage[]): ShownEntry[] {
    const entries = records.flatMap(record => entryOfRecord(record) ?? []).map(withWaitingFile)
    for (const entry of entries) fillMemo(entry, kind, me.id)
    const added = timeline.merge(entries.reverse())
    for (const entry of added) if (entry.type === 'goods') void refreshPrice(entry)
    return added
  }

  async function loadPage(): Promise<void> {
    state.value = 'loading'
    const { code, data } = await ask(currentPage, oldestId, true)
    if (code !== 1) return void (state.value = 'failed')
    const isFirst = currentPage++ === 1
    const waitsAtTop = !isFirst && scroller.value?.isAtTop()
    const newest = take(data.list).at(-1)
    newestId ||= idOf(data.list[0])
    oldestId = idOf(data.list.at(-1)) || oldestId
    state.value = data.list.length > 0 ? 'more' : 'whole'
    await nextTick()
    if (newest && waitsAtTop && kind.olderPageAt) scroller.value?.showRow(timeline.entries.value.indexOf(newest), kind.olderPageAt)
  }

  /** The next older page, or once more the one that failed. */
  function loadOlder(): Promise<void> {
    if (state.value === 'more' || state.value === 'failed') loading = loadPage()
    return loading
  }

  function firstDoubtfulId(): number {
    const isAwaited = (entry: ChatEntry): boolean => isEmpty(entry) && Date.now() - inMilliseconds(entry.date ?? 0) < uploadPatience
    return Math.min(newestId, timeline.entries.value.find(isAwaited)?.order ?? newestId)
  }

  async function fetchMissed(): Promise<boolean> {
    await loading
    if (currentPage === 1) return loadOlder().then(() => currentPage > 1)
    const [until, clearingsBefore] = [firstDoubtfulId(), clearings]
    const missed: ChatMessage[] = []
    for (let page = 1, lastId = 0; ; page++) {
      const { code, data } = await ask(page, lastId, false)
      // An answer from before the history was cleared would bring it back.
      if (code !== 1 || clearings > clearingsBefore) return false
      missed.push(...data.list.filter(record => idOf(record) >= oldestId))
      const reached = idOf(data.list.at(-1))
      if (reached <= until || reached === lastId) break
      lastId = reached
    }
    if (take(missed).length > 0) scroller.value?.follow()
    newestId = Math.max(newestId, idOf(missed[0]))
    return true
  }

  /** Fetches all that is newer than what the page has; false when the server didn't tell. */
  function catchUp(): Promise<boolean> {
    isBehind = false
    catchingUp = catchingUp.then(fetchMissed).then(isDone => {
      isBehind = !isDone && currentPage > 1
      return isDone
    })
    return catchingUp
  }

  /** Own files that the server has, without having said where. */
  function unnamed(): ShownEntry[] {
    const isUnnamed = ({ uuid }: ChatEntry): boolean => uploadOf(uuid)?.state === 'done' && !uploadOf(uuid)?.url
    return timeline.entries.value.filter(entry => toRaw(entry).local && !entry.isDeleted && addressOf(entry) === '' && isUnnamed(entry))
  }

  /** The history names them. It is asked once for all that have arrived by then. */
  async function askForNames(): Promise<void> {
    await catchingUp
    const fresh = unnamed().filter(({ uuid }) => !askedFor.has(uuid))
    for (const { uuid } of fresh) askedFor.add(uuid)
    if (fresh.length > 0) void catchUp()
  }

  onBeforeMount(loadOlder)
  watch(unnamed, askForNames)
  useEvent('chat_connected', () => void catchUp())
  useEvent('chat_cleared', cleared => {
    if (String(cleared.list_id) !== list_id) return
    clearings++
    timeline.clear()
    state.value = 'whole'
  })
  useInterval(() => isBehind && catchUp(), retryEvery)
  onScopeDispose(watchNetwork(isConnected => void (isConnected && state.value === 'failed' && loadOlder())))

  return { state, loadOlder, take, currentPage: () => currentPage }
}

export type History = ReturnType<typeof useHistory>
