import type { Component } from 'vue'
import { lineIsFree } from './kavero/request'
import HomePage from './pages/index/index.vue'
import { entryPage, everydayPages, preloadOrder, routes } from './router/routes'
import { whenIdle } from './runtime/app-events'
import { savesData } from './runtime/device'
import { networkIsThere } from './runtime/network'
import { frontPage } from './runtime/pages'

type PageCode = { default: Component }

const pageTable = () => import('./page-table')

/** The page of a link, which index.html has fetched beside the app (runtime/early.ts). */
const { earlyPages } = globalThis as { earlyPages?: Map<string, Promise<PageCode | undefined>> }

/** A page's component. The home tab comes with the app itself: it is the first page of nearly every start. */
export async function loadPage(path: string): Promise<Component> {
  if (path === entryPage) return HomePage
  const code = (await earlyPages?.get(path)) ?? (await (await pageTable()).fileOf(path)!())
  return code.default
}

/** The first page's pictures have the line to themselves for this long. */
const settlingTime = 2000

/** Whatever the person waits for comes first. A script that is asked for without a network would be lost for good. */
async function nothingElseToDo(): Promise<void> {
  await frontPage()?.arrival
  await lineIsFree()
  await new Promise<void>(whenIdle)
  await networkIsThere()
}

/** Fetches the other pages one after another, so that a tap opens them at once. */
export async function fetchPagesAhead(): Promise<void> {
  await nothingElseToDo()
  const table = await pageTable().catch(() => undefined)
  if (!table || savesData()) return
  await new Promise(resolve => setTimeout(resolve, settlingTime))
  const others = preloadOrder.flatMap(name => routes.filter(route => route.package === name))
  const main = routes.filter(route => route.package === 'main')
  try {
    for (const path of new Set([...everydayPages, ...[...main, ...others].map(route => route.path)])) {
      await nothingElseToDo()
      await table.fileOf(path)?.()
    }
  } catch {
    // On a line that loses files, the rest is fetched when it is wanted.
  }
}
