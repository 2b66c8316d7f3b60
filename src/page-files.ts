import type { Component } from 'vue'
import { lineIsFree } from './kavero/request'
import HomePage from './pages/index/index.vue'
import { entryPage, everydayPages, preloadOrder, routes } from './router/routes'
import { whenIdle } from './runtime/device/app-events'
import { savesData } from './runtime/device/device'
import { pause } from './runtime/device/pause'
import { networkIsThere } from './runtime/network/network'
import { screenIsStill } from './runtime/screen/stillness'
import { frontPage } from './runtime/stack/pages'

type PageCode = { default: Component }

const pageTable = () => import('./page-table')

/** The page of a link, which index.html has fetched beside the app (runtime/network/early.ts). */
const { earlyPages } = globalThis as { earlyPages?: Map<string, Promise<PageCode | undefined>> }

/** The pages whose code has run. The home tab comes with the app itself: it is the first page of nearly every start. */
const atHand = new Map<string, PageCode>([[entryPage, { default: HomePage }]])

export async function loadPage(path: string): Promise<Component> {
  const code = atHand.get(path) ?? (await earlyPages?.get(path)) ?? (await (await pageTable()).fileOf(path)!())
  atHand.set(path, code)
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

/**
 * Fetches the other pages one after another, so that a tap opens them at once, also when the network has gone.
 * A finger may come down while files are on their way: they are only downloaded, and each further step waits for a still screen.
 */
export async function fetchPagesAhead(): Promise<void> {
  await nothingElseToDo()
  const table = await pageTable().catch(() => undefined)
  if (!table || savesData()) return
  await pause(settlingTime)
  const others = preloadOrder.flatMap(name => routes.filter(route => route.package === name))
  const main = routes.filter(route => route.package === 'main')
  try {
    await nothingElseToDo()
    const filesOf = await table.fetchFileLists(table.address)
    for (const path of [...everydayPages, ...[...main, ...others].map(route => route.path)]) {
      if (atHand.has(path)) continue
      await screenIsStill()
      await nothingElseToDo()
      const files = await table.download(filesOf(path))
      await screenIsStill()
      await table.applyStyles(files)
      await screenIsStill()
      await loadPage(path)
    }
  } catch {
    // On a line that loses files, the rest is fetched when it is wanted. So it is on the development server, which has no lists.
  }
}
