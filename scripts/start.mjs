import { fileURLToPath } from 'node:url'
import { installMissing } from './install.mjs'
import { packedFiles } from './packed-files.mjs'

installMissing()
process.chdir(fileURLToPath(new URL('../', import.meta.url)))
const { build, preview } = await import('vite')
await build({ logLevel: 'warn' })
const server = await preview({ plugins: [packedFiles()], preview: { port: Number(process.env.PORT) || 5173 } })
console.log(`\n  Tovami is open at ${server.resolvedUrls?.local[0]}\n  Ctrl+C ends it.\n`)
