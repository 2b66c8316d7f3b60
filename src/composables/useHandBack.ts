import type { AppEvents } from '@/records/events'
import { emitEvent } from '@/runtime/device/bus'
import { readTarget, type Query, type Target } from '@/runtime/stack/address'
import { onLoad, onShow, usePage } from '@/runtime/stack/page-events'
import { keep } from '@/runtime/stack/page-memory'
import { livePages, navigateBack, pageStack, redirectTo } from '@/runtime/stack/pages'
import { useEvent } from './useEvent'

const handedBack = 'handed-back'

/**
 * A page that chooses something for a form gives its result back as a query. The form lies right beneath it and goes on as it
 * was left; where it doesn't, it opens with that query.
 */
export function handBack(target: Target): void {
  const { path, query } = readTarget(target)
  const form = livePages().at(-2)
  if (form?.route !== path) return void redirectTo(target)
  keep(form.key, handedBack, query)
  navigateBack()
}

/** The form's side of `handBack`. It hears each query once, also across reloads: first its own, then those that are handed back. */
export function onHandBack(take: (query: Query) => void): void {
  const page = usePage()
  onShow(() => {
    const query = page.kept<Query | false>(handedBack) ?? page.query
    page.keep(handedBack, false)
    if (query) take(query)
  })
}

type Choice = 'SELECT_ADDRESS' | 'SELECT_STORE'

/** Tells a choice to the page right beneath, whichever it is. After a reload that page isn't built yet, so the choice waits for it. */
export function handDown<Name extends Choice>(name: Name, choice: AppEvents[Name]): void {
  const opener = pageStack().at(-2)
  if (opener) keep(opener.key, name, choice)
  emitEvent<Choice>(name, choice)
}

/** The other side of `handDown`. `changed` is left out for a choice that the page finds when it loads. */
export function onHandDown<Name extends Choice>(name: Name, take: (choice: AppEvents[Name]) => void, changed: () => void): void {
  const page = usePage()

  function takeOwn(): boolean {
    const choice = page.kept<AppEvents[Name]>(name)
    page.keep(name, undefined)
    if (choice) take(choice)
    return choice !== undefined
  }

  onLoad(takeOwn)
  useEvent(name, () => void (takeOwn() && changed()))
}
