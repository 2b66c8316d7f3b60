import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { writeComponentTypes } from './scripts/component-types.mjs'
import { buildTarget } from './scripts/oldest-browsers.mjs'
import { replyShapes } from './scripts/reply-shapes.mjs'
import { styleFallbacks } from './scripts/style-fallbacks.mjs'
import { firstDownload } from './scripts/first-download.ts'
import { sampleServer } from './sample-server/index.ts'

const at = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Sizes in rpx: 750rpx is the width of the phone frame, which sets --rpx. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (!declaration.value.includes('rpx')) return
    declaration.value = declaration.value.replace(/(-?\d*\.?\d+)rpx\b/g, 'calc($1 * var(--rpx))')
  },
}

let known = writeComponentTypes()

/** By the alias: in the project's own path brackets would be taken for a pattern, and an apostrophe for the end of the import. */
function ownComponent(name: string): string | undefined {
  // A component may be new.
  if (!known.has(name)) known = writeComponentTypes()
  const file = known.get(name)
  return file && `@/components/${file}`
}

export default defineConfig({
  plugins: [
    vue(),
    components({ dirs: [], resolvers: [VantResolver(), ownComponent], dts: false }),
    replyShapes(),
    sampleServer(),
    firstDownload(),
  ],
  resolve: { alias: { '@': at('./src') } },
  css: { postcss: { plugins: [rpx, styleFallbacks] } },
  server: { host: '127.0.0.1' },
  preview: { host: '127.0.0.1' },
  // Every component is a script with setup; leaving out Vue's older form makes the first download smaller.
  define: { __VUE_OPTIONS_API__: 'false' },
  build: { target: buildTarget, modulePreload: { polyfill: false } },
})
