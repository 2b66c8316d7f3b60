/*
 * Turns times in seconds into the text of the edit form and back, taking the text as China's local
 * time.
 */
import { Refused, type Fields } from '../answer.ts'
import { chinaOffset, minuteText } from '../time.ts'

/** "2026/03/08  09:05" */
export const editedTime = (time: number): string => minuteText(time).replaceAll('-', '/').replace(' ', '  ')

export function readTime(fields: Fields, name: string, missing = '请选择有效期'): number {
  // "2026/03/08  09:05" becomes "2026-03-08T09:05:00Z". That reads it as UTC, so the offset is
  // taken off again; unreadable text gives NaN.
  const time = Date.parse(`${fields.text(name).replaceAll('/', '-').replace(/ +/, 'T')}:00Z`) / 1000 - chinaOffset
  if (Number.isNaN(time)) throw new Refused(missing)
  return time
}
