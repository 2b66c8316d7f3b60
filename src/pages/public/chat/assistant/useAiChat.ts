/*
 * Runs the chat with the assistant: a typed question is checked, shown, sent after a pause, and
 * then gets its answer or goes back into the input. The list on screen is built from two sources,
 * the paged `history` of the server and `asked`, the questions of this visit. `underWay` points to
 * the question that has no result yet, so that a reload of the history can keep it.
 */
import { computed, reactive, ref } from 'vue'
import { useAiQuota } from '@/composables/useAiQuota'
import { useBusy } from '@/composables/useBusy'
import { useDraft } from '@/composables/useDraft'
import { usePagedList } from '@/composables/usePagedList'
import { useTimeout } from '@/composables/useTimeout'
import { $http, unasked } from '@/kavero/request'
import type { AiExchange } from '@/records/assistant'
import { isLost } from '@/records/reply'
import { showToast } from '@/runtime/screen/feedback'
import { onVisit } from '@/runtime/stack/page-events'
import { addedRows, msgList, timesAsked, type OwnQuestion } from './entries'

const pauseBeforeAnswer = 1000

/** Questions to the assistant and its answers. `grown` hears when the end of the chat should come into view. */
export function useAiChat(grown: () => void) {
  const after = useTimeout()
  const hasUsesLeft = useAiQuota()
  const { busy, run } = useBusy()
  const sendtext = useDraft()
  const asked = ref<OwnQuestion[]>([])
  const answered = (): OwnQuestion[] => asked.value.filter(own => own.answer !== undefined).toReversed()
  const history = usePagedList(page => $http('user.chat_list', { page }), {
    // Rows move down as questions are answered, so a later page may repeat some. The answered
    // questions, turned round to newest first, go before the known rows to match the server's
    // order, and only what lies beyond them is added.
    rows: ({ list }): AiExchange[] => (history.rows.length ? addedRows([...answered(), ...history.rows], list.data) : list.data),
    atOnce: false,
    followsPage: false,
  })
  let underWay: OwnQuestion | undefined

  function loadAnew(): Promise<void> {
    // Answered questions are dropped because the fresh history brings them. The open one stays,
    // marked so that it isn't shown twice if the history has it already.
    if (underWay) underWay.mayBeListed = true
    asked.value = underWay ? [underWay] : []
    return history.restart()
  }

  /** A question whose answer got lost may have been answered, and counted, all the same: the history knows. */
  async function answerTo(prompt: string): Promise<string | undefined> {
    // Without the history, an older answer to the same words would pass for this one.
    const isKnown = history.rows.length > 0 || !['loading', 'failed'].includes(history.state)
    // Example: if the newest 2 exchanges have this same question, a lost reply counts as answered
    // only when the server's list then begins with 3 of them. `Infinity` makes that comparison
    // fail whatever the list holds.
    const timesBefore = isKnown ? timesAsked(prompt, [...answered(), ...history.rows]) : Infinity
    const reply = await $http('user.chat_pelio', { prompt })
    if (!isLost(reply)) return reply.code === 1 ? reply.data.data : undefined
    const { code, data } = await unasked(() => $http('user.chat_list', { page: 1 }))
    return code === 1 && timesAsked(prompt, data.list.data) > timesBefore ? data.list.data[0]?.answer : undefined
  }

  async function getMsg(question: OwnQuestion): Promise<void> {
    question.isWaiting = true
    grown()
    question.answer = await answerTo(question.ask)
    question.isWaiting = false
    underWay = undefined
    // `||=` gives the question back for another try, but not over something typed in the meantime.
    if (question.answer === undefined) sendtext.value ||= question.ask
    grown()
  }

  async function tosend(): Promise<void> {
    const prompt = (sendtext.value = sendtext.value.trim())
    if (!prompt) return showToast('请输入内容')
    if (!(await hasUsesLeft()) || (await $http('user.prohibited_words', { prompt })).code !== 1) return
    // `reactive` is needed because `getMsg` changes the question through this reference; writes to
    // the plain object wouldn't redraw the chat.
    const question = (underWay = reactive({ key: Date.now(), ask: prompt, isWaiting: false, mayBeListed: false }))
    asked.value.push(question)
    // The checks above take time, so the input is emptied only if it still holds what is being
    // sent.
    if (sendtext.value === prompt) sendtext.value = ''
    grown()
    await new Promise<void>(resolve => after(pauseBeforeAnswer, resolve))
    await getMsg(question)
  }

  onVisit(() => void loadAnew())
  return reactive({ sendtext, history, busy, entries: computed(() => msgList(history.rows, asked.value)), tosend: () => run(tosend) })
}
