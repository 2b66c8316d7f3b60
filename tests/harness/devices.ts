export interface Devices {
  hasMicrophone: boolean
  /** What the camera looks at: rows of dark and light squares. Missing: there is none. */
  sight?: boolean[][]
}

/** Runs in the browser, before the app: a microphone that hears a tone, and a camera that looks at a code. */
export function pretendDevices({ hasMicrophone, sight }: Devices): void {
  // The test may stop the phone's clock later.
  const repeat = setInterval.bind(window)

  function listen(): MediaStreamTrack[] {
    const sound = new AudioContext()
    Object.assign(window, { microphoneSound: sound })
    const tone = sound.createOscillator()
    const microphone = sound.createMediaStreamDestination()
    tone.connect(microphone)
    tone.start()
    return microphone.stream.getTracks()
  }

  function look(rows: boolean[][]): MediaStreamTrack[] {
    const side = 480
    const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side })
    const pen = canvas.getContext('2d')!
    const square = Math.floor((side * 0.6) / Math.max(rows.length, 1))
    const margin = Math.floor((side - square * rows.length) / 2)
    const draw = (): void => {
      pen.fillStyle = 'white'
      pen.fillRect(0, 0, side, side)
      pen.fillStyle = 'black'
      rows.forEach((row, y) => row.forEach((isDark, x) => isDark && pen.fillRect(margin + x * square, margin + y * square, square, square)))
    }
    const tracks = canvas.captureStream().getTracks()
    draw()
    repeat(draw, 100)
    return tracks
  }

  if (!navigator.mediaDevices) return
  navigator.mediaDevices.getUserMedia = async ({ audio, video } = {}) => {
    if ((audio && !hasMicrophone) || (video && !sight)) throw new DOMException('Permission denied', 'NotAllowedError')
    return new MediaStream([...(audio ? listen() : []), ...(video && sight ? look(sight) : [])])
  }
}

/** Runs in the browser: how much the microphone has heard, in seconds of real time. Undefined when it was never opened. */
export const secondsHeard = (): number | undefined => (window as { microphoneSound?: AudioContext }).microphoneSound?.currentTime
