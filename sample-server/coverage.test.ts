/*
 * Reads the app's source as text, collects the API keys written in it, and checks that the sample
 * server answers the address of each. Method and URL are compared rather than keys, so an answer
 * under one key also covers others with the same address.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { catalogue, type ApiKey } from '../src/kavero/request/catalogue.ts'
import { domains } from './registry.ts'

const app = new URL('../src/', import.meta.url)
/** These name keys without calling them. */
const listsOfKeys = /^records[/\\]|catalogue\.ts$|\.test\.ts$/

const isKey = (text: string): text is ApiKey => Object.hasOwn(catalogue, text)
const addressOf = (key: ApiKey): string => `${catalogue[key].method} ${catalogue[key].url.replace(/^\/+/, '')}`

/** Keys are always written out in full, so the app's text tells which ones it calls. */
function calledKeys(): ApiKey[] {
  const files = readdirSync(app, { recursive: true, encoding: 'utf8' }).filter(file => /\.(ts|vue)$/.test(file) && !listsOfKeys.test(file))
  // Matches quoted words joined by dots, such as 'goods.lists'. Other dotted texts match too, and
  // isKey drops them afterwards.
  const texts = files.flatMap(file => readFileSync(new URL(file, app), 'utf8').match(/(?<=['"`])\w+(\.\w+)+(?=['"`])/g) ?? [])
  return [...new Set(texts)].filter(isKey)
}

test('no page meets a call that the sample server has no answer for', () => {
  const answered = domains.flatMap(({ answers = [] }) => answers.flatMap(table => Object.keys(table)))
  const addresses = new Set(answered.filter(isKey).map(addressOf))
  const called = calledKeys()
  // If the scan found nothing, the check below would pass on an empty list; this known key guards
  // against that.
  expect(called).toContain('goods.lists')
  expect(called.filter(key => !addresses.has(addressOf(key)))).toEqual([])
})
