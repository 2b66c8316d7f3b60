import { createRenderer, ref, type InjectionKey } from 'vue'
import { vi } from 'vitest'
import type { ApiReply } from '@/records/reply'

/* A page without a screen, for tests of composables: it is their `vi.mock` of '@/runtime/stack/page-events'. */

function newPage(memory: Record<string, string | undefined>) {
  const inFront = ref(true)
  return {
    inFront,
    memory,
    hooks: { show: [] as (() => void)[], hide: [] as (() => void)[], pullDown: [] as (() => void)[] },
    isInFront: () => inFront.value,
    close: vi.fn(),
    open: vi.fn(),
    stopPullDownRefresh: vi.fn(),
    keep: (name: string, value: unknown) => (memory[name] = JSON.stringify(value)),
    kept: (name: string): unknown => JSON.parse(memory[name] ?? 'null') ?? undefined,
  }
}

let current = newPage({})

export const pageKey: InjectionKey<unknown> = Symbol('page')
export const usePage = () => current
export const onShow = (handler: () => void) => current.hooks.show.push(handler)
export const onHide = (handler: () => void) => current.hooks.hide.push(handler)
export const onPullDownRefresh = (handler: () => void) => current.hooks.pullDown.push(handler)

const { createApp } = createRenderer({ createComment: () => ({}), insert() {}, remove() {} } as never)

/** Opens a page with this script. The `memory` of an earlier page makes it that page after a reload. */
export function openPage<Made>(script: () => Made, memory = {}) {
  const page = (current = newPage(memory))
  let made!: Made
  const app = createApp({ setup: () => ((made = script()), () => null) }).provide(pageKey, page)
  app.mount({})
  const tell = (event: keyof typeof page.hooks) => page.hooks[event].forEach(handler => handler())
  return [made, { ...page, tell, end: () => app.unmount() }] as const
}

export const ok = <Data>(data: Data): ApiReply<Data> => ({ code: 1, msg: '成功', data })
export const refusal = (msg: string): ApiReply<never> => ({ code: 0, msg, data: null as never })
export const lost: ApiReply<never> = { code: -1, msg: '', data: null as never, lost: true }

/** Lets all that is due happen. The clock must be a fake one. */
export const pass = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)

/** A call whose requests wait until the test answers them, by their order. */
export function heldCall<Data>() {
  const waiting: ((reply: ApiReply<Data>) => void)[] = []
  const call = vi.fn((_fields?: unknown) => new Promise<ApiReply<Data>>(resolve => waiting.push(resolve)))
  async function answer(reply: ApiReply<Data>, place = waiting.length - 1): Promise<void> {
    waiting[place]!(reply)
    await pass()
  }
  return { call, answer }
}
