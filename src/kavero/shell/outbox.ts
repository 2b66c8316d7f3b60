import { watch } from 'vue'
import { holdSession } from '@/kavero/request'
import type { ChatFrame } from '@/records/frame'
import type { FileContent, LiveMessage } from '@/records/message'
import { unsentPrefix, type UnsentMessage } from '@/records/storage'
import { watchForeground } from '@/runtime/device/app-events'
import { listen } from '@/runtime/device/bus'
import { getStorage } from '@/runtime/device/storage'
import { doAlone, watchOtherWindowsUnder } from '@/runtime/device/windows'
import { isOwnFault } from '@/runtime/network/faults'
import { watchNetwork } from '@/runtime/network/network'
import { showToast } from '@/runtime/screen/feedback'
import { pageStack } from '@/runtime/stack/pages'
import { postOnce, type Outcome } from './post-once'
import { isSignedInAs, noteWriter, seemsSignedIn } from './sender'
import { amend, dropUnsent, forgetUnsent, isStatusMessage, isWaiting, keepUnsent, readUnsent, reread, unsentIn, unsentMessage, uploadingMessages } from './unsent'
import { queueUpload, retryUpload, uploadFile, uploadOf } from './uploads'

/* Sends the user's chat messages, whichever page is open: those of one conversation in their order, and by one window. */

export type NewMessage = Omit<UnsentMessage, 'date' | 'state'>

/** How many posts of a message may fail while the history answers … */
const mostFailures = {
  /** … with an error page, before it counts as refused; */
  broken: 3,
  /** … without an answer, before the next message is tried. If that gets through, the line is not to blame; */
  inTheWay: 4,
  /** … at all. */
  ever: 20,
}
/** After so many rounds in vain, the next ones come at longer intervals. */
const quickRounds = 4
const longInterval = 15_000
const droppedStaysFor = 1000
/** So long a recalled message may yet turn up on the server. */
const recalledStaysFor = 60_000
const timeBetweenPasses = 3000

/** How the sending for one user and conversation stands in this window. */
interface Line {
  isBusy?: boolean
  isCalledAgain?: boolean
  roundsInVain: number
  lastRound: number
}

const lines = new Map<string, Line>()

const nameOf = ({ user_id, list_id }: UnsentMessage): string => `outbox ${user_id} ${list_id}`
const isInSight = ({ list_id }: UnsentMessage): boolean => String(pageStack().at(-1)?.query.list_id) === String(list_id)

/** A recalled message has turned up after all. While it still waits, its next turn takes it back. */
function takeBackLater(message: UnsentMessage): void {
  if (message.state !== 'dropped' || !message.inDoubtUntil) return
  amend(message, { state: 'unanswered' })
  resumeOutbox()
}

/** The server is known to have this message: its file may follow. */
export function noteArrival(uuid: string): void {
  const known = unsentMessage(uuid)
  const message = known && reread(known)
  if (message?.isRecalled) return takeBackLater(message)
  if (!message || message.state === 'dropped') return
  if (message.upload) queueUpload(message.upload)
  forgetUnsent(message)
}

/** A message keeps its mark. Where nobody sees that, they are told. */
function giveUp(name: UnsentMessage, { end, problem }: Outcome): void {
  const message = reread(name)
  if (!isWaiting(message)) return
  if (message.isRecalled) return dropUnsent(message)
  if (isStatusMessage(message)) dropUnsent(message, problem)
  else amend(message, { state: end === 'gone' ? 'gone' : 'refused', problem })
  if (isInSight(message)) showToast(problem || '发送失败')
  else if (!isStatusMessage(message) && seemsSignedIn(message.user_id)) showToast(problem ? `有消息未发送：${problem}` : '有消息未发送')
}

function markUnanswered(messages: UnsentMessage[]): void {
  const fresh = messages.filter(({ state }) => state === 'sending')
  for (const message of fresh) amend(message, { state: 'unanswered' })
  const isUnseen = fresh.some(message => !message.isRecalled && !isInSight(message))
  if (isUnseen) showToast(isOwnFault() ? '有消息未发送：应用出错了' : '有消息未发送，网络恢复后将自动重发')
}

/** Takes what a try has shown, and answers with what the round does next. */
function takeOutcome(message: UnsentMessage, outcome: Outcome): 'settled' | 'again' | 'pass' | 'stop' {
  const { end } = outcome
  if (end === 'arrived') noteArrival(message.uuid)
  if (!isWaiting(reread(message))) return 'settled'
  const failures = end === 'cutOff' ? 0 : (message.failures ?? 0) + 1
  amend(message, { failures })
  const isOver = end === 'refused' || end === 'gone' || end === 'recalled'
  if (isOver || failures >= (end === 'broken' ? mostFailures.broken : mostFailures.ever)) {
    giveUp(message, outcome)
    return 'settled'
  }
  return end === 'broken' ? 'again' : failures >= mostFailures.inTheWay ? 'pass' : 'stop'
}

/** Goes through the waiting messages of one conversation, also those that come meanwhile. True when none is left. */
async function sendRound(first: UnsentMessage, isAlone: () => boolean): Promise<boolean> {
  const isSameSession = holdSession()
  const isItsTurn = (): boolean => isSameSession() && isAlone()
  const waiting = () => readUnsent().filter(message => nameOf(message) === nameOf(first) && isWaiting(message))
  const passed = new Map<string, UnsentMessage>()
  let goesOn = await isSignedInAs(first.user_id)
  while (goesOn && isItsTurn()) {
    const message = waiting().find(({ uuid }) => !passed.has(uuid))
    if (!message) break
    const step = takeOutcome(message, await postOnce(message, isItsTurn))
    if (step === 'pass') passed.set(message.uuid, message)
    if (!reread(message)) {
      for (const overtaken of passed.values()) giveUp(overtaken, { end: 'refused' })
      passed.clear()
    }
    goesOn = step !== 'stop'
  }
  const left = waiting()
  if (isItsTurn()) markUnanswered(left)
  return left.length === 0
}

async function work(message: UnsentMessage, line: Line): Promise<void> {
  line.isBusy = true
  try {
    do {
      line.isCalledAgain = false
      await doAlone(nameOf(message), async isAlone => {
        line.roundsInVain = (await sendRound(message, isAlone)) ? 0 : line.roundsInVain + 1
        line.lastRound = Date.now()
      })
    } while (line.isCalledAgain)
  } finally {
    line.isBusy = false
  }
}

/** Starts on the conversations in which messages of the signed-in user wait. Without news, a line that is down is given time. */
function sendWaiting(hasNews: boolean): void {
  const waiting = readUnsent().filter(message => isWaiting(message) && seemsSignedIn(message.user_id))
  for (const [name, newest] of new Map(waiting.map(message => [nameOf(message), message]))) {
    const line = lines.get(name) ?? { roundsInVain: 0, lastRound: 0 }
    lines.set(name, line)
    if (hasNews) Object.assign(line, { roundsInVain: 0, isCalledAgain: true })
    const rests = newest.state !== 'sending' && line.roundsInVain >= quickRounds && Math.abs(Date.now() - line.lastRound) < longInterval
    if (!line.isBusy && !rests) void work(newest, line)
  }
}

/** The line may work again: whatever waits gets a try now. */
export const resumeOutbox = (): void => sendWaiting(true)

/** One of the regular passes over the messages and the files. */
function tendOutbox(): void {
  if (!getStorage('token')) return
  for (const message of readUnsent()) {
    const staysFor = message.isRecalled && message.inDoubtUntil ? recalledStaysFor : droppedStaysFor
    if (message.state === 'dropped' && Date.now() - message.date > staysFor) forgetUnsent(message)
  }
  sendWaiting(false)
  uploadFile()
}

/** Keeps a message on the device until the server has it, under the same uuid through every try and every restart. */
export function addToOutbox(message: NewMessage): void {
  const date = Math.max(Date.now(), (readUnsent().at(-1)?.date ?? 0) + 1)
  const { upload } = message
  const goesAhead = upload?.type === 'file'
  // Other windows look for the document as soon as they hear of its message.
  if (goesAhead) queueUpload(upload)
  keepUnsent({ ...message, date, state: goesAhead ? 'uploading' : 'sending' })
  noteWriter(message.user_id)
  resumeOutbox()
}

/** The person asks for another try of a message that has failed, or of its file. */
export function resend(uuid: string): void {
  const message = unsentMessage(uuid)
  if (!message || message.state === 'uploading') return retryUpload(uuid)
  for (const other of unsentIn(message.user_id, message.list_id)) {
    if (other.state === 'unanswered' || (other.state === 'refused' && other.uuid === uuid)) amend(other, { state: 'sending', problem: undefined })
  }
  resumeOutbox()
}

/** The document has arrived: its message can name it. */
function sendUploaded(messages: UnsentMessage[]): void {
  for (const message of messages) {
    const { url: content, size } = uploadOf(message.uuid) ?? {}
    const msg = { ...(message.msg as FileContent), content, size }
    if (reread(message)?.state === 'uploading') amend(message, { state: 'sending', content, msg, upload: undefined })
  }
  if (messages.length > 0) resumeOutbox()
}

/** Takes back a message that isn't known to have arrived. */
export function recallUnsent(message: UnsentMessage): void {
  amend(message, { isRecalled: true })
  resumeOutbox()
}

function takeFrame({ code, data }: ChatFrame): void {
  const uuid = (data as LiveMessage | null | undefined)?.msg?.uuid
  if (code === 1 && uuid) noteArrival(String(uuid))
}

function sendEverything(): void {
  resumeOutbox()
  uploadFile()
}

function startOutbox(): void {
  sendEverything()
  setInterval(tendOutbox, timeBetweenPasses)
  watchForeground(inFront => void (inFront && sendEverything()))
  watchOtherWindowsUnder(unsentPrefix, readUnsent)
  watch(() => uploadingMessages().filter(({ uuid }) => uploadOf(uuid)?.url), sendUploaded, { immediate: true })
  watchNetwork(isConnected => void (isConnected && resumeOutbox()))
  listen('chat_connected', resumeOutbox)
  listen('chat_one', takeFrame)
  listen('chat_group', takeFrame)
  listen('chat_cleared', ({ list_id }) => {
    for (const message of unsentIn(String(getStorage('userInfo')?.id), list_id)) dropUnsent(message)
  })
}

// Whoever fetches this code sets it going: see wake-outbox.ts.
startOutbox()
