/** What every picture is drawn on. */

/** Any text to a number that stays the same for ever: pictures may be cached. */
export function hash(text: string): number {
  let value = 2166136261
  for (const character of text) value = Math.imul(value ^ character.codePointAt(0)!, 16777619) >>> 0
  return value
}

export function choose<T>(choices: readonly T[], text: string): T {
  return choices[hash(text) % choices.length]!
}

export function svg(width: number, height: number, shapes: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`
}

export function gradient(id: string, from: string, to: string, direction = 'x2="1" y2="1"'): string {
  return `<linearGradient id="${id}" x1="0" y1="0" ${direction}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
}

export const font = 'font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"'
