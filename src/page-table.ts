import type { Component } from 'vue'

/**
 * How each page's files are fetched. This table grows with every page, so it is no part of the first download.
 * A link does without it (runtime/network/early.ts).
 */
const files: Record<string, () => Promise<{ default: Component }>> = import.meta.glob<{ default: Component }>([
  './pages/**/*.vue',
  '!./pages/**/components/**',
  '!./pages/index/index.vue',
])

export const fileOf = (path: string): (typeof files)[string] | undefined => files[`.${path}.vue`]

/** Where the build has put this table. */
export const address = import.meta.url

// Of no use without the table, so they travel with it.
export { applyStyles, download, fetchFileLists } from './runtime/network/fetch-ahead'
