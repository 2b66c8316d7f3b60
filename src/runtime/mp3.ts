import { createMp3Encoder } from 'wasm-media-encoders'

/** Enough for a voice: a minute takes 240 KB. */
const sampleRate = 22_050
const bitrate = 32
/** So much is encoded in one go; in between, the screen gets its turn. */
const portion = sampleRate * 2

/** Turns what the phone has recorded, in whatever form, into an mp3 that every other phone can play. */
export async function toMp3(recorded: Blob): Promise<Blob> {
  const decoder = new OfflineAudioContext(1, 1, sampleRate)
  const [encoder, sound] = await Promise.all([createMp3Encoder(), decoder.decodeAudioData(await recorded.arrayBuffer())])
  const samples = sound.getChannelData(0)
  encoder.configure({ channels: 1, sampleRate, bitrate })
  // The encoder writes over what it has handed out: each part is copied.
  const parts: BlobPart[] = []
  for (let from = 0; from < samples.length; from += portion) {
    if (from) await new Promise(resolve => setTimeout(resolve))
    parts.push(encoder.encode([samples.subarray(from, from + portion)]).slice())
  }
  return new Blob([...parts, encoder.finalize().slice()], { type: 'audio/mpeg' })
}
