import { twoDigits } from '@/kavero/utils/time'

/** Names a push message, so that the service sends it once. */
export function getId(now = new Date()): string {
  const clock = [now.getMinutes(), now.getSeconds()].map(twoDigits)
  const digits = Array.from({ length: 10 }, () => Math.floor(Math.random() * 10))
  return ['ID_', now.getFullYear(), now.getMonth() + 1, now.getDate(), now.getHours(), ...clock, ...digits].join('')
}
