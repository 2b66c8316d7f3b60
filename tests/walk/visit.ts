import type { App, AppOptions } from '../app'

/** How a page is opened so that it shows real content. A page without a visit is opened bare, by zhangsan1. */
export interface Visit {
  /** "id=25", or a function that first makes what the page needs in `app.world`. */
  query?: string | ((app: App) => Promise<string>)
  /** The phone, where it differs. Visits that name the same options share one. */
  phone?: AppOptions
  /** Brings out what should be looked at as well, such as a sheet. */
  act?: (app: App) => Promise<unknown>
  /** Where the page leads at once, if it only passes people on. */
  leadsTo?: string
}

/** What each file in visits/ exports as `visits`: by route, one visit or several. */
export type Visits = Record<string, Visit | Visit[]>

/** The `act` that taps these, one after the other. */
export function tapping(...targets: string[]) {
  return async (app: App): Promise<void> => {
    for (const target of targets) await app.tap(target)
  }
}
