import type { PosterCode, PosterDescription, PosterImage, PosterItem, PosterRectangle, PosterText } from '@/records/poster'
import { fetchPicture } from '../device/device'
import { plainColour, token } from '../screen/tokens'

type Pen = CanvasRenderingContext2D

/** Small posters are drawn larger, so that their codes and texts stay sharp on any screen. */
const leastWidth = 600
/** Behind a picture the codes are small, and get twice as many pixels. */
const leastPosterWidth = 1200
const patience = 15_000

const corrections = { 0: 'medium', 1: 'low', 2: 'high', 3: 'quartile' } as const

async function openPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  // Without this the finished poster couldn't be read out again.
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await picture.decode()
  return picture
}

/** Undefined when the picture is refused, broken or too long in coming. */
function loadPicture(address: string): Promise<HTMLImageElement | undefined> {
  const openFile = async () => {
    const file = URL.createObjectURL(await fetchPicture(address))
    return openPicture(file).finally(() => URL.revokeObjectURL(file))
  }
  return new Promise(resolve => {
    openPicture(address).catch(openFile).then(resolve, () => resolve(undefined))
    setTimeout(() => resolve(undefined), patience)
  })
}

const leftOf = ({ isBgCenter, dx = 0 }: PosterItem, width: number, posterWidth: number): number =>
  isBgCenter ? (posterWidth - width) / 2 : dx

function outlineRoundBox(pen: Pen, left: number, top: number, width: number, height: number, radius: number): void {
  const [right, bottom] = [left + width, top + height]
  const corner = Math.min(radius, width / 2, height / 2)
  pen.beginPath()
  pen.moveTo(left + corner, top)
  pen.arcTo(right, top, right, bottom, corner)
  pen.arcTo(right, bottom, left, bottom, corner)
  pen.arcTo(left, bottom, left, top, corner)
  pen.arcTo(left, top, right, top, corner)
  pen.closePath()
}

async function drawImage(pen: Pen, item: PosterImage, posterWidth: number): Promise<void> {
  const { dWidth: width, dHeight: height, dy = 0, circleSet, roundRectSet } = item
  if (!item.url) return
  const picture = await loadPicture(item.url)
  const left = leftOf(item, width, posterWidth)
  const radius = circleSet ? Math.min(width, height) / 2 : (roundRectSet?.r ?? 0)
  if (radius) {
    outlineRoundBox(pen, left, dy, width, height, radius)
    pen.clip()
  }
  // A picture that another server won't lend leaves a plain patch: the poster is still a poster.
  pen.fillStyle = token(picture ? '--white' : '--fill')
  pen.fillRect(left, dy, width, height)
  if (picture) pen.drawImage(picture, left, dy, width, height)
}

function splitLines(pen: Pen, { text, lineFeed }: PosterText): string[] {
  if (!lineFeed) return [text]
  const lines = ['']
  for (const character of text) {
    if (pen.measureText(lines.at(-1)! + character).width <= lineFeed.maxWidth) lines[lines.length - 1] += character
    else if (lines.length < lineFeed.lineNum) lines.push(character)
    else {
      lines[lines.length - 1] = `${lines.at(-1)!.slice(0, -1)}…`
      break
    }
  }
  return lines
}

/** Whatever alignment a description names, its layout counts from the text's corner: centred names would leave the poster. */
function drawText(pen: Pen, item: PosterText, posterWidth: number): void {
  const { size, color = 'var(--black)', fontWeight = 'normal', fontFamily, lineFeed, lineThrough, dy = 0 } = item
  pen.font = `${fontWeight} ${size}px ${fontFamily ? `'${fontFamily}', ` : ''}${token('--font')}`
  pen.textBaseline = 'top'
  for (const [place, line] of splitLines(pen, item).entries()) {
    const { width } = pen.measureText(line)
    const left = leftOf(item, width, posterWidth)
    const top = dy + place * (lineFeed?.lineHeight ?? 0)
    pen.fillStyle = plainColour(color)
    pen.fillText(line, left, top)
    if (!lineThrough) continue
    pen.fillStyle = plainColour(lineThrough.style)
    pen.fillRect(left, top + size / 2, width, Math.max(1, size / 14))
  }
}

async function drawCode(pen: Pen, item: PosterCode, posterWidth: number): Promise<void> {
  const { encodeQR } = await import('qr')
  // The white edge belongs to a code: without it no camera finds it on a coloured poster.
  const modules = encodeQR(item.text, 'raw', { ecc: corrections[item.correctLevel ?? 0], border: 2 })
  const left = leftOf(item, item.size, posterWidth)
  const module = item.size / modules.length
  pen.fillStyle = token('--white')
  pen.fillRect(left, item.dy ?? 0, item.size, item.size)
  pen.fillStyle = token('--black')
  pen.beginPath()
  for (const [row, cells] of modules.entries()) {
    for (const [column, isDark] of cells.entries()) {
      // A hair wider, or light shines through between two dark cells.
      if (isDark) pen.rect(left + column * module, (item.dy ?? 0) + row * module, module * 1.03, module * 1.03)
    }
  }
  pen.fill()
}

function drawRectangle(pen: Pen, item: PosterRectangle, posterWidth: number): void {
  pen.fillStyle = plainColour(item.backgroundColor)
  outlineRoundBox(pen, leftOf(item, item.width, posterWidth), item.dy ?? 0, item.width, item.height, item.radius)
  pen.fill()
}

async function drawItem(pen: Pen, item: PosterItem, posterWidth: number): Promise<void> {
  switch (item.type) {
    case 'image':
      return drawImage(pen, item, posterWidth)
    case 'text':
      return drawText(pen, item, posterWidth)
    case 'qrcode':
      return drawCode(pen, item, posterWidth)
    case 'roundFillRect':
      return drawRectangle(pen, item, posterWidth)
  }
}

/** Draws a poster and answers with the picture's address. Fails without any ground. */
export async function drawPoster({ backgroundImage, background, drawArray = [] }: PosterDescription): Promise<string> {
  const ground = backgroundImage ? await loadPicture(backgroundImage) : undefined
  const width = ground?.naturalWidth ?? background?.width ?? 0
  const height = ground?.naturalHeight ?? background?.height ?? 0
  if (!width || !height) throw new Error('a poster needs a ground')
  const scale = Math.max(1, (backgroundImage ? leastPosterWidth : leastWidth) / width)

  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const pen = canvas.getContext('2d')!
  pen.scale(scale, scale)
  if (ground) pen.drawImage(ground, 0, 0)
  else {
    pen.fillStyle = plainColour(background!.backgroundColor)
    pen.fillRect(0, 0, width, height)
  }
  for (const item of drawArray) {
    pen.save()
    pen.globalAlpha = item.alpha ?? 1
    await drawItem(pen, item, width)
    pen.restore()
  }
  return canvas.toDataURL('image/png')
}
