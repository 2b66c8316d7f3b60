/*
 * Puts settings, request helpers, stores and filters on the app's global properties for templates,
 * and hands the user store to the session. The type of the same object extends Vue's component
 * type, so a name added to globalNames is typed as well.
 */
import type { App } from 'vue'
import { API_URL, BASE_URL, DEBUG_CHAT, h5_reg, IMG_URL, open_ai, OPEN_POOL, Scan_pay, versionInfo } from './config'
import { $http, installSession } from './kavero/request'
import { $jsonp } from './kavero/request/outside'
import { allStores } from './kavero/store'
import * as filters from './kavero/utils/filter'
import { $platform } from './kavero/utils/platform'
import { $tools } from './kavero/utils/tools'
import { router } from './router'

/** The names that every template reaches. Scripts import them from their modules. */
function globalNames() {
  // Built on call, not on import, since allStores needs Pinia. The filters come last: one that
  // shares a name with an entry above would replace it.
  return {
    $API_URL: API_URL,
    $BASE_URL: BASE_URL,
    $IMG_URL: IMG_URL,
    $Scan_pay: Scan_pay,
    $OPEN_POOL: OPEN_POOL,
    $DEBUG_CHAT: DEBUG_CHAT,
    h5_reg,
    open_ai,
    versionInfo,
    $http,
    $jsonp,
    $platform,
    $Router: router,
    $store: allStores(),
    $tools,
    ...filters,
  }
}

type GlobalNames = ReturnType<typeof globalNames>

declare module 'vue' {
  interface ComponentCustomProperties extends GlobalNames {}
}

/** Needs Pinia on the app already. */
export function installGlobals(app: App): void {
  const names = globalNames()
  Object.assign(app.config.globalProperties, names)
  installSession(names.$store.user)
}
