import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { writeComponentTypes } from './scripts/component-types.mjs'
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

/**
 * The home tab begins with the shop's template. On the very first start none is stored, so the page asks for it before
 * the app's code is here; src/runtime/http.ts takes the answer over.
 */
function earlyTemplate(): Plugin {
  let server = ''
  return {
    name: 'early-template',
    configResolved({ env }) {
      server = String(env.VITE_BASE_URL ?? '').replace(/\/+$/, '')
    },
    transformIndexHtml: () => [
      {
        tag: 'script',
        injectTo: 'head-prepend',
        children: `
      if (/\\/$/.test(location.pathname + location.hash) && !localStorage.template && !localStorage.token) {
        const url = new URL('${server}/norvic/index/template', location).href
        const headers = { 'content-type': 'application/json', platform: 'App' }
        globalThis.early = { url, answer: fetch(url, { headers }).then(answer => answer.json()) }
        early.answer.catch(() => {})
      }
    `,
      },
    ],
  }
}

writeComponentTypes()

export default defineConfig({
  plugins: [
    vue(),
    components({ globs: ['src/components/*/*.vue'], resolvers: [VantResolver()], dts: false }),
    sampleServer(),
    earlyTemplate(),
  ],
  resolve: { alias: { '@': at('./src') } },
  css: { postcss: { plugins: [rpx] } },
  server: { host: '127.0.0.1' },
  preview: { host: '127.0.0.1' },
  // Every component is a script with setup; leaving out Vue's older form makes the first download smaller.
  define: { __VUE_OPTIONS_API__: 'false' },
  build: { target: 'es2022', modulePreload: { polyfill: false } },
})
