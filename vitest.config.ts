import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { replyShapes } from './scripts/reply-shapes.mjs'

const shared = {
  plugins: [vue(), replyShapes()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
}

export default defineConfig({
  test: {
    projects: [
      // Plain functions, tested beside their source.
      {
        ...shared,
        test: {
          name: 'functions',
          include: ['{src,sample-server}/**/*.test.ts'],
          exclude: ['**/*.page.test.ts'],
        },
      },
      // Pages in a real browser, against the built app: beside the page (detail.page.test.ts) or in tests/.
      {
        ...shared,
        test: {
          name: 'pages',
          include: ['src/**/*.page.test.ts', 'tests/**/*.test.ts'],
          globalSetup: 'tests/harness/setup.ts',
          // One browser serves all files of a worker.
          isolate: false,
          // Each browser keeps more than one processor busy: with fewer of them every page answers sooner.
          maxWorkers: '60%',
          sequence: { groupOrder: 1 },
          testTimeout: 60_000,
          // A step gives up long before. Once in thousands of tests one hangs all the same, nobody knows why: it begins anew.
          retry: { count: 1, condition: /^Test timed out/ },
          expect: { poll: { interval: 10, timeout: 8000 } },
        },
      },
    ],
  },
})
