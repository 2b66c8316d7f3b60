import { useEvent } from '@/composables/useEvent'
import { useNextStep } from '@/composables/useNextStep'
import { $http, unasked } from '@/kavero/request'
import { sendChatFrame } from '@/kavero/shell/chat'
import type { HistoryPage, LiveMessage } from '@/records/message'
import { isOn, type ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'
import { onShow, usePage } from '@/runtime/stack/page-events'
import { settledAs, transferStates } from '../red_bag/settlement'
import { entryOfFrame, isEmpty, isNotice, type EntryOf } from './entries'
import { fillMemo } from './money-notes'
import type { Thread } from './thread'
import type { ShownEntry } from './timeline'
import type { History } from './useHistory'

/** Gets each live frame of the conversation, with its entry when that is new on the screen. */
type LiveListener = (frame: LiveMessage, entry: ShownEntry | undefined) => void

/** What comes over the gateway while the conversation is open. */
export function useLiveFrames({ kind, list_id, user_id, me, ownName, timeline, scroller }: Thread, past: History) {
  const page = usePage()
  const next = useNextStep()
  const listeners: LiveListener[] = []
  const names = new Map<string, Promise<string | undefined>>()
  let awaitsHistory = false
  let lastRecordId: ServerNumber = ''

  async function askName(to_uid: string): Promise<string | undefined> {
    const { code, data } = await unasked(() => $http('imchat.get_user_remarks', { to_uid, list_id }, '', false))
    if (code !== 1) names.delete(to_uid)
    return (code === 1 && data.nickname) || undefined
  }

  /** The name by which the user knows somebody here; undefined when the server doesn't tell. */
  function nameOf(userId: ServerNumber): Promise<string | undefined> {
    const id = String(userId)
    if (!names.has(id)) names.set(id, askName(id))
    return names.get(id)!
  }

  function recall({ message, is_self }: LiveMessage): void {
    const entry = timeline.find(message?.uuid)
    if (!entry || isNotice(entry)) return
    const line = isOn(is_self) ? kind.ownRecallLine(me.username) : kind.recallLine(entry.name || ownName())
    Object.assign(entry, { type: 'system', msg: line })
  }

  /** A status message settles the transfer that it names, if it comes from that transfer's payee. */
  function takeTransfer({ msg, senderId }: EntryOf<'transfer'>): void {
    const settled = timeline.find(msg.uuid)
    if (settled?.type !== 'transfer' || settled.msg === msg || String(settled.msg.to_uid) !== senderId) return
    Object.assign(settled.msg, settledAs(Number(msg.status) || transferStates.returned))
  }

  async function learnNames(entry: ShownEntry): Promise<void> {
    if (entry.type === 'system_v2') entry.msg.send_user_name = (await nameOf(entry.msg.send_user)) ?? entry.msg.send_user_name
    else if (kind.isGroup && !isNotice(entry)) entry.name = (await nameOf(entry.senderId)) ?? entry.name
  }

  function show(frame: LiveMessage): ShownEntry | undefined {
    const entry = entryOfFrame(frame)
    if (!entry || isEmpty(entry)) return undefined
    fillMemo(entry, kind, me.id)
    // The frame of an own message still tells its echo where it stands.
    const isIgnored = !kind.takesOwnFrames && !isNotice(entry) && [me.id, ''].includes(entry.senderId)
    if (isIgnored && !timeline.find(entry.uuid)) return undefined
    const added = timeline.add(entry)
    if (!added) return undefined
    scroller.value?.follow()
    if (added.type === 'transfer') takeTransfer(added)
    void learnNames(added)
    return added
  }

  function takeMessage(frame: LiveMessage): void {
    if (String(frame.message?.list_id) !== list_id) return
    const entry = frame.type === 'che' ? void recall(frame) : show(frame)
    for (const listener of listeners) listener(frame, entry)
  }

  /** The gateway's answer names no conversation, so only the page in front asks. */
  function askHistory(): void {
    if (isOn(getStorage('config')?.message_list_type) || !page.isInFront()) return
    const data = { list_id, user_id, page: past.currentPage(), last_id: lastRecordId }
    awaitsHistory = sendChatFrame({ identify: 'chat', type: 'message_list', data })
  }

  function takeHistory(records: HistoryPage | undefined): void {
    if (!awaitsHistory || !Array.isArray(records?.list)) return
    awaitsHistory = false
    lastRecordId = records.list[0]?.id ?? lastRecordId
    past.take(records.list.filter(Boolean))
  }

  useEvent(kind.event, ({ code, type, data }) => {
    if (code !== 1) next.say('连接错误，正在重试~')
    else if (type === 'init') askHistory()
    else if (type === 'message_list') takeHistory(data?.message_list as HistoryPage | undefined)
    else if (type === 'message' && data) takeMessage(data as LiveMessage)
  })
  // A remark may have been changed on the page that lay over this one.
  onShow(() => names.clear())

  return { nameOf, onLive: (listener: LiveListener): void => void listeners.push(listener) }
}
