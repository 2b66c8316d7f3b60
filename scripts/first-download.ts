/* How the build cuts the app into files, so that a cold start needs few of them and waits for few round trips. */
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { minify, transformWithOxc, type Plugin, type ResolvedConfig } from 'vite'
import { sharedPages } from '../src/router/shared-pages.ts'

/** What most pages need travels as one file, with everything that it imports. A name here costs every link its bytes. */
const controls = {
  vant: ['button', 'cell', 'cell-group', 'icon', 'popup', 'skeleton'],
  components: ['bottom-sheet', 'kavero-mini-card', 'kavero-navbar'],
}

const isControl = (id: string): boolean =>
  controls.vant.some(name => id.includes(`/vant/es/${name}/`)) || controls.components.some(name => id.includes(`/src/components/${name}/`))

function fileGroups(): Plugin {
  const groups = [
    // By itself, so that the table of pages runs before the app has arrived.
    { name: 'preload', test: /vite\/preload-helper/, priority: 3 },
    { name: 'app', tags: ['$initial' as const], priority: 2 },
    { name: 'controls', test: isControl, priority: 1 },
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

/** Puts src/runtime/early.ts into index.html, where it runs before anything else is fetched. */
function earlyRequests(): Plugin {
  let config: ResolvedConfig
  return {
    name: 'early-requests',
    configResolved: resolved => void (config = resolved),
    async transformIndexHtml(_, { bundle = {} }) {
      const file = fileURLToPath(new URL('../src/runtime/early.ts', import.meta.url))
      const { code } = await transformWithOxc(readFileSync(file, 'utf8'), file)
      const pageTable = Object.values(bundle).find(({ name }) => name === 'page-table')
      const attrs = {
        'data-server': String(config.env.VITE_BASE_URL ?? '').replace(/\/+$/, ''),
        'data-page-table': pageTable && config.base + pageTable.fileName,
        'data-shared-pages': JSON.stringify(sharedPages),
      }
      return [{ tag: 'script', injectTo: 'head-prepend', attrs, children: (await minify(file, code)).code }]
    },
  }
}

export const firstDownload = (): Plugin[] => [fileGroups(), iconFont(), earlyRequests()]
