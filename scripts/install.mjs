import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

/**
 * @param {string} file
 * @returns {Record<string, { version?: string, optional?: boolean, link?: boolean, os?: string[], cpu?: string[] }>}
 */
const packagesIn = file => JSON.parse(readFileSync(file, 'utf8')).packages

/**
 * Installs the packages when some are missing or of another version than package-lock.json says. In a folder that a Mac shares with
 * a container, they may also be those of the other system.
 */
export function installMissing() {
  const root = fileURLToPath(new URL('../', import.meta.url))
  const installed = `${root}node_modules/.package-lock.json`
  const fresh = !existsSync(installed)
  if (!fresh) {
    const present = packagesIn(installed)
    const { platform, arch } = process
    const isOurs = Object.values(present).every(({ os = [platform], cpu = [arch] }) => os.includes(platform) && cpu.includes(arch))
    const isComplete = Object.entries(packagesIn(`${root}package-lock.json`)).every(
      ([path, { version, optional }]) => path === '' || optional || (present[path]?.version === version && existsSync(root + path)),
    )
    if (isOurs && isComplete) return
  }
  console.log('Installing packages…')
  const { status } = spawnSync('npm', [fresh ? 'ci' : 'install', '--no-audit', '--no-fund'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}
