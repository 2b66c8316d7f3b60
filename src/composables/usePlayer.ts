import { onScopeDispose, readonly, ref } from 'vue'
import { removeStorage, setStorage } from '@/runtime/device/storage'
import { startPlayback, type Playback, type PlayEnd } from '@/runtime/media/player'

type PlayerState = 'idle' | 'playing' | 'paused'

/** The players that are being heard. */
const heard = new Set<unknown>()

/** Plays voice messages, one at a time in the whole app, until the page ends. Notice sounds keep quiet meanwhile. */
export function usePlayer() {
  const state = ref<PlayerState>('idle')
  let playback: Playback | undefined

  function become(next: PlayerState): void {
    state.value = next
    if (next === 'playing') heard.add(state)
    else heard.delete(state)
    if (heard.size) setStorage('isVoice', true)
    else removeStorage('isVoice')
  }

  function stop(): void {
    playback?.stop()
    playback = undefined
    become('idle')
  }

  /** Completes when the sound is over, and tells how. `begun` is called as soon as it sounds. */
  async function play(address: string, begun?: () => void): Promise<PlayEnd> {
    const own = (playback = startPlayback(address, isPaused => become(isPaused ? 'paused' : 'playing'), begun))
    become('playing')
    const end = await own.finished
    if (playback === own) stop()
    return end
  }

  onScopeDispose(stop)
  return { state: readonly(state), play, stop, pause: () => playback?.pause(), resume: () => playback?.resume() }
}
