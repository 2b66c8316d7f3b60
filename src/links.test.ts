/*
 * Reads the source files as text and compares them with the route table, to find what the compiler
 * can't see: pages without a route, links without a page, and static files named by a bare path.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { routes } from './router/routes'

const root = new URL('../', import.meta.url)
const paths = routes.map(({ path }) => path)

const filesIn = (folder: string): string[] =>
  readdirSync(new URL(folder, root), { recursive: true, encoding: 'utf8' }).map(file => `${folder}/${file.replaceAll('\\', '/')}`)

test('every route has its page, and every page its route', () => {
  const pages = filesIn('src/pages').filter(file => file.endsWith('.vue') && !file.includes('/components/'))
  // Cutting both ends turns "src/pages/index/index.vue" into "/pages/index/index", the form that
  // routes have.
  expect(pages.map(file => file.slice('src'.length, -'.vue'.length)).sort()).toEqual(paths.toSorted())
})

test('no link of the app or of the sample data leads nowhere', () => {
  const sources = [...filesIn('src'), ...filesIn('sample-server')].filter(file => /(?<!\.test)\.(ts|vue)$/.test(file))
  const broken = sources.flatMap(file => {
    // A link counts only right after a quote, "`", "#" or "=", so import paths such as
    // "./pages/index/index.vue" are passed over.
    const links = readFileSync(new URL(file, root), 'utf8').match(/(?<=['"`#=])\/pages\/[\w/-]+/g) ?? []
    // A folder's name is the beginning of links that are put together.
    const leadsSomewhere = (link: string) => paths.some(path => path === link || path.startsWith(link.replace(/\/?$/, '/')))
    return links.filter(link => !leadsSomewhere(link)).map(link => `${file}: ${link}`)
  })
  expect(broken).toEqual([])
})

test('no picture or sound is asked for at the root, where an app that is served from a folder has none', () => {
  const sources = filesIn('src').filter(file => /(?<!\.test|network\/folder)\.(ts|vue)$/.test(file))
  const bare = sources.flatMap(file => {
    // The `src` of an `<img>` tag is exempt. Elsewhere a quoted path that begins with "static/" or
    // "/static/" is reported.
    const paths = readFileSync(new URL(file, root), 'utf8').match(/(?<!<img\b[^>]*\ssrc=)['"`]\/?(static|hybrid)\/[\w/.-]*/g) ?? []
    return paths.map(path => `${file}: ${path.slice(1)} needs staticFile()`)
  })
  expect(bare).toEqual([])
})
