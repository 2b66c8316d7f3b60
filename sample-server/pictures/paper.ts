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

/** `shownWidth` is the picture's own size where its drawing units are smaller. */
export function svg(width: number, height: number, shapes: string, shownWidth = width): string {
  const shownHeight = Math.round((shownWidth * height) / width)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${shownWidth}" height="${shownHeight}" viewBox="0 0 ${width} ${height}">${shapes}</svg>`
}

export function gradient(id: string, from: string, to: string, direction = 'x2="1" y2="1"'): string {
  return `<linearGradient id="${id}" ${direction}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
}

const fonts = 'PingFang SC,Noto Sans SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif'

export function text(x: number, y: number, size: number, words: string, attributes = ''): string {
  return `<text x="${x}" y="${y}" font-size="${size}" font-family="${fonts}" ${attributes}>${words}</text>`
}
