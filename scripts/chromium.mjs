import { spawnSync } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const packages = fileURLToPath(new URL('../node_modules/', import.meta.url))

/**
 * What Playwright needs to start a browser: the one that CHROMIUM_PATH names, or else the one that comes with the
 * packages, together with the libraries and fonts that a bare system lacks.
 */
export function chromiumOptions() {
  const args = ['--disable-background-networking', '--disable-component-update', '--disable-quic', '--disable-gpu']
  // The phones in a voice room reach each other on a machine without a network, too.
  args.push('--allow-loopback-in-peer-connection')
  const own = process.env.CHROMIUM_PATH
  if (own) return { executablePath: own, args }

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
