import type { BrowserContext } from 'playwright-core'
import { control } from './server'

/** The open phones of each world, and whether a test has taken their clock in hand. */
const phones = new Map<BrowserContext, { world: string; isSet: boolean }>()

const phonesOf = (world: string) => [...phones].filter(([, clock]) => clock.world === world)

/** A phone that names no time of its own takes that of the phones which are there already. */
export async function joinClock(phone: BrowserContext, world: string, now?: Date | string): Promise<void> {
  const [earlier] = phonesOf(world).find(([, { isSet }]) => isSet) ?? []
  const time = now ?? (await earlier?.pages()[0]?.evaluate(() => Date.now()))
  phones.set(phone, { world, isSet: time !== undefined })
  phone.on('close', () => phones.delete(phone))
  if (time !== undefined) await phone.clock.install({ time })
}

/** Moves the server's clock, and then that of every phone in the world. */
export async function moveClock(world: string, seconds: number, way: 'runFor' | 'fastForward'): Promise<void> {
  await control(world, 'clock', { seconds })
  await Promise.all(
    phonesOf(world).map(([phone, clock]) => {
      clock.isSet = true
      return phone.clock[way](seconds * 1000)
    }),
  )
}
