/*
 * Installs what is missing, builds the app and serves the result until the process is ended. Vite
 * is imported only after `installMissing()`, because a static import would be resolved before that
 * call could run.
 */
import { fileURLToPath } from 'node:url'
import { installMissing } from './install.mjs'
import { packedFiles } from './packed-files.mjs'

/**
 * As in Vite: "--host" alone means every address of this machine. Without it, vite.config.ts holds.
 * @param {string[]} words
 */
function hostIn(words) {
  const place = words.findIndex(word => /^--host(=|$)/.test(word))
  if (place < 0) return undefined
  // `--host=localhost` and `--host localhost` both give "localhost", while `--host --open` and a
  // bare `--host=` give true.
  const address = words[place]?.split('=')[1] ?? words[place + 1]
  return address && !address.startsWith('-') ? address : true
}

installMissing()
process.chdir(fileURLToPath(new URL('../', import.meta.url)))
const { build, preview } = await import('vite')
await build({ logLevel: 'warn' })
const server = await preview({ plugins: [packedFiles()], preview: { port: Number(process.env.PORT) || 5173, host: hostIn(process.argv) } })
const { local = [], network = [] } = server.resolvedUrls ?? {}
console.log(`\n  Tovami is open at ${[...local, ...network].join('\n             and at ')}\n  Ctrl+C ends it.\n`)
