import { markRaw, shallowReactive, type Component } from 'vue'
import { onErrand } from '../device/app-events'
import { holdBack } from '../stack/layers'
import { frontPage, type LivePage } from '../stack/pages'

export type ToastIcon = 'none' | 'success' | 'loading' | 'error'

export interface ToastOptions {
  title: string
  icon?: ToastIcon
  duration?: number
  /** Blocks taps while the toast shows. */
  mask?: boolean
  position?: 'center' | 'bottom'
}

export interface ModalOptions {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
  /** The person may type a text. */
  editable?: boolean
  placeholderText?: string
}

export interface ModalAnswer {
  confirm: boolean
  content: string
}

export interface PreviewActions {
  items: string[]
  choose(item: number, url: string): void
}

export interface Asked<Options, Answer> {
  options: Options
  answer(value: Answer): void
}

interface Screen {
  component: Component
  props: Record<string, unknown>
}

interface Preview {
  urls: string[]
  index: number
  longPress?: PreviewActions
  close(): void
}

/** What the feedback layer draws over the pages. */
export const feedback = shallowReactive({
  toast: undefined as Required<ToastOptions> | undefined,
  loading: '',
  /** The page that the loading mask lies over. */
  loadingPage: undefined as LivePage | undefined,
  modals: [] as Asked<ModalOptions, ModalAnswer>[],
  sheet: undefined as Asked<string[], number> | undefined,
  preview: undefined as Preview | undefined,
  screens: [] as Asked<Screen, unknown>[],
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

export function showToast(toast: string | ToastOptions): void {
  const options = typeof toast === 'string' ? { title: toast } : toast
  clearTimeout(toastTimer)
  feedback.toast = { icon: 'none', duration: 1500, mask: false, position: 'center', ...options }
  toastTimer = setTimeout(hideToast, feedback.toast.duration)
}

export function hideToast(): void {
  feedback.toast = undefined
}

/** Masks the page in front, below its title bar, and no other. The next `hideLoading` takes it away. */
export function showLoading(text: string): void {
  feedback.loading = text
  feedback.loadingPage = frontPage()
}

export function hideLoading(): void {
  feedback.loading = ''
}

/** Asks something that holds until it is answered; back answers with `given up`. */
export function ask<Options, Answer>(
  options: Options,
  givenUp: Answer,
  put: (asked: Asked<Options, Answer>) => void,
  remove: (asked: Asked<Options, Answer>) => void,
): Promise<Answer> {
  return new Promise(resolve => {
    const asked = markRaw({
      options,
      answer(value: Answer) {
        release()
        remove(asked)
        resolve(value)
      },
    })
    const release = holdBack(() => asked.answer(givenUp))
    put(asked)
  })
}

export function showModal(options: ModalOptions): Promise<ModalAnswer> {
  return ask(
    options,
    { confirm: false, content: '' },
    asked => (feedback.modals = [...feedback.modals, asked]),
    asked => (feedback.modals = feedback.modals.filter(other => other !== asked)),
  )
}

/** Answers with the place of the chosen item, -1 when none was. */
export function showActionSheet(items: string[]): Promise<number> {
  feedback.sheet?.answer(-1)
  return ask(
    items,
    -1,
    asked => (feedback.sheet = asked),
    () => (feedback.sheet = undefined),
  )
}

export function previewImage(urls: string[], index = 0, longPress?: PreviewActions): void {
  if (!urls.length) return
  feedback.preview?.close()
  const close = (): void => {
    release()
    feedback.preview = undefined
  }
  const release = holdBack(close)
  feedback.preview = { urls, index, longPress, close }
}

/**
 * Covers the page with a screen of the phone's own, such as a chooser or a scanner; the page beneath isn't told.
 * The component emits `done` with what was chosen. Answers undefined when it closes without a choice.
 */
export function showScreen<Answer>(component: Component, props: Record<string, unknown> = {}): Promise<Answer | undefined> {
  const answer = ask<Screen, Answer | undefined>(
    { component, props },
    undefined,
    asked => (feedback.screens = [...feedback.screens, asked as Asked<Screen, unknown>]),
    asked => (feedback.screens = feedback.screens.filter(other => other !== asked)),
  )
  return onErrand(answer)
}
