import { pause } from '../device/pause'

/**
 * Every sound goes through one audio context: after the first tap it may speak at any time, while an audio element
 * would need a tap of its own on some phones.
 */
let context: AudioContext | undefined

/** The files of short sounds that come again and again. */
const files = new Map<string, Promise<ArrayBuffer>>()
const elements = new Map<string, HTMLAudioElement>()

const pauseAfterFailure = 30_000
const fetchLimit = 15_000

/** During a call, a phone may refuse to start its speaker. */
const wakeSpeaker = (audio: AudioContext): Promise<void> => audio.resume().catch(() => {})

/** A phone lets the app be heard from the first tap on, and again after a call has interrupted it. */
export function unlockSound(): void {
  const unlock = () => {
    context ??= new AudioContext()
    if (context.state !== 'running') void wakeSpeaker(context)
  }
  for (const event of ['touchend', 'click']) document.addEventListener(event, unlock, { capture: true, passive: true })
}

async function fetchSound(address: string): Promise<ArrayBuffer> {
  const answer = await fetch(address, { signal: AbortSignal.timeout(fetchLimit) })
  if (!answer.ok) throw new Error(`no sound at ${address}`)
  return answer.arrayBuffer()
}

/** Each sound is fetched once; one that didn't come is asked for again only after a while. */
function fileOf(address: string): Promise<ArrayBuffer> {
  let file = files.get(address)
  if (!file) {
    file = fetchSound(address)
    files.set(address, file)
    file.catch(() => setTimeout(() => files.delete(address), pauseAfterFailure))
  }
  return file
}

/** Fetches short sounds that will be played one after another, so that no gap opens between them. */
export function prepareSounds(addresses: string[]): void {
  for (const address of addresses) void fileOf(address)
}

/** For the sounds of a server that doesn't share its files with scripts. */
function playElement(address: string): Promise<boolean> {
  const player = elements.get(address) ?? new Audio(address)
  elements.set(address, player)
  return new Promise(resolve => {
    // It also pauses at its end, and when a call interrupts it.
    player.onpause = () => resolve(true)
    player.onerror = () => {
      setTimeout(() => elements.delete(address), pauseAfterFailure)
      resolve(false)
    }
    player.play().catch((error: Error) => resolve(error.name === 'NotAllowedError'))
  })
}

/**
 * Plays a sound once. Completes when it has ended; with false when it can't be played. What is due while the phone
 * keeps the app silent ends at once.
 */
export async function playSound(address: string, longestSeconds?: number): Promise<boolean> {
  const loading = fileOf(address)
  context ??= new AudioContext()
  if (context.state !== 'running') await Promise.race([wakeSpeaker(context), pause(300)])
  if ((context.state as AudioContextState) !== 'running') return true

  let file: ArrayBuffer
  try {
    file = await loading
  } catch {
    return playElement(address)
  }
  try {
    const player = context.createBufferSource()
    // Decoding uses up what it is given.
    player.buffer = await context.decodeAudioData(file.slice(0))
    player.connect(context.destination)
    const ended = new Promise(resolve => (player.onended = resolve))
    player.start(0, 0, longestSeconds)
    // A call can interrupt a sound for good: nobody should wait for its end.
    await Promise.race([ended, pause(player.buffer.duration * 1000 + 1000)])
    player.disconnect()
    return true
  } catch {
    return false
  }
}
