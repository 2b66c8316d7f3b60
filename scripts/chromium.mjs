import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const packages = fileURLToPath(new URL('../node_modules/', import.meta.url))

/**
 * What Playwright needs to start a browser: the one that CHROMIUM_PATH names, or else the one that comes with the
 * packages, together with the libraries and fonts that a bare system lacks. That one is for x64 Linux. Elsewhere
 * Playwright finds its own.
 */
export function chromiumOptions() {
  const args = ['--disable-background-networking', '--disable-component-update', '--disable-quic', '--disable-gpu']
  // The phones in a voice room reach each other on a machine without a network, too.
  args.push('--allow-loopback-in-peer-connection')
  const own = process.env.CHROMIUM_PATH
  if (own) return { executablePath: own, args }
  if (process.platform !== 'linux' || process.arch !== 'x64') {
    installChromium()
    return { args }
  }

  const folder = unpack()
  const executablePath = `${folder}/chromium`
  /** @type {Record<string, string>} */
  const env = {}
  for (const [name, value] of Object.entries(process.env)) if (value !== undefined) env[name] = value
  env.FONTCONFIG_FILE = `${folder}/fonts/fonts.conf`
  if (spawnSync(executablePath, ['--version'], { env }).status !== 0) {
    env.LD_LIBRARY_PATH = [`${folder}/al2023/lib`, env.LD_LIBRARY_PATH].filter(Boolean).join(':')
  }
  return { executablePath, env, args }
}

/** Downloaded once. On a bare Linux its libraries come with it, which takes the rights of root. */
function installChromium() {
  /** @param {string[]} options */
  const install = (...options) => [`${packages}playwright-core/cli.js`, 'install', '--only-shell', 'chromium', ...options]
  const plan = spawnSync(process.execPath, install('--dry-run'), { encoding: 'utf8' }).stdout
  const [, folder] = /Install location: +(.+)/.exec(plan) ?? []
  if (folder && existsSync(`${folder}/INSTALLATION_COMPLETE`)) return
  const isRoot = process.platform === 'linux' && process.getuid?.() === 0
  const { status } = spawnSync(process.execPath, install(...(isRoot ? ['--with-deps'] : [])), { stdio: 'inherit' })
  if (status === 0) return
  throw new Error('The tests need a browser, and none could be installed. Name an installed Chrome, Edge or Chromium in CHROMIUM_PATH.')
}

/** The package unpacks into the system's temporary folder, where two runs at once would trip over each other. */
function unpack() {
  const { version } = JSON.parse(readFileSync(`${packages}@sparticuz/chromium/package.json`, 'utf8'))
  const folder = `${packages}.cache/chromium-${version}`
  if (existsSync(folder)) return folder
  const unfinished = `${folder}-${process.pid}`
  mkdirSync(unfinished, { recursive: true })
  const script = "import('@sparticuz/chromium').then(({ default: chromium }) => chromium.executablePath())"
  const { status, stderr } = spawnSync(process.execPath, ['-e', script], {
    cwd: packages,
    // With this the package unpacks its system libraries too.
    env: { ...process.env, TMPDIR: unfinished, AWS_EXECUTION_ENV: 'AWS_Lambda_nodejs20.x' },
    encoding: 'utf8',
  })
  if (status !== 0) throw new Error(`The browser could not be unpacked: ${stderr}`)
  const fonts = `${folder}/fonts`
  writeFileSync(
    `${unfinished}/fonts/fonts.conf`,
    [
      '<?xml version="1.0"?>',
      '<fontconfig>',
      // Without Chinese characters every text would have another width.
      `<dir>${packages}@embedpdf/fonts-sc/fonts</dir>`,
      `<dir>${fonts}</dir><cachedir>${fonts}/cache</cachedir>`,
      '</fontconfig>',
    ].join('\n'),
  )
  try {
    renameSync(unfinished, folder)
  } catch (error) {
    if (!existsSync(folder)) throw error
    rmSync(unfinished, { recursive: true })
  }
  return folder
}
