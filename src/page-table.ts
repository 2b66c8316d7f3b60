import type { Component } from 'vue'

/**
 * How each page's files are fetched. This table grows with every page, so it is no part of the first download.
 * It imports nothing: a link fetches it, and its page through it, while the app itself is still on its way (runtime/early.ts).
 */
const files: Record<string, () => Promise<{ default: Component }>> = import.meta.glob<{ default: Component }>([
  './pages/**/*.vue',
  '!./pages/**/components/**',
  '!./pages/index/index.vue',
])

export const fileOf = (path: string): (typeof files)[string] | undefined => files[`.${path}.vue`]
