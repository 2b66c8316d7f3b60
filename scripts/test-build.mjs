import { createHash, randomUUID } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('../', import.meta.url))
const builds = `${root}dist-test`
const sources = ['index.html', 'package-lock.json', 'vite.config.ts', 'scripts', 'src', 'public']
const oneHour = 3_600_000

/** A name for what the app is built from: the same sources have the same name. */
function nameSources() {
  const hash = createHash('sha256')
  for (const source of sources) {
    const path = root + source
    const files = !existsSync(path)
      ? []
      : statSync(path).isDirectory()
        ? readdirSync(path, { recursive: true, encoding: 'utf8' }).map(file => `${source}/${file}`)
        : [source]
    for (const file of files.sort()) {
      if (file.endsWith('.test.ts') || statSync(root + file).isDirectory()) continue
      hash.update(file).update('\0').update(readFileSync(root + file)).update('\0')
    }
  }
  return hash.digest('hex').slice(0, 16)
}

/**
 * Builds the app for the tests, unless these very sources were built before, and answers with its folder.
 * Each state of the sources has a folder of its own, so that test runs side by side don't disturb each other.
 */
export async function buildForTests() {
  const folder = `${builds}/${nameSources()}`
  if (!existsSync(folder)) {
    const { build } = await import('vite')
    const unfinished = `${builds}/${randomUUID()}`
    // Under the test runner's own value, Vue's checks for developers would stay in the app.
    const { NODE_ENV = '' } = process.env
    process.env.NODE_ENV = 'production'
    await build({
      root,
      configFile: `${root}vite.config.ts`,
      // A developer's own settings stay out of the tests.
      envDir: false,
      logLevel: 'warn',
      build: { outDir: unfinished, emptyOutDir: true, reportCompressedSize: false },
    })
    process.env.NODE_ENV = NODE_ENV
    try {
      renameSync(unfinished, folder)
    } catch (error) {
      // Another run was faster.
      if (!existsSync(folder)) throw error
      rmSync(unfinished, { recursive: true })
    }
  }
  const now = new Date()
  utimesSync(folder, now, now)
  for (const name of readdirSync(builds)) {
    const path = `${builds}/${name}`
    if (statSync(path).mtimeMs < now.getTime() - oneHour) rmSync(path, { recursive: true, force: true })
  }
  return folder
}

if (process.argv[1] === fileURLToPath(import.meta.url)) await buildForTests()
