/*
 * Runs a World on fake timers, which also drive Date.now, and notes each event with its seconds
 * since the start, so that order and time are both checked.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { World } from './world.ts'

test('what is due happens once, in its order and at its own time, whether the clock runs or is moved', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const world = new World()
  const start = world.now()
  const happened: string[] = []
  const note = (name: string) => () => void happened.push(`${name} ${world.now() - start}`)
  world.after(100, note('late'))
  world.after(2, note('soon'))
  world.after(10, () => world.after(5, note('chained')))
  world.after(3, note('cancelled'))()
  // Booked 60 seconds back and due 20 later, it runs before ago returns, at -40.
  world.ago(60, () => world.after(20, note('past')))

  vi.advanceTimersByTime(2000)
  expect(happened).toEqual(['past -40', 'soon 2'])
  // Moves from 2 to 92: what happens at 10 books another for 15, which still falls within this
  // move.
  world.advance(90)
  expect(happened.slice(2)).toEqual(['chained 15'])
  vi.advanceTimersByTime(8000)
  expect(happened.slice(3)).toEqual(['late 100'])
})
