import { createHash, randomUUID } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs'
import { setTimeout as sleep } from 'node:timers/promises'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('../', import.meta.url))
const builds = `${root}dist-test`
const sources = ['index.html', 'package-lock.json', 'vite.config.ts', 'scripts', 'src', 'public']
const oneHour = 3_600_000

/** @typedef {{ settings?: string, base?: string }} Recipe */

/**
 * What the README tells an operator: the content of `.env.local`, and the folder. The tests' servers have no certificates.
 * @returns {Recipe}
 */
function readmeRecipe() {
  const [, settings, base] = /^(VITE_BASE_URL=[^`]+)[^]+?^npm run build -- --base=(\S+)/m.exec(readFileSync(`${root}README.md`, 'utf8')) ?? []
  if (!settings) throw new Error("The README doesn't tell how to build for a real server")
  return { settings: settings.replaceAll('https://', 'http://'), base }
}

/**
 * A name for what the app is built from: the same sources have the same name.
 * @param {Recipe} recipe
 */
function nameSources(recipe) {
  const hash = createHash('sha256').update(JSON.stringify(recipe))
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
 * @param {Recipe} recipe
 */
export async function buildForTests(recipe = {}) {
  const folder = `${builds}/${nameSources(recipe)}`
  if (!existsSync(folder)) {
    const { build } = await import('vite')
    const unfinished = `${builds}/${randomUUID()}`
    // A developer's own settings stay out of the tests.
    const envDir = `${unfinished}-settings`
    mkdirSync(envDir, { recursive: true })
    writeFileSync(`${envDir}/.env.local`, recipe.settings ?? '')
    // Under the test runner's own value, Vue's checks for developers would stay in the app.
    const { NODE_ENV = '' } = process.env
    process.env.NODE_ENV = 'production'
    await build({
      root,
      configFile: `${root}vite.config.ts`,
      envDir,
      base: recipe.base,
      logLevel: 'warn',
      build: { outDir: unfinished, emptyOutDir: true, reportCompressedSize: false },
    })
    process.env.NODE_ENV = NODE_ENV
    rmSync(envDir, { recursive: true })
    // Another run may be faster. And on Windows, virus scanners hold new files for a while.
    for (let tries = 20; !existsSync(folder); tries--) {
      try {
        renameSync(unfinished, folder)
      } catch (error) {
        if (tries === 0) throw error
        await sleep(250)
      }
    }
    rmSync(unfinished, { recursive: true, force: true })
  }
  const now = new Date()
  utimesSync(folder, now, now)
  for (const name of readdirSync(builds)) {
    const path = `${builds}/${name}`
    // Another run may have finished with it this moment.
    const changed = statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? Infinity
    if (changed < now.getTime() - oneHour) rmSync(path, { recursive: true, force: true })
  }
  return folder
}

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  console.log(await buildForTests(process.argv.includes('--real-server') ? readmeRecipe() : {}))
}
