/* How the build cuts the app into files, so that a cold start needs few of them and waits for few round trips. */
import { readdirSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { minify, transformWithOxc, type Plugin, type ResolvedConfig, type Rolldown } from 'vite'
import { sharedPages } from '../src/router/shared-pages.ts'
import { buildTarget } from './oldest-browsers.mjs'

/** On a slow line one more file costs as much time as 6 KB more: the controls of everyday pages travel together. */
const controls = /vant\/es\/(button|cell|cell-group|icon|popup|skeleton|stepper|swipe|swipe-item|tabs?)\//

/** Too small for a file of their own: they travel with the controls. */
const smallParts = /src\/\w+\/(star-row|useDebounce)\b/

/** Only pages with a form wait for these. */
const formControls = /vant\/es\/(checkbox|field|form|radio|search|switch)(-group)?\/|src\/components\/text-field\//
const formParts = /src\/components\/((form|mobile|code|amount)-field|search-box)\//

/** What the goods page, which most links lead to, shares with only a few others. */
const goodsParts = /src\/\w+\/(kavero-sku|quantity-box|u-swiper|kv-comment|kavero-progress-bar|registered-transfer|useCouponOffer)\b/

/** What only the pages around the shops nearby share. */
const shopParts = /src\/.+\/(distance-chips|icon-scroll-nav|neaby-mer-list|place-line|shop-card|useBrowsingPlace)\b/

/** Many other pages need these too, and shouldn't wait for the shops. */
const placeParts = /src\/.+\/(browsing-place|geocoder|permissions)\b/

function fileGroups(): Plugin {
  const files = readdirSync(new URL('../src/pages', import.meta.url), { recursive: true, encoding: 'utf8' })
  const pageCount = files.filter(file => file.endsWith('.vue') && !file.includes('components')).length
  const groups = [
    { name: 'app', tags: ['$initial' as const], priority: 5 },
    { name: 'controls', test: (id: string) => controls.test(id) || smallParts.test(id), priority: 4 },
    { name: 'forms', test: formControls, priority: 3 },
    // Whatever every fifth page needs, however many pages there are.
    { name: 'common', test: (id: string) => !formParts.test(id), minShareCount: Math.max(4, Math.round(pageCount / 5)), priority: 2 },
    { name: 'places', test: placeParts, priority: 1 },
    { name: 'choice-chips', test: /src\/components\/choice-chips\//, priority: 1 },
    { name: 'goods', test: goodsParts },
    { name: 'shops', test: shopParts },
  ]
  return { name: 'file-groups', config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }) }
}

/** Vant writes its icon font into a style sheet, for which a page waits. As a file of its own it holds nothing up. */
function iconFont(): Plugin {
  const inlined = /src:url\(data:font\/woff2;[^,]*,([^)]+)\)[^}]*/
  return {
    name: 'icon-font',
    apply: 'build',
    enforce: 'pre',
    transform: {
      filter: { id: /vant\/es\/icon\/index\.css$/ },
      handler(css) {
        return css.replace(inlined, (_, font: string) => {
          const file = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
          return `src:url(__VITE_ASSET__${file}__) format("woff2")`
        })
      },
    },
  }
}

/** Named after the table of pages, whose name changes with every file of every page. */
const folderOfLists = (bundle: Rolldown.OutputBundle): string | undefined =>
  Object.values(bundle).find(({ name }) => name === 'page-table')?.fileName.replace(/\.js$/, '')

/**
 * A link needs one line of the table of pages: each page gets a small list of its files, with its own script first.
 * For fetching ahead, all lists stand in one more file beside the table (src/runtime/network/fetch-ahead.ts reads it).
 */
function fileLists(): Plugin {
  return {
    name: 'file-lists',
    enforce: 'post',
    generateBundle(_, bundle) {
      const chunks = Object.values(bundle).filter(file => file.type === 'chunk')

      /** The styles stand in the order in which the table would add them. */
      function filesOf({ fileName, imports, viteMetadata }: Rolldown.OutputChunk, files = new Set<string>()): Set<string> {
        if (files.has(fileName)) return files
        files.add(fileName)
        for (const chunk of imports.map(name => bundle[name])) if (chunk?.type === 'chunk') filesOf(chunk, files)
        for (const style of viteMetadata?.importedCss ?? []) files.add(style)
        return files
      }

      const appFiles = filesOf(chunks.find(({ isEntry }) => isEntry)!)
      const names = Object.keys(bundle).filter(file => /\.(js|css)$/.test(file))
      const pages: Record<string, number[]> = {}
      for (const chunk of chunks) {
        const route = /\/src(\/pages\/.+)\.vue$/.exec(chunk.facadeModuleId ?? '')?.[1]
        if (!route || route.includes('/components/') || !chunk.exports.includes('default')) continue
        const files = [...filesOf(chunk)].filter(file => !appFiles.has(file))
        this.emitFile({ type: 'asset', fileName: `${folderOfLists(bundle)}${route}.json`, source: JSON.stringify(files) })
        pages[route] = files.map(file => names.indexOf(file))
      }
      const source = JSON.stringify({ names: names.map(file => basename(file)), pages })
      this.emitFile({ type: 'asset', fileName: `${folderOfLists(bundle)}.json`, source })
    },
  }
}

/** A file of src/runtime as it stands in index.html. */
async function inlineScript(name: string): Promise<string> {
  const file = fileURLToPath(new URL(`../src/runtime/${name}`, import.meta.url))
  const { code } = await transformWithOxc(readFileSync(file, 'utf8'), file, { target: buildTarget })
  return (await minify(file, code, { compress: { target: buildTarget } })).code
}

/** Puts src/runtime/device/older-browsers.ts and early.ts into index.html, where they run before anything else is fetched. */
function earlyRequests(): Plugin {
  let config: ResolvedConfig
  return {
    name: 'early-requests',
    configResolved: resolved => void (config = resolved),
    async transformIndexHtml(_, { bundle = {} }) {
      const attrs = {
        'data-server': String(config.env.VITE_BASE_URL ?? '').replace(/\/+$/, ''),
        'data-base': config.base,
        'data-file-lists': folderOfLists(bundle),
        'data-shared-pages': JSON.stringify(sharedPages),
      }
      return [
        { tag: 'script', injectTo: 'head-prepend', children: await inlineScript('device/older-browsers.ts') },
        { tag: 'script', injectTo: 'head-prepend', attrs, children: await inlineScript('network/early.ts') },
      ]
    },
  }
}

export const firstDownload = (): Plugin[] => [fileGroups(), iconFont(), fileLists(), earlyRequests()]
