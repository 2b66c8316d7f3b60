/*
 * Serves the sample attachments under /chat-files/ to which the seeded messages point. The route
 * cuts off the prefix, looks the name up in a table and sends what that entry's `read` makes at
 * that moment.
 */
import { readFile } from 'node:fs/promises'
import type { Route } from '../domain.ts'
import { sendStatus } from '../response.ts'
import { sendFile } from '../uploads/uploads.ts'

const samplesPerSecond = 8000
/**
 * Pitches in hertz, each a third of a second long.
 */
const tune = [392, 440, 523, 440, 587, 523, 440, 392]

/** Somebody hums for so many seconds: a WAV file with one byte for each sample. */
function hum(seconds: number): Buffer {
  // 128 is silence in unsigned 8-bit sound. The second sine swells and fades within each note, so
  // that pitches change at zero volume.
  const samples = Uint8Array.from({ length: seconds * samplesPerSecond }, (_, place) => {
    const time = place / samplesPerSecond
    const pitch = tune[Math.floor(time * 3) % tune.length]!
    return 128 + 40 * Math.sin(2 * Math.PI * pitch * time) * Math.sin(Math.PI * ((time * 3) % 1))
  })
  const head = Buffer.from('RIFF....WAVEfmt ....................data....')
  // Little-endian words by byte offset. 0x1_0001 packs two 16-bit fields: PCM and one channel.
  const words = { 4: 36 + samples.length, 16: 16, 20: 0x1_0001, 24: samplesPerSecond, 28: samplesPerSecond, 32: 0x8_0001, 40: samples.length }
  for (const [offset, word] of Object.entries(words)) head.writeUInt32LE(word, Number(offset))
  return Buffer.concat([head, samples])
}

const files: Record<string, { type: string; read(): Buffer | Promise<Buffer> }> = {
  'voice-3.wav': { type: 'audio/wav', read: () => hum(3) },
  'voice-6.wav': { type: 'audio/wav', read: () => hum(6) },
  'lake.webm': { type: 'video/webm', read: () => readFile(new URL('data/lake.webm', import.meta.url)) },
  'picnic.txt': { type: 'text/plain', read: () => Buffer.from('野餐垫\n水果和三明治\n保温壶\n飞盘\n垃圾袋\n防晒霜和驱蚊水\n') },
}

/** What people have sent in the conversations that a visitor finds. */
export const answerChatFiles: Route = async ({ request, response, url }) => {
  const name = url.pathname.slice('/chat-files/'.length)
  // Keeps inherited names such as 'constructor' from counting as files.
  if (!Object.hasOwn(files, name)) return sendStatus(response, 404)
  sendFile(request, response, { type: files[name]!.type, bytes: await files[name]!.read() })
}
