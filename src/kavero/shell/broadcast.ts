import type { ServerNumber } from '@/records/reply'
import { getStorage } from '@/runtime/device/storage'
import { playSound, prepareSounds } from '@/runtime/media/sound'
import { staticFile } from '@/runtime/network/folder'

/** A received payment, as "wallet.scan_pay_notify" tells it. */
interface PaymentNotice {
  /** Above 0: there is something to announce. */
  num: ServerNumber
  /** Code of the coin, and the name of its clip. */
  pay_coin: string
}

const numerals = '零壹贰叁肆伍陆柒捌玖'
const places = ['', '拾', '佰', '仟']

const clips: Record<string, string> = {
  拾: 'tts_ten',
  佰: 'tts_hundred',
  仟: 'tts_thousand',
  万: 'tts_ten_thousand',
  亿: 'tts_ten_million',
  点: 'tts_dot',
}
for (const [digit, numeral] of [...numerals].entries()) clips[numeral] = `tts_${digit}`

/** Up to four digits: "0305" is 零叁佰零伍. */
function readGroup(digits: string): string {
  const spoken = [...digits].map((digit, index) =>
    digit === '0' ? '零' : numerals[Number(digit)]! + places[digits.length - 1 - index]!,
  )
  return spoken.join('').replace(/零+/g, '零').replace(/零$/, '')
}

/** Any number of digits without leading zeros; nothing for 0. */
function readInteger(digits: string): string {
  for (const [unit, length] of [['亿', 8], ['万', 4]] as const) {
    if (digits.length <= length) continue
    const rest = readInteger(digits.slice(-length).replace(/^0+/, ''))
    const gap = rest && digits.at(-length) === '0' ? '零' : ''
    return readInteger(digits.slice(0, -length)) + unit + gap + rest
  }
  return readGroup(digits)
}

/** An amount in capital numerals, as it is read aloud: 12.50 is 壹拾贰点伍. */
export function transitText(amount: ServerNumber): string {
  // Numbers can carry the noise of binary fractions behind their 15th digit, and small ones an exponent.
  const plain = { maximumSignificantDigits: 15, useGrouping: false }
  const text = typeof amount === 'number' ? amount.toLocaleString('en', plain) : amount.trim()
  const [integer = '', decimals = ''] = text.split('.')
  const whole = readInteger(integer.replace(/^0+/, '')) || '零'
  if (!decimals || /^00+$/.test(decimals)) return whole
  const spoken = decimals.replace(/^(\d)0+$/, '$1')
  return `${whole}点${[...spoken].map(digit => numerals[Number(digit)]).join('')}`
}

/** Plays clips one after another from `index` on. The first one that can't be played ends the list. */
async function play_music_list(list: string[], index: number, start: () => void, end: () => void): Promise<void> {
  const clip = list[index]
  if (clip === undefined) return end()
  start()
  if (await playSound(clip).catch(() => false)) return play_music_list(list, index + 1, start, end)
  end()
}

let is_music_playing = false
let lastBroadcast = Promise.resolve()

/** A payment is being read aloud. */
export const isMusicPlaying = (): boolean => is_music_playing

/** Reads a received payment aloud, after the one before, unless the shop owner has switched that off. */
export function setMusic({ num, pay_coin }: PaymentNotice): void {
  const open_music = getStorage('open_music')
  if (open_music !== undefined && Number(open_music) !== 1) return
  const names = [...transitText(num)].map(character => clips[character]).filter(name => name !== undefined)
  const list = ['1', ...names, encodeURIComponent(pay_coin)].map(name => staticFile(`video/${name}.mp3`))
  is_music_playing = true
  prepareSounds(list)
  lastBroadcast = lastBroadcast.then(() =>
    play_music_list(
      list,
      0,
      () => (is_music_playing = true),
      () => (is_music_playing = false),
    ),
  )
}

const dueSounds = new Set<string>()

/** Plays one sound from a server's address, after those before it. While it waits or plays, it isn't added again. */
export function setMusic2(address: string): void {
  if (dueSounds.has(address)) return
  dueSounds.add(address)
  lastBroadcast = lastBroadcast.then(async () => {
    await playSound(address).catch(() => false)
    dueSounds.delete(address)
  })
}

/** The sound of a notice, such as a new chat message. */
export const playVoicesTip = setMusic2
