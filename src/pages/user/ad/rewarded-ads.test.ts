/*
 * Checks how `RewardedAd` retries, shares a running load and lets videos go stale, using a fake
 * video whose failures are scripted. Fake timers drive both the pauses between tries and the age
 * of a video.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VideoError } from '@/runtime/stand-ins/rewarded-video'
import { RewardedAd } from './rewarded-ads'

/** An ad whose loads fail with these codes, and succeed from then on. */
function adFailing(codes: number[], provider = 'csj') {
  // Works on a copy, because `shift` would empty the list of the test case.
  const left = [...codes]
  const load = vi.fn(async () => {
    if (left.length) throw new VideoError(left.shift()!, 'no video')
  })
  return { load, ad: new RewardedAd({ load, show: async () => ({ isEnded: true }), getProvider: () => provider, destroy() {} }) }
}

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// The two kinds of error have separate allowances: -5008 gets three more tries and other codes get
// one. So -5008, -1, -5008 still ends with a video on the fourth load, while fifty times -5008
// gives up after four.
test.each([
  [[-1], true, 2],
  [[-1, -2], false, 2],
  [[-5008, -1, -5008], true, 4],
  [Array<number>(50).fill(-5008), false, 4],
])('errors %j end with a video: %s, after %i loads', async (codes, isReady, loads) => {
  const { ad, load } = adFailing(codes)
  // Awaiting here would hang, since the pauses end when the timers are run.
  const loading = ad.load()
  await vi.runAllTimersAsync()
  expect([await loading, load.mock.calls.length]).toEqual([isReady, loads])
})

test('a wish to watch waits for the preload, and each video plays once', async () => {
  const { ad, load } = adFailing([])
  void ad.load()
  await ad.load()
  expect(load).toHaveBeenCalledTimes(1)
  expect([await ad.show(), await ad.show()]).toEqual([{ isEnded: true }, undefined])
})

// The limit is 30 minutes, and it applies to `csj` alone.
test.each([
  ['csj', 29, 1],
  ['csj', 31, 2],
  ['gdt', 31, 1],
])('a video of %s that is %i minutes old has taken %i loads', async (provider, minutes, loads) => {
  const { ad, load } = adFailing([], provider)
  await ad.load()
  vi.advanceTimersByTime(minutes * 60_000)
  await ad.load()
  expect(load).toHaveBeenCalledTimes(loads)
})
