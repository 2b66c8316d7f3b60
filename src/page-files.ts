import type { Component } from 'vue'
import { lineIsFree } from './kavero/request'
import HomePage from './pages/index/index.vue'
import { entryPage, preloadOrder, routes } from './router/routes'
import { whenIdle } from './runtime/app-events'
import { savesData } from './runtime/device'

const pageTable = () => import('./page-table')

/** A page's component. The home tab comes with the app itself: it is the first page of nearly every start. */
export async function loadPage(path: string): Promise<Component> {
  if (path === entryPage) return HomePage
  const { fileOf } = await pageTable()
  return (await fileOf(path)!()).default
}

const settlingTime = 3000

/** Fetches the other pages one after another while nothing else is to do, so that a tap opens them at once. */
export async function fetchPagesAhead(): Promise<void> {
  await lineIsFree()
  await new Promise<void>(whenIdle)
  const table = await pageTable().catch(() => undefined)
  if (!table || savesData()) return
  const ahead = (['main', ...preloadOrder] as const)
    .flatMap(name => routes.filter(route => route.package === name))
    .flatMap(route => table.fileOf(route.path) ?? [])

  function fetchNext(): void {
    const load = ahead.shift()
    // A browser never fetches again what failed once: without network, the other pages must not be tried.
    if (load) whenIdle(() => void load().then(fetchNext, () => {}))
  }
  setTimeout(fetchNext, settlingTime)
}
