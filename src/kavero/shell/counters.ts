/*
 * Stores the unread counts from a gateway frame and gives a sound and a vibration for each one
 * that rose.
 */
import { BASE_URL } from '@/config'
import type { ServerNumber } from '@/records/reply'
import { vibrate } from '@/runtime/device/device'
import { getStorage, setStorage } from '@/runtime/device/storage'
import { playVoicesTip } from './broadcast'

/** The unread counters, each with the sound of its rise. */
const sounds = { chat_num: 'chat', friend_apply_num: 'chat', baru_num: 'circle', group_apply_num: 'circle' } as const
const counters = Object.keys(sounds) as Counter[]
const longVibration = 400

type Counter = keyof typeof sounds
type Counts = Partial<Record<Counter, ServerNumber>>

/**
 * Kept apart from the storage and empty at each start of the app, so the first count above 0
 * sounds again.
 */
let history: Counts = {}

export function takeCounts(message: Counts): void {
  const isQuiet = Boolean(getStorage('isVoice'))
  for (const name of counters) {
    // A counter that the message leaves out is set to 0, too.
    const count = Number(message[name]) || 0
    setStorage(name, count)
    if (count > Number(history[name] ?? 0) && !isQuiet) {
      playVoicesTip(`${BASE_URL}/imgs/voice/${sounds[name]}.mp3`)
      vibrate(longVibration)
    }
    // Noted even while quiet, so that switching the sound on again doesn't announce old rises.
    history[name] = count
  }
}

/** What the former user hadn't read is nobody else's business. */
export function forgetCounts(): void {
  history = {}
  for (const name of counters) setStorage(name, 0)
}
