import { sourceOf } from '../device/files'

/** "stopped" also when another sound has taken its place. */
export type PlayEnd = 'ended' | 'stopped' | 'failed'

export interface Playback {
  finished: Promise<PlayEnd>
  pause(): void
  resume(): void
  stop(): void
}

/** One element plays everything: once a tap has started it, phones let it go on with the next sound by itself. */
let element: HTMLAudioElement | undefined
let current: Playback | undefined

/**
 * Plays a longer sound, such as a voice message, from the server or from a kept file, in place of the one before.
 * `paused` tells each pause and its end, also those that the phone causes, and `begun` that it sounds.
 */
export function startPlayback(address: string, paused: (isPaused: boolean) => void, begun?: () => void): Playback {
  current?.stop()
  const audio = (element ??= new Audio())
  let isPaused = false
  let finish!: (end: PlayEnd) => void
  const finished = new Promise<PlayEnd>(resolve => (finish = resolve))
  const isCurrent = (): boolean => current === playback

  function end(how: PlayEnd): void {
    if (!isCurrent()) return
    current = undefined
    audio.onended = audio.onerror = audio.onpause = audio.onplay = null
    audio.removeAttribute('src')
    audio.load()
    finish(how)
  }

  function notePause(is: boolean): void {
    isPaused = is
    paused(is)
  }

  function play(): void {
    // A pause before the first sound aborts the start, which is no fault.
    audio.play().then(begun, (error: Error) => error.name !== 'AbortError' && end('failed'))
  }

  function begin(source: string | undefined): void {
    if (!source) return end('failed')
    if (!isCurrent()) return
    audio.src = source
    audio.onended = () => end('ended')
    audio.onerror = () => end('failed')
    audio.onpause = audio.onplay = () => audio.ended || notePause(audio.paused)
    if (!isPaused) play()
  }

  const playback: Playback = {
    finished,
    pause() {
      if (!isCurrent()) return
      notePause(true)
      audio.pause()
    },
    resume() {
      if (!isCurrent()) return
      notePause(false)
      if (audio.src) play()
    },
    stop: () => end('stopped'),
  }
  current = playback
  void sourceOf(address).then(begin)
  return playback
}
