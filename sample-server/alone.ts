import { defineConfig } from 'vite'
import { sampleServer } from './index.ts'

/** The sample server without the app: npx vite --config sample-server/alone.ts */
export default defineConfig({ root: import.meta.dirname, plugins: [sampleServer()], server: { host: '127.0.0.1', port: 4310 } })
