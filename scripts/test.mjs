/*
 * Runs the static checks and the builds side by side, then the Vitest suite, but only if none of
 * them failed. The exit code tells whether everything passed. Words on the command line go on to
 * Vitest, for example to pick out one test file.
 */
import { spawn } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { installMissing } from './install.mjs'

installMissing()
process.chdir(fileURLToPath(new URL('../', import.meta.url)))

/**
 * @param {string} name
 * @param {string[]} command
 * @returns {Promise<boolean>}
 */
function check(name, command) {
  const started = Date.now()
  const child = spawn(process.execPath, command, { env: { ...process.env, FORCE_COLOR: process.stdout.isTTY ? '1' : '0' } })
  let output = ''
  // Collected rather than passed through, since the checks run at the same time and their lines
  // would mix. It is printed only for a check that fails.
  for (const stream of [child.stdout, child.stderr]) stream.on('data', text => (output += text))
  return new Promise(resolve => {
    child.on('close', status => {
      const seconds = ((Date.now() - started) / 1000).toFixed(1)
      console.log(`${status === 0 ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)`)
      if (status !== 0) console.log(output)
      resolve(status === 0)
    })
  })
}

const { writeComponentTypes } = await import('./component-types.mjs')
writeComponentTypes()
const checks = await Promise.all([
  check('types', ['node_modules/vue-tsc/bin/vue-tsc.js', '--noEmit']),
  check('lint', ['node_modules/oxlint/bin/oxlint', '--deny-warnings']),
  check('styles', ['scripts/check-styles.mjs']),
  check('older browsers', ['scripts/check-browsers.mjs']),
  check('build', ['scripts/test-build.mjs']),
  // Its test would build it too, but take the processor from the tests beside it.
  ...(process.argv.length > 2 ? [] : [check('build for a real server', ['scripts/test-build.mjs', '--real-server'])]),
])
if (checks.includes(false)) process.exit(1)

const tests = spawn(process.execPath, ['node_modules/vitest/vitest.mjs', 'run', ...process.argv.slice(2)], { stdio: 'inherit' })
// A run that a signal ended has no status, and counts as failed.
tests.on('close', status => process.exit(status ?? 1))
