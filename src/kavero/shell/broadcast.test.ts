/*
 * Checks how amounts are put into words and in which order the clips of a broadcast are played.
 * The sound player is replaced by one that succeeds just where the clip exists under public, so a
 * missing recording shows up as a broadcast cut short. The queue lives in the broadcast module and
 * is shared by the tests, so those that play something wait for their last clip.
 */
import { existsSync } from 'node:fs'
import { beforeEach, expect, test, vi } from 'vitest'
import { setStorage } from '@/runtime/device/storage'
import { playSound } from '@/runtime/media/sound'
import { silentPhone } from '../../../tests/harness/silent-phone'
import { isMusicPlaying, setMusic, transitText } from './broadcast'

// The clips are heard as far as they were recorded.
vi.mock('@/runtime/media/sound', () => ({
  prepareSounds: () => {},
  playSound: vi.fn(async (address: string) => existsSync(`public${address}`)),
}))

/**
 * The names of the clips asked for so far, in order, without folder and ending; undefined for an
 * address of another form.
 */
const heard = () => vi.mocked(playSound).mock.calls.map(([address]) => /^\/static\/video\/(.+)\.mp3$/.exec(address)?.[1])

beforeEach(() => {
  vi.clearAllMocks()
  silentPhone()
})

// Texts keep their zeros: "12.0" ends in 点零, while "12.00" loses its decimals. Numbers are first
// cut to 15 significant digits, which makes 0.1 + 0.2 a plain 0.3.
test.each([
  ['10', '壹拾'],
  ['15', '壹拾伍'],
  ['100', '壹佰'],
  ['101', '壹佰零壹'],
  ['1005', '壹仟零伍'],
  ['10010', '壹万零壹拾'],
  ['100000000', '壹亿'],
  ['100010000', '壹亿零壹万'],
  ['200000005', '贰亿零伍'],
  ['1001000', '壹佰万壹仟'],
  // Without the 零 it would be heard as 110 million.
  ['100001000', '壹亿零壹仟'],
  ['9999999999', '玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖'],
  ['12345678901.20', '壹佰贰拾叁亿肆仟伍佰陆拾柒万捌仟玖佰零壹点贰'],
  ['1000000000000', '壹万亿'],
  ['12.50', '壹拾贰点伍'],
  ['12.05', '壹拾贰点零伍'],
  ['12.00', '壹拾贰'],
  ['12.0', '壹拾贰点零'],
  ['0.5', '零点伍'],
  ['0.05', '零点零伍'],
  ['3.14159', '叁点壹肆壹伍玖'],
  // Coins have small change.
  ['12.503', '壹拾贰点伍零叁'],
  ['0.0050', '零点零零伍零'],
  [5e-7, '零点零零零零零零伍'],
  [0.05, '零点零伍'],
  [9999999999, '玖拾玖亿玖仟玖佰玖拾玖万玖仟玖佰玖拾玖'],
  [0.1 + 0.2, '零点叁'],
])('%s is read as %s', (amount, spoken) => {
  expect(transitText(amount)).toBe(spoken)
})

test('a payment is read aloud from its opening to its coin, and the next one waits for it', async () => {
  setMusic({ num: '12.50', pay_coin: 'VQC' })
  setMusic({ num: 3, pay_coin: 'VT' })
  expect(isMusicPlaying()).toBe(true)
  await vi.waitFor(() => expect(heard().at(-1)).toBe('VT'))
  // Both calls were made at once, yet the second opening "1" comes after the first coin.
  expect(heard()).toEqual(['1', 'tts_1', 'tts_ten', 'tts_2', 'tts_dot', 'tts_5', 'VQC', '1', 'tts_3', 'VT'])
  await vi.waitFor(() => expect(isMusicPlaying()).toBe(false))
})

test('a clip that was never recorded ends the broadcast, and the next payment is heard again', async () => {
  setStorage('open_music', true)
  setMusic({ num: 2, pay_coin: '../GOLD' })
  await vi.waitFor(() => expect(isMusicPlaying()).toBe(false))
  // The coin's code is encoded before it goes into the address, so its slash can't lead to another
  // folder.
  expect(heard()).toEqual(['1', 'tts_2', '..%2FGOLD'])
  setMusic({ num: 8, pay_coin: 'VT' })
  await vi.waitFor(() => expect(heard().at(-1)).toBe('VT'))
})

test('a phone that refuses to play, as during a call, is heard again with the next payment', async () => {
  // Only the opening clip is refused; the rejection must count as "not played", or it would break
  // the chain that later payments wait on.
  vi.mocked(playSound).mockRejectedValueOnce(new DOMException('no speaker', 'InvalidStateError'))
  setMusic({ num: 2, pay_coin: 'VT' })
  await vi.waitFor(() => expect(isMusicPlaying()).toBe(false))
  setMusic({ num: 8, pay_coin: 'VT' })
  await vi.waitFor(() => expect(heard().at(-1)).toBe('VT'))
})

test('a shop owner who switched the voice off hears nothing', async () => {
  setStorage('open_music', false)
  setMusic({ num: 2, pay_coin: 'VT' })
  expect(isMusicPlaying()).toBe(false)
  // One turn of the microtask queue is enough for a waiting broadcast to ask for its first clip.
  await Promise.resolve()
  expect(heard()).toEqual([])
})
