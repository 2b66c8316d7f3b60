import { onScopeDispose, readonly, ref } from 'vue'
import { refusalOf } from '@/runtime/device/permissions'
import { openMicrophone, type Microphone } from '@/runtime/media/recorder'
import { showToast } from '@/runtime/screen/feedback'

export interface Recording {
  /** An mp3. */
  file: Blob
  seconds: number
}

/** "failed" has been told to the person; the others are the page's to word. */
export type RecordingOutcome = Recording | 'cancelled' | 'short' | 'failed'

type Ending = 'stopped' | 'cancelled'

/** Records a voice, between `shortest` and `longest` whole seconds. The microphone is given back when the page ends. */
export function useRecorder({ shortest = 1, longest = 60 } = {}) {
  /** The microphone is open: what is said now is heard. */
  const isRecording = ref(false)
  const seconds = ref(0)
  let end: ((ending: Ending) => void) | undefined

  const stop = (): void => end?.('stopped')
  const cancel = (): void => end?.('cancelled')

  function failed(message: string): 'failed' {
    showToast(message)
    return 'failed'
  }

  async function countUntil(ended: Promise<Ending>): Promise<void> {
    seconds.value = 0
    isRecording.value = true
    const counter = setInterval(() => ++seconds.value >= longest && stop(), 1000)
    await ended
    clearInterval(counter)
    isRecording.value = false
  }

  async function outcomeOf(microphone: Microphone, ending: Ending, length: number): Promise<RecordingOutcome> {
    if (ending === 'stopped' && length >= shortest) {
      return microphone.finish().then(file => ({ file, seconds: length }), () => failed('录音失败，请重试'))
    }
    microphone.discard()
    return ending === 'cancelled' ? ending : 'short'
  }

  /** Begins a recording, and completes when it has ended: by `stop`, by `cancel`, or by itself at its longest. */
  async function record(): Promise<RecordingOutcome> {
    cancel()
    let endThis!: (ending: Ending) => void
    const ended = new Promise<Ending>(resolve => (end = endThis = resolve))
    const microphone = await openMicrophone(() => endThis('stopped')).catch(() => undefined)
    if (!microphone) return failed(refusalOf('record'))
    // A finger that was lifted while the phone asked for permission has ended it already.
    await countUntil(ended)
    return outcomeOf(microphone, await ended, Math.min(seconds.value, longest))
  }

  onScopeDispose(cancel)
  return { isRecording: readonly(isRecording), seconds: readonly(seconds), record, stop, cancel }
}
