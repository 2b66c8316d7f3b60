import { fetchEncoder, toMp3 } from './mp3'

export interface Microphone {
  /** Ends the recording and answers with its mp3. Fails when nothing usable was recorded. */
  finish(): Promise<Blob>
  /** Ends the recording and throws it away. */
  discard(): void
}

/**
 * Begins to record, after asking the person where needed. Fails when they refuse, or when there is no microphone.
 * `interrupted` tells that the phone has ended the recording, as a call does; what it holds can still be finished.
 */
export async function openMicrophone(interrupted: () => void): Promise<Microphone> {
  // The encoder comes while the person speaks.
  void fetchEncoder()
  const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  const release = (): void => stream.getTracks().forEach(track => track.stop())
  try {
    const recorder = new MediaRecorder(stream)
    const recorded = new Promise<Blob>(resolve => (recorder.ondataavailable = ({ data }) => resolve(data)))
    const discard = (): void => {
      recorder.onstop = null
      if (recorder.state !== 'inactive') recorder.stop()
      release()
    }
    recorder.onstop = interrupted
    recorder.start()
    return {
      discard,
      async finish() {
        discard()
        return toMp3(await recorded)
      },
    }
  } catch (error) {
    release()
    throw error
  }
}
