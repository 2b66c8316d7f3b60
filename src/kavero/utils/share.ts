import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store/kavero'
import { clearPositionParams, useUserStore } from '@/kavero/store/user'
import type { ShareInfo, ShareParams } from '@/records/share'
import { router } from '@/router'
import { setStorage } from '@/runtime/device/storage'
import type { Query, Target } from '@/runtime/stack/address'
import { pageStack } from '@/runtime/stack/pages'
import { isWebView } from './app-link'
import { getPositionParams, getShareQuery, makeShareInfo, writeShareQuery, type ShareOptions } from './spm'

export { clearPositionParams, getPositionParams, getShareQuery }

const landingPage = '/pages/user/share/down'
const registeringPages = [landingPage, '/pages/user/login/registered']

/** What the share sheet shows and sends. Fails while the shop has no address, share title or share picture. */
export function setShareInfo(options: ShareOptions = {}): ShareInfo {
  return makeShareInfo(options, useKaveroStore().config, useUserStore().userInfo.id)
}

/** The same for a page that goes on without a record: the share sheet then says that nothing can be shared. */
export function tryShareInfo(options: ShareOptions = {}): ShareInfo | undefined {
  try {
    return setShareInfo(options)
  } catch {
    return undefined
  }
}

export function setShareQuery(params: ShareParams = {}): string {
  return writeShareQuery(params, useUserStore().userInfo.id)
}

interface OpenedPage {
  readonly route: string
  query: Query
}

/** Keeps who shared the link and whom it invites to, for the registration, and reports it for a signed-in user. */
function rememberSharer(spm: string): void {
  if (!getShareQuery(spm).shareUserId) return
  const invitation = getPositionParams(spm)
  clearPositionParams()
  setStorage('spm', spm)
  if (invitation.invite_code) setStorage('spm_invite_code', invitation.invite_code)
  if (invitation.position) setStorage('spm_position', invitation.position)
  if (useUserStore().isLogin) void $http('common.shareAdd', { spm, ...invitation }, '', false)
}

function sharedTarget(spm: string): Target {
  const { page, pageId } = getShareQuery(spm)
  if (!page) return { path: landingPage, query: { spm, is: 0 } }
  return { path: page, query: pageId ? { id: pageId, spm, is: 0 } : {} }
}

/** What the link names that opened this page, the last one to end on top. */
function linkedTargets({ route, query }: OpenedPage): (string | Target)[] {
  const targets: (string | Target)[] = []
  if (query.is !== undefined) return targets
  if (query.page && !isWebView(String(query.page))) targets.push(String(query.page))
  if (query.custom_id) targets.push({ path: '/pages/index/view', query: { id: query.custom_id } })
  if (query.spm && route !== landingPage) targets.push(sharedTarget(String(query.spm)))
  return targets
}

/** Runs for every page that opens, before the page is built: shared links lead on from wherever they land. */
export async function followLink(page: OpenedPage): Promise<void> {
  if (page.query.spm) rememberSharer(String(page.query.spm))
  // Somebody who registers may look something up on another page and keeps the invitation.
  else if (!pageStack().some(other => other !== page && registeringPages.includes(other.route))) clearPositionParams()

  const targets = linkedTargets(page)
  // Coming back to this page, or a reload, must not open the target again.
  if (targets.length) page.query = { ...page.query, is: '0' }
  for (const target of targets) await router.push(target)
}
