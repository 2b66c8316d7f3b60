import { createRequire } from 'node:module'
import type axe from 'axe-core'
import type { Page } from 'playwright-core'
import { describe, expect, test } from 'vitest'
import { routes } from '@/router/routes'
import { openApp, type App } from '../app'
import { brokenAmounts, emptyReplies, programWords, smallTargets, smallTyping, textsOffScreen, textsOverOthers } from './measures'
import type { Visit, Visits } from './visit'

/** WALK=/pages/user/address,/pages/goods walks only these routes; WALK_SHOTS=folder keeps pictures of what it saw. */
const { WALK, WALK_SHOTS } = process.env
const pagesOnOnePhone = 8
/** So many test files share the pages, and run side by side. */
const shards = 6
const narrowPhone = { width: 320, height: 720 }

type Stop = Visit & { path: string; name: string }

const domains = Object.values(import.meta.glob<Visits>('./visits/*.ts', { eager: true, import: 'visits' }))

const isWalked = (path: string): boolean => !WALK || WALK.split(',').some(part => path.includes(part))

function stopsAt(path: string): Stop[] {
  const visits = domains.flatMap(domain => domain[path] ?? [])
  return (visits.length ? visits : [{}]).map((visit, place) => ({ ...visit, path, name: place ? `${path}~${place + 1}` : path }))
}

/** Stops that can share a phone, a few at a time. */
function toursOf(stops: Stop[]): Stop[][] {
  const tours: Stop[][] = []
  for (const stop of stops) {
    const fitting = tours.find(tour => tour.length < pagesOnOnePhone && JSON.stringify(tour[0]!.phone) === JSON.stringify(stop.phone))
    if (fitting) fitting.push(stop)
    else tours.push([stop])
  }
  return tours
}

/** Some parts of a page come only when the phone is idle: the walk also waits until nothing more is added. */
async function rest(app: App): Promise<void> {
  const countElements = () => new Promise<number>(resolve => setTimeout(() => resolve(document.querySelectorAll('*').length), 30))
  let last = -1
  const staysAsItIs = async () => {
    await app.rests()
    const before = last
    last = await app.page.evaluate(countElements)
    return last === before
  }
  await expect.poll(staysAsItIs, { message: `${app.route()} comes to rest` }).toBe(true)
}

const short = (html: string): string => html.replace(/ data-v-\w+=""/g, '').slice(0, 140)

async function seriousViolations(page: Page): Promise<string[]> {
  const { violations } = await page.evaluate(() => {
    const { run } = (window as unknown as { axe: typeof axe }).axe
    return run({ exclude: ['iframe'] }, { resultTypes: ['violations'], iframes: false, preload: false })
  })
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.slice(0, 4).map(({ html, any }) => `${id}: ${short(html)} ${any[0]?.message ?? ''}`))
}

/** A fresh start of the app: nothing that the last page has opened lies over this one. */
async function startAt(address: string, { page }: App): Promise<void> {
  await page.evaluate(hash => history.replaceState(null, '', hash), address)
  await page.reload()
}

async function addressOf({ path, query = '' }: Stop, app: App): Promise<string> {
  const search = typeof query === 'string' ? query : await query(app)
  return search ? `#${path}?${search}` : `#${path}`
}

async function inspect(app: App, { path, name, act, leadsTo = path }: Stop, address: string): Promise<string[]> {
  const { page } = app
  const shoot = (size: string) => WALK_SHOTS && page.screenshot({ path: `${WALK_SHOTS}/${name.slice(7).replaceAll('/', '-')}-${size}.png` })

  await startAt(address, app)
  await app.arrives(leadsTo)
  await rest(app)
  await act?.(app)
  await rest(app)

  await shoot('1')
  const found: string[] = []
  for (const measure of [brokenAmounts, textsOverOthers, smallTargets, smallTyping]) found.push(...(await page.evaluate(measure)))
  // axe-core judges colours only where they are in sight.
  await page.setViewportSize({ ...narrowPhone, height: 3000 })
  await rest(app)
  found.push(...(await seriousViolations(page)))
  await page.setViewportSize(narrowPhone)
  await page.evaluate(() => void (document.documentElement.style.fontSize = '200%'))
  await rest(app)
  await shoot('2')
  for (const measure of [brokenAmounts, textsOffScreen]) found.push(...(await page.evaluate(measure)))
  return [...new Set(found)].map(finding => `${name}: ${finding}`)
}

/** All pages once more, one over the other, while the server leaves out what it can. */
async function readEmptied(app: App, addresses: string[]): Promise<string[]> {
  const { page } = app
  await page.evaluate(() => sessionStorage.setItem('emptied', 'yes'))
  await startAt(addresses[0]!, app)
  const found: string[] = []
  for (const address of addresses) {
    await page.evaluate(hash => void (location.hash = hash), address)
    await app.rests()
    await (WALK_SHOTS && page.screenshot({ path: `${WALK_SHOTS}/${address.replace(/^#.pages.|\?.*/g, '').replaceAll('/', '-')}-3.png` }))
    found.push(...(await page.evaluate(programWords)))
  }
  return [...new Set(found)]
}

/** Opens its share of all pages on a narrow phone: with axe-core, with a finger's measure, with text twice as large, and without data. */
export function walkPages(shard: number): void {
  const stops = routes.map(route => route.path).filter(isWalked).flatMap(stopsAt)
  const tours = toursOf(stops).filter((_, place) => place % shards === shard - 1)
  describe.runIf(tours.length)('the walk', () => {
    for (const tour of tours) {
      test(`everybody can read and use ${tour.map(stop => stop.name).join(' ')}`, { timeout: 180_000 }, async () => {
        const app = await openApp('/pages/public/404', { signedIn: true, ...tour[0]!.phone })
        await app.page.setViewportSize(narrowPhone)
        await app.page.addInitScript({ path: createRequire(import.meta.url).resolve('axe-core/axe.min.js') })
        await app.page.addInitScript(emptyReplies)
        await app.arrives('/pages/public/404')
        const findings: string[] = []
        const addresses: string[] = []
        for (const stop of tour) {
          const address = await addressOf(stop, app)
          addresses.push(address)
          findings.push(...(await inspect(app, stop, address)))
        }
        findings.push(...(await readEmptied(app, addresses)))
        expect(findings.join('\n'), 'findings').toBe('')
      })
    }
  })
}
