import { createEncoder } from 'wasm-media-encoders'
import encoderFile from 'wasm-media-encoders/wasm/mp3?url'
import { pause } from '../device/pause'

/** Enough for a voice: a minute takes 240 KB. */
const sampleRate = 22_050
const bitrate = 32
/** So much is encoded in one go; in between, the screen gets its turn. */
const portion = sampleRate * 2

let encoderCode: Promise<ArrayBuffer> | undefined

/** Fetches the encoder, once. When that fails, the next call tries again. */
export function fetchEncoder(): Promise<ArrayBuffer> {
  if (!encoderCode) {
    encoderCode = fetch(encoderFile).then(answer => (answer.ok ? answer.arrayBuffer() : Promise.reject(new Error('no mp3 encoder'))))
    encoderCode.catch(() => (encoderCode = undefined))
  }
  return encoderCode
}

/** Turns what the phone has recorded, in whatever form, into an mp3 that every other phone can play. */
export async function toMp3(recorded: Blob): Promise<Blob> {
  const encoder = await createEncoder('audio/mpeg', await fetchEncoder())
  const sound = await new OfflineAudioContext(1, 1, sampleRate).decodeAudioData(await recorded.arrayBuffer())
  const samples = sound.getChannelData(0)
  encoder.configure({ channels: 1, sampleRate, bitrate })
  // The encoder writes over what it has handed out: each part is copied.
  const parts: BlobPart[] = []
  for (let from = 0; from < samples.length; from += portion) {
    if (from) await pause(0)
    parts.push(encoder.encode([samples.subarray(from, from + portion)]).slice())
  }
  return new Blob([...parts, encoder.finalize().slice()], { type: 'audio/mpeg' })
}
