import { isWebView } from '@/kavero/utils/app-link'
import { router } from '@/router'
import { notFoundPage, resolveTarget } from '@/router/resolve'
import { takeLaunchArguments } from '@/runtime/stack/launch'

const delay = 500

/** The route in a link such as "test://path=/pages/goods/detail?id=7"; behind "?path=" the scheme comes second. */
export function routeOf(link: string): string {
  const marker = link.indexOf('?path=')
  let route = link.slice(marker < 0 ? 'test://path='.length : marker + '?path=test://'.length)
  // An app icon's shortcut hands its link over within a JSON text.
  if (/^["[{]/.test(link)) route = route.replace(/["\]}]+$/, '')
  return route.includes('?') ? route : route.replace('&', '?')
}

/** Opens what the app was asked for from outside: pages of its own, and nothing else. */
export function followLaunchLink(): void {
  setTimeout(() => {
    const link = takeLaunchArguments()
    const target = resolveTarget(routeOf(link))
    if (link && target.path !== notFoundPage && !isWebView(target)) void router.push(target)
  }, delay)
}
