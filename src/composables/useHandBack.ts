import { readTarget, type Query, type Target } from '@/runtime/address'
import { onShow, usePage } from '@/runtime/page-events'
import { keep } from '@/runtime/page-memory'
import { livePages, navigateBack, redirectTo } from '@/runtime/pages'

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
