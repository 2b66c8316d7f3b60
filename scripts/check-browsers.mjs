// Reports what the built app, its packages included, asks of a browser and the oldest ones lack. Usage: node scripts/check-browsers.mjs
import { readFileSync } from 'node:fs'
import { relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'
import { newerInScript } from './newer/in-scripts.mjs'
import { newerInStyles } from './newer/in-styles.mjs'

const root = fileURLToPath(new URL('../', import.meta.url))
const suppliesFile = 'src/runtime/device/older-browsers.ts'

/** Styles without which a page is only a little plainer or slower. */
const dispensable = new RegExp(
  `^(?:${[
    // For a mouse or a keyboard, which then get the browser's own look.
    'cursor|resize|scrollbar-width|:focus-visible',
    'overscroll-behavior|scroll-behavior|overflow-anchor|text-wrap|contain-intrinsic|-webkit-touch-callout',
  ].join('|')})`,
)

/** Functions of the app and its packages that share their names with newer ones of the browser. */
const namesakes = ['.take', '.resize']

const supplied = [...readFileSync(root + suppliesFile, 'utf8').matchAll(/supply\w*\((\w+)(\.prototype)?, '(\w+)'/g)].map(
  ([, owner, isShared, name]) => `${isShared ? '' : owner}.${name}`,
)
/** @param {string} feature */
const isMissed = feature => !supplied.includes(feature) && !namesakes.includes(feature) && !dispensable.test(feature)

/**
 * @param {string} file
 * @param {string} code
 */
function checkScript(file, code) {
  return newerInScript(code).filter(isMissed).map(feature => `${file}: ${feature}`)
}

/** @param {import('vite').Rolldown.OutputAsset | import('vite').Rolldown.OutputChunk} file */
function check(file) {
  if (file.type === 'chunk') {
    return Object.entries(file.modules).flatMap(([id, { code }]) => checkScript(relative(root, id.replace(/\0|\?.*/g, '')).replaceAll('\\', '/'), code ?? ''))
  }
  const text = String(file.source)
  if (file.fileName.endsWith('.html')) return [...text.matchAll(/<script[^>]*>([^]*?)<\/script>/g)].flatMap(([, code]) => checkScript(file.fileName, code))
  if (file.fileName.endsWith('.js')) return checkScript(file.fileName, text)
  if (!file.fileName.endsWith('.css')) return []
  return newerInStyles(text).filter(({ feature }) => isMissed(feature)).map(({ feature, rule }) => `${file.fileName}: ${feature} in ${rule}`)
}

const built = await build({ root, envDir: false, logLevel: 'error', build: { write: false, reportCompressedSize: false } })
const findings = new Set(/** @type {import('vite').Rolldown.RolldownOutput} */ (built).output.flatMap(check))
for (const finding of findings) console.log(finding)
if (findings.size) {
  console.log(`\nThe oldest browsers lack these. Do without, look first whether it is there, or supply it in ${suppliesFile}.`)
  process.exitCode = 1
}
