import { withPoint } from '@/kavero/utils/filter'

export interface Limits {
  /** In characters as people count them: an emoji is one. */
  maxlength?: number
  /** Takes out of a text what doesn't belong there. */
  filter?(text: string): string
}

/** What stands in a field, and where the caret is. */
export interface Typed {
  text: string
  caret: number
}

export const digitsOf = (text: string): string => text.replace(/\D/g, '')

/** A sign in front, digits and one point. */
export function numberOf(text: string): string {
  const [whole = '', ...fraction] = withPoint(text).replace(/[^\d.]/g, '').split('.')
  return `${text.startsWith('-') ? '-' : ''}${whole}${fraction.length ? '.' : ''}${fraction.join('')}`
}

/** The characters that an edit put in, between those that it left standing. */
function editOf(before: string, { text, caret }: Typed) {
  const old = [...before]
  const front = [...text.slice(0, caret)]
  const tail = [...text.slice(caret)]
  // Behind the caret nothing is new, except after a drop or an undo.
  while (!before.endsWith(tail.join(''))) front.push(tail.shift()!)
  let same = 0
  while (same < Math.min(front.length, old.length - tail.length) && front[same] === old[same]) same++
  return { head: front.slice(0, same).join(''), added: front.slice(same), tail: tail.join('') }
}

/** What the filter cuts behind the caret doesn't move it: the next character belongs behind the last one. */
function filterTyped({ text, caret }: Typed, filter: (text: string) => string): Typed {
  const [all, front] = [filter(text), filter(text.slice(0, caret))]
  return { text: all, caret: all.startsWith(front) ? front.length : Math.max(0, caret - (text.length - all.length)) }
}

/** Takes out of a field what its filter doesn't let in, and answers with what is left. */
export function filterField(field: HTMLInputElement, filter: (text: string) => string): string {
  const { text, caret } = filterTyped({ text: field.value, caret: field.selectionEnd ?? field.value.length }, filter)
  if (text !== field.value) {
    field.value = text
    field.setSelectionRange(caret, caret)
  }
  return text
}

function filtered(before: string, typed: Typed, filter: (text: string) => string): Typed {
  const { head, tail } = editOf(before, typed)
  // A comma that parts thousands is none of them, nor is it the point once digits behind it are deleted.
  const misfits = (text: string): number => text.length - filter(text.replace(/[,，。]/g, '')).length
  const rest = head + tail
  if (filter(before) === before || filter(rest) === rest) return filterTyped(typed, filter)
  return misfits(typed.text) <= misfits(rest) ? typed : { text: before, caret: Math.max(0, typed.caret - (typed.text.length - before.length)) }
}

function shortened(before: string, typed: Typed, maxlength: number): Typed {
  const { head, added, tail } = editOf(before, typed)
  const room = maxlength - [...head, ...tail].length
  const text = added.length && room <= 0 ? before : head + added.slice(0, room).join('') + tail
  return { text, caret: Math.min(typed.caret, text.length - tail.length) }
}

/**
 * What a field holds after an edit. The limits judge only what was put in: of a text that stood there against them,
 * nothing goes but what the person deletes.
 */
export function withinLimits(before: string, typed: Typed, { maxlength, filter }: Limits): Typed {
  const clean = filter ? filtered(before, typed, filter) : typed
  return maxlength === undefined ? clean : shortened(before, clean, maxlength)
}
