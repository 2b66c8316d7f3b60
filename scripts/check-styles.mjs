// Reports what bypasses the design tokens, and tags that go wrong. Usage: node scripts/check-styles.mjs [files or folders]
import { readdirSync, readFileSync } from 'node:fs'
import { join, relative, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('../', import.meta.url))
const tokensFile = 'src/styles/tokens.css'
const textFieldFile = 'src/components/text-field/text-field.vue'

const colourValue = /(?<![\w&/])#(?:[\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})(?![\w=-])|\b(?:rgba?|hsla?|oklch)\(\s*\d[^)]*\)/gi
const colourName = /(?<![\w-])(?:white|black|red|green|blue|yellow|orange|gold|pink|purple|gr[ae]y|silver)(?![\w-])/
/** Shares of the text or of the box (em, %) and a hairline are no sizes of their own. */
const bareLength = /(?<![\w.])(?![01]px)\d*\.?\d+(?:r?px|rem|pt)\b/

/** @type {[property: RegExp, value: RegExp, advice: string][]} */
const styleRules = [
  [/^(?:color|background|border|outline|fill|stroke)|shadow$/, colourName, 'take a colour token'],
  [/^font(?:-size)?$/, bareLength, 'take a --text-… or --icon-… token'],
  [/^(?:margin|padding)|^(?:row-|column-)?gap$/, bareLength, 'take a --gap-… token'],
  [/^border.*radius$/, bareLength, 'take a --radius-… token'],
  [/^z-index$/, /^-?[1-9]/, 'take a --layer-… token'],
]

/** @typedef {{ at: number, text: string }} Finding */

/** @param {string} text */
const blank = text => text.replace(/[^\n]/g, ' ')

/**
 * @param {string} source
 * @param {RegExp} pattern
 * @param {(match: RegExpExecArray) => string | false | undefined} judge
 * @returns {Finding[]}
 */
function find(source, pattern, judge) {
  return [...source.matchAll(pattern)].flatMap(match => {
    const text = judge(match)
    return text ? [{ at: match.index, text }] : []
  })
}

/**
 * The source with all but the matches blanked out, so that every place keeps its line.
 * @param {string} source
 * @param {RegExp} pattern
 */
const only = (source, pattern) => source.split(pattern).map((part, place) => (place % 2 ? part : blank(part))).join('')

/**
 * Vue takes the variable `payFlow` for the tag <pay-flow>, and draws nothing; neither the types nor the linter notice.
 * @param {string} tag
 * @param {string} source
 */
function isVariable(tag, source) {
  const name = tag.replace(/-(\w)/g, (_, letter) => letter.toUpperCase())
  return new RegExp(`^(?:const|let|(?:async )?function) ${name}\\b`, 'm').test(source)
}

/**
 * @param {string} file
 * @param {string} source
 * @param {Set<string>} known
 */
function findingsIn(file, source, known) {
  const styles = file.endsWith('.css') ? source : only(source, /(^<style[^]*?<\/style>|(?<= style=")[^"]*)/m)
  const template = only(source, /(^<template>[^]*^<\/template>)/m)
  return [
    ...find(source, colourValue, ([colour]) => `${colour}: take a colour token`),
    ...find(source, /var\((--[\w-]+)\s*\)/g, ([, name]) => !known.has(name) && `${name} is defined nowhere`),
    ...find(styles, /(?<![\w-])([a-z][a-z-]*): ([^;{}\n]+)/g, ([declaration, property, value]) => {
      const broken = styleRules.find(rule => rule[0].test(property) && rule[1].test(value))
      return broken && `${declaration.trim()}: ${broken[2]}`
    }),
    ...find(template, /(?<=\s)<([A-Z]\w*)/g, ([, tag]) => `<${tag}>: write tags in kebab-case`),
    ...find(template, /(?<=\s)<([a-z]+(?:-[a-z]+)+)/g, ([, tag]) => isVariable(tag, source) && `<${tag}>: a variable of this name hides it`),
    ...find(template, /<van-field\b/g, () => file !== textFieldFile && '<van-field> rewrites what was loaded: take <text-field>'),
  ].sort((one, other) => one.at - other.at)
}

const sources = new Map(
  readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' })
    .map(file => `src/${file.replaceAll('\\', '/')}`)
    .filter(file => /\.(?:vue|css|ts)$/.test(file) && !file.endsWith('.test.ts'))
    .map(file => [file, readFileSync(join(root, file), 'utf8').replace(/(?<=^|\s)(?:\/\*[^]*?\*\/|<!--[^]*?-->|\/\/ .*)/g, blank)]),
)
const everything = [...sources.values(), readFileSync(join(root, 'node_modules/vant/lib/index.css'), 'utf8')].join('\n')
const known = new Set(everything.match(/--[\w-]+(?=:|['"`]\]?[:,])/g))

const named = process.argv.slice(2).map(path => relative(root, resolve(path)).replaceAll('\\', '/'))
/** @param {string} file */
const isChecked = file => !named.length || named.some(path => file.startsWith(path))

for (const [file, source] of sources) {
  if (file === tokensFile || !isChecked(file)) continue
  for (const { at, text } of findingsIn(file, source, known)) {
    console.log(`${file}:${source.slice(0, at).split('\n').length}: ${text}`)
    process.exitCode = 1
  }
}
