import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig, runnerImport, type Plugin } from 'vite'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Sizes in rpx: 750rpx is the width of the phone frame, which sets --rpx. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (!declaration.value.includes('rpx')) return
    declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
  },
}

/** `sample-server/index.ts` exports `sampleServer(): Plugin`, which answers for everything outside the app. */
async function sampleServer(): Promise<Plugin[]> {
  const entry = at('./sample-server/index.ts')
  if (!existsSync(entry)) return []
  const { module } = await runnerImport<{ sampleServer(): Plugin }>(entry)
  return [module.sampleServer()]
}

/**
 * Tells TypeScript the tags of our own components (kavero-empty/kavero-empty.vue is <kavero-empty>).
 * Vant brings the types of its own, so the file changes only when a component comes or goes.
 */
function writeComponentTypes() {
  const folder = at('./src/components')
  const tags = !existsSync(folder) ? [] : readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /^[^/\\]+[/\\][^/\\]+\.vue$/.test(file))
    .map(file => file.replaceAll('\\', '/'))
    .sort()
  const rows = tags.map(file => {
    const tag = file.slice(file.indexOf('/') + 1, -4).replace(/(?:^|-)(\w)/g, (_, letter: string) => letter.toUpperCase())
    return `    ${tag}: typeof import('./src/components/${file}')['default']\n`
  })
  const types = `// Written by vite.config.ts\nexport {}\n\ndeclare module 'vue' {\n  export interface GlobalComponents {\n${rows.join('')}  }\n}\n`
  const target = at('./components.d.ts')
  if (!existsSync(target) || readFileSync(target, 'utf8') !== types) writeFileSync(target, types)
}

writeComponentTypes()

export default defineConfig(async () => ({
  plugins: [
    vue(),
    components({ globs: ['src/components/*/*.vue'], resolvers: [VantResolver()], dts: false }),
    ...(await sampleServer()),
  ],
  resolve: { alias: { '@': at('./src') } },
  css: { postcss: { plugins: [rpx] } },
  server: { host: '127.0.0.1' },
  preview: { host: '127.0.0.1' },
  build: { target: 'es2022', chunkSizeWarningLimit: 700 },
}))
