/*
 * Runs what a person can do to messages already on the screen: recall, copy, forward and delete,
 * for one through the long-press menu or for several through multi-select. Opening the menu stores
 * the entry with its permitted actions, and choosing one closes the menu and carries it out.
 * Choosing many switches to the selection, which the forward and delete functions then read. The
 * server is asked first, and the entries on the screen change only after it agrees.
 */
import { shallowRef } from 'vue'
import type { Point } from '@/components/chat-row/long-press'
import { useBackToClose } from '@/composables/useBackToClose'
import { useBusy } from '@/composables/useBusy'
import { useEvent } from '@/composables/useEvent'
import { useNextStep } from '@/composables/useNextStep'
import { $http } from '@/kavero/request'
import { recallUnsent } from '@/kavero/shell/outbox'
import { isWaiting, unsentMessage } from '@/kavero/shell/unsent'
import { withEmojiCodes, withLineFeeds } from '@/kavero/utils/chat-text'
import { emojiList } from '@/kavero/utils/emoji'
import { copyText } from '@/runtime/device/device'
import { onVisit } from '@/runtime/stack/page-events'
import { progressOf } from './delivery'
import { hasBubble, type ChatEntry } from './entries'
import { forwardProblem, forwardRecordOf } from './forwarding'
import { menuOf, type MenuAction } from './menu'
import type { Thread } from './thread'
import type { Outbox } from './useOutbox'

/** The long-press menu and multi-select. */
export function useMessageActions({ kind, list_id, me, isInCharge }: Thread, outbox: Outbox) {
  const next = useNextStep()
  const { busy: isDeleting, run } = useBusy()
  const menu = shallowRef<{ entry: ChatEntry; actions: MenuAction[]; at: Point }>()
  /** In the order of ticking; undefined while multi-select is off. */
  const selection = shallowRef<ChatEntry[]>()

  const endSelection = (): void => (selection.value = undefined)
  /** What has been recalled meanwhile doesn't count. */
  const selected = (): ChatEntry[] => selection.value?.filter(hasBubble) ?? []

  function openMenu(entry: ChatEntry, at: Point): void {
    const actions = menuOf(entry, { isGroup: kind.isGroup, isInCharge: isInCharge(), progress: progressOf(entry) })
    // An empty menu is never shown, and during multi-select a long press opens none.
    if (actions.length > 0 && !selection.value) menu.value = { entry, actions, at }
  }

  async function recall(entry: ChatEntry): Promise<void> {
    const message = unsentMessage(entry.uuid)
    // A message still waiting to be sent is withdrawn on this device, without asking the server.
    if (isWaiting(message)) return recallUnsent(message)
    const { code } = await $http('imchat.withdraw', { list_id, type: 0, msg_id: entry.id, uuid: entry.uuid })
    if (code !== 1) return
    if (progressOf(entry)) outbox.discard(entry.uuid)
    // The entry is changed in place and keeps its uuid and position. As a system line it is also
    // proof against a late reply, because the timeline never turns such an entry back.
    Object.assign(entry, { type: 'system', msg: kind.ownRecallLine(me.username) })
  }

  function forward(entries: ChatEntry[], isSingle: boolean): void {
    // One message that can't be forwarded holds back the whole batch, and the first problem found
    // is the one told.
    const problem = entries.map(forwardProblem).find(Boolean)
    const records = entries.map(entry => forwardRecordOf(entry, list_id))
    // A batch travels as an array even when only one message is ticked, so the receiving page can
    // tell it from a single forward.
    if (problem) next.say(problem)
    else if (records.length > 0) void next.open({ path: '/pages/user/group_chat/relay', query: { query: isSingle ? records[0] : records } })
  }

  async function choose(action: MenuAction): Promise<void> {
    const entry = menu.value?.entry
    // The menu closes before anything is awaited, hence the entry is read first.
    menu.value = undefined
    // The message may have been recalled while the menu was open.
    if (!entry || !hasBubble(entry)) return
    // An empty array means that multi-select is on with nothing ticked, whereas undefined means
    // off.
    if (action === 'many') selection.value = []
    if (action === 'share') forward([entry], true)
    if (action === 'che') await recall(entry)
    if (action === 'copy') next.say((await copyText(withLineFeeds(withEmojiCodes(String(entry.msg), emojiList.value)))) ? '已复制到剪切板' : '复制失败')
  }

  function toggle(entry: ChatEntry): void {
    const ticked = selection.value
    // A new array is assigned each time, since a shallow ref doesn't notice a push. Ticking a, b
    // and then a again leaves only b.
    if (ticked && hasBubble(entry)) selection.value = ticked.includes(entry) ? ticked.filter(other => other !== entry) : [...ticked, entry]
  }

  async function deleteSelected(): Promise<void> {
    // The list is fixed before the request, so ticks changed while it runs affect neither what is
    // sent nor what is hidden.
    const entries = selected()
    if (entries.length === 0) return
    // Either identifier may be missing, so the other one steps in: the kind only says which is
    // preferred.
    const msg_id = entries.map(({ id, uuid }) => (kind.selectsById ? id || uuid : uuid || id))
    const reply = await run(() => $http('imchat.withdelete', { list_id, msg_id }))
    // After a failure the ticks stay, and the person can try again.
    if (reply?.code !== 1) return
    for (const entry of entries) {
      // The timeline keeps this flag when the history delivers the message again.
      entry.isDeleted = true
      // A file that is on its way is still awaited by the others.
      if (unsentMessage(entry.uuid) || progressOf(entry) !== 'sending') outbox.discard(entry.uuid)
    }
    next.say(reply.msg)
    endSelection()
  }

  // In a group the ticks are still there after a look at another page.
  if (!kind.isGroup) onVisit(endSelection)
  // The ticked entries have left the timeline by then, so the selection would point to messages no
  // longer shown.
  useEvent('chat_cleared', cleared => void (String(cleared.list_id) === list_id && endSelection()))
  // While multi-select is on, going back ends it instead of leaving the page.
  useBackToClose(() => Boolean(selection.value), endSelection)

  const forwardSelected = (): void => forward(selected(), false)
  return { menu, openMenu, choose, selection, selected, toggle, forwardSelected, deleteSelected, isDeleting, endSelection }
}
