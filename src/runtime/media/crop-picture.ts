import { hideLoading, showLoading, showToast } from '../screen/feedback'
import { choosePicture } from './choose-files'
import type { Size } from './crop-box'

/** A picture that the phone has read, with an address that shows it. */
export interface OpenPicture extends Size {
  url: string
  image: HTMLImageElement
  /** Of its file. */
  bytes: number
}

export interface ExportOptions {
  /** Otherwise the one that suits the picture. */
  fileType?: 'png' | 'jpg'
  /** From 0 to 1: the best that a JPEG gets. */
  quality?: number
}

type Region = Size & { left: number; top: number }

const longestChosen = 1600
const longestCut = 1200
const mostKilobytes = 1024
/** A JPEG as light as this isn't worth any loss of quality. */
const lightBytes = 200 * 1024
const lowestQuality = 0.5

function openPicture(file: Blob): Promise<OpenPicture | undefined> {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  return new Promise(resolve => {
    image.onload = () => resolve({ url: image.src, image, width: image.naturalWidth, height: image.naturalHeight, bytes: file.size })
    image.onerror = () => {
      URL.revokeObjectURL(image.src)
      resolve(undefined)
    }
  })
}

async function openSmaller(file: Blob): Promise<OpenPicture | undefined> {
  const whole = await openPicture(file)
  if (!whole) return undefined
  const smaller = await cutOut(whole, { ...whole, left: 0, top: 0 }, {}, longestChosen).catch(() => undefined)
  URL.revokeObjectURL(whole.url)
  return smaller && openPicture(smaller)
}

/** Lets the person choose one picture; a camera's photo arrives smaller. Says why when one can't be used. */
export async function chooseImage(): Promise<OpenPicture | undefined> {
  const [chosen] = await choosePicture()
  if (!chosen) return undefined
  URL.revokeObjectURL(chosen.url)
  const isLarge = Math.max(chosen.width, chosen.height) > longestChosen
  const kilobytes = chosen.size / 1024
  if (!isLarge && kilobytes > mostKilobytes) {
    showToast(`图片大小不能超过${mostKilobytes}KB，当前大小${kilobytes.toFixed(2)}KB`)
    return undefined
  }
  showLoading('图片加载中...')
  const picture = await (isLarge ? openSmaller : openPicture)(chosen.file).finally(hideLoading)
  if (!picture) showToast('图片读取失败，请换一张试试')
  return picture
}

function draw(image: HTMLImageElement, { left, top, width, height }: Region, scale: number): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  const pen = canvas.getContext('2d')!
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(image, left, top, width, height, 0, 0, canvas.width, canvas.height)
  return pen
}

/** The rim doesn't count: a cut between two pixels may leave it pale. */
function isSeeThrough(pen: CanvasRenderingContext2D): boolean {
  const { data } = pen.getImageData(1, 1, Math.max(1, pen.canvas.width - 2), Math.max(1, pen.canvas.height - 2))
  for (let alpha = 3; alpha < data.length; alpha += 4) if (data[alpha]! < 250) return true
  return false
}

function fileOf({ canvas }: CanvasRenderingContext2D, fileType: 'png' | 'jpg', quality?: number): Promise<File | undefined> {
  const type = fileType === 'png' ? 'image/png' : 'image/jpeg'
  return new Promise(resolve => {
    canvas.toBlob(bytes => resolve(bytes ? new File([bytes], `picture.${fileType}`, { type }) : undefined), type, quality)
  })
}

/** Gives up some quality to stay within `wantedBytes`. */
async function jpegOf(pen: CanvasRenderingContext2D, quality: number, wantedBytes: number): Promise<File | undefined> {
  const file = await fileOf(pen, 'jpg', quality)
  const lower = quality - 0.15
  return file && file.size > wantedBytes && lower >= lowestQuality ? jpegOf(pen, lower, wantedBytes) : file
}

/** What is see-through needs a PNG. Otherwise the lighter file wins: a JPEG for a photo, often a PNG for a drawing. */
async function encode(pen: CanvasRenderingContext2D, { fileType, quality = 0.85 }: ExportOptions, wantedBytes: number) {
  if (fileType === 'png' || (!fileType && isSeeThrough(pen))) return fileOf(pen, 'png')
  // A JPEG would make black of all that isn't covered.
  Object.assign(pen, { globalCompositeOperation: 'destination-over', fillStyle: 'white' })
  pen.fillRect(0, 0, pen.canvas.width, pen.canvas.height)
  const jpeg = await jpegOf(pen, quality, wantedBytes)
  const png = !fileType && jpeg && jpeg.size <= lightBytes ? await fileOf(pen, 'png') : undefined
  return png && jpeg && png.size < jpeg.size ? png : jpeg
}

/** A region of the picture as a file of its own, never above the limit; undefined when the phone can't make one. */
export async function cutOut(picture: OpenPicture, region: Region, options: ExportOptions, longest = longestCut): Promise<File | undefined> {
  const mostBytes = mostKilobytes * 1024
  const wantedBytes = Math.min(mostBytes, Math.max(lightBytes, picture.bytes))
  let scale = Math.min(1, longest / Math.max(region.width, region.height))
  for (;;) {
    const file = await encode(draw(picture.image, region, scale), options, wantedBytes)
    if (!file || file.size <= mostBytes) return file
    // The bytes follow the area.
    scale *= 0.95 * Math.sqrt(mostBytes / file.size)
  }
}
