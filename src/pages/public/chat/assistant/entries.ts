import type { AiExchange } from '@/records/assistant'

export interface AiChatEntry {
  key: string
  type: 'AI' | 'user'
  data: string
  isWaiting?: boolean
}

/** A question of this visit. */
export interface OwnQuestion {
  key: number
  ask: string
  answer?: string
  isWaiting: boolean
  /** The history was loaded anew while it was under way, and so may hold it too. */
  mayBeListed: boolean
}

const greeting = '您好，我是人工智能中文机器人，快来和我对话吧，可以尽量描述你的需求，已获得更好的回答内容。'

function pair(key: string, ask: string, answer?: string, isWaiting = false): AiChatEntry[] {
  const said = isWaiting ? '正在努力组织语言' : answer
  const question: AiChatEntry = { key: `${key}?`, type: 'user', data: ask }
  return said === undefined ? [question] : [question, { key: `${key}!`, type: 'AI', data: said, isWaiting }]
}

/** How often the same question stands at the top of exchanges that begin with the newest. */
export function timesAsked(ask: string, exchanges: Pick<AiExchange, 'ask'>[]): number {
  const other = exchanges.findIndex(exchange => exchange.ask !== ask)
  return other < 0 ? exchanges.length : other
}

/** What an older page adds to the exchanges that are known, newest first: each new question has pushed one of them on to it. */
export function addedRows(known: Partial<AiExchange>[], page: AiExchange[]): AiExchange[] {
  const isSame = (one: Partial<AiExchange>, other: AiExchange): boolean =>
    one.id && other.id ? one.id === other.id : one.ask === other.ask && one.answer === other.answer
  const start = known.findIndex((_, place) => known.slice(place).every((exchange, row) => !page[row] || isSame(exchange, page[row])))
  return start < 0 ? page : page.slice(known.length - start)
}

/** From top to bottom: the greeting, the history (which comes newest first), and what has been asked since. */
export function msgList(history: AiExchange[], asked: OwnQuestion[]): AiChatEntry[] {
  // Each new question pushes a row from one page on to the next.
  const rows = history.filter(({ id }, place) => id === undefined || history.findIndex(other => other.id === id) === place)
  const isListed = ({ mayBeListed, ask, answer }: OwnQuestion): boolean => mayBeListed && rows[0]?.ask === ask && rows[0].answer === answer
  return [
    { key: 'greeting', type: 'AI', data: greeting },
    ...rows.map(({ ask, answer }, place) => pair(`row ${place}`, ask, answer)).toReversed().flat(),
    ...asked.filter(own => !isListed(own)).flatMap(({ key, ask, answer, isWaiting }) => pair(`own ${key}`, ask, answer, isWaiting)),
  ]
}
