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
  const [whole = '', ...fraction] = text.replace(/[^\d.]/g, '').split('.')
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

function filtered(before: string, typed: Typed, filter: (text: string) => string): string {
  const { head, tail } = editOf(before, typed)
  const misfits = (text: string): number => text.length - filter(text).length
  const rest = head + tail
  if (filter(before) === before || filter(rest) === rest) return filter(typed.text)
  return misfits(typed.text) <= misfits(rest) ? typed.text : before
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
  const text = filter ? filtered(before, typed, filter) : typed.text
  const clean = { text, caret: Math.max(0, typed.caret - (typed.text.length - text.length)) }
  return maxlength === undefined ? clean : shortened(before, clean, maxlength)
}
