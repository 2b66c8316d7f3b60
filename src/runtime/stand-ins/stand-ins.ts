import { markRaw, shallowReactive } from 'vue'
import { appOrigin } from '../device/device'
import { request } from '../network/http'
import { ask, type Asked } from '../screen/feedback'

/**
 * Some services exist only inside a phone shell or behind a closed kit: payment apps, WeChat, push, rewarded video.
 * While the app talks to the sample server, stand-ins act their part. Anywhere else the service is not available, and
 * whoever asks for it is told so.
 */
let allowed = false

/** The entry decides, before the first page opens. */
export function allowStandIns(isAllowed: boolean): void {
  allowed = isAllowed
}

export const hasStandIns = (): boolean => allowed

export type OutsideApp = 'wechat' | 'alipay'

/** What would open another app on a real phone, shown as a sheet over the page. */
export interface OutsideSheet {
  app: OutsideApp
  title: string
  /** Shown large, with a "￥" in front. */
  amount?: string
  person?: { nickname: string; headimgurl: string }
  note?: string
  /** The first one stands out. */
  choices: { answer: string; text: string }[]
}

export const standIns = shallowReactive({ sheet: undefined as Asked<OutsideSheet, string> | undefined })

/** Answers with what the person chose in the other app; empty when they came back without choosing. */
export function openOutsideSheet(sheet: OutsideSheet): Promise<string> {
  standIns.sheet?.answer('')
  return ask(
    markRaw(sheet),
    '',
    asked => (standIns.sheet = asked),
    () => (standIns.sheet = undefined),
  )
}

/** How a stand-in talks to its own company's server; undefined when that refuses or doesn't answer. */
export async function callOutside<T>(path: string, data: Record<string, unknown> = {}): Promise<T | undefined> {
  try {
    const reply = (await request({ url: `${appOrigin()}/sample/${path}`, method: 'POST', data })) as { code: number; data: T }
    return reply.code === 1 ? reply.data : undefined
  } catch {
    return undefined
  }
}
