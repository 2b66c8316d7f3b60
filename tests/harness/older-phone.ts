import type { BrowserContext } from 'playwright-core'

interface Lacks {
  globals: string[]
  members: { owner: string; name: string; isStatic: boolean }[]
}

/** Runs in the browser, before the app. */
function takeAway({ globals, members }: Lacks): void {
  const scope = window as unknown as Record<string, Record<string, unknown> & { prototype?: Record<string, unknown> }>
  for (const { owner, name, isStatic } of members) {
    if (scope[owner]) Reflect.deleteProperty(scope[owner], name)
    if (scope[owner]?.prototype && !isStatic) Reflect.deleteProperty(scope[owner].prototype, name)
  }
  for (const name of globals) Reflect.deleteProperty(window, name)
}

/** Takes every function from a phone that one of the oldest browsers lacks. Its styles and its syntax stay today's. */
export async function makeOlder(phone: BrowserContext): Promise<void> {
  // The tables are large, and few tests need them.
  const { globals, isNewer, members } = await import('../../scripts/newer/features.mjs')
  // The tests' own eyes need this one.
  const lacking = members.filter(({ name, feature }) => isNewer(feature) && name !== 'checkVisibility')
  await phone.addInitScript(takeAway, {
    globals: [...globals].filter(([, feature]) => isNewer(feature)).map(([name]) => name),
    members: lacking.map(({ owner, name, isStatic }) => ({ owner, name, isStatic })),
  })
}
