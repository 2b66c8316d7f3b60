import { choosePicture } from './choose-files'
import type { Size } from './crop-box'
import { hideLoading, showLoading, showToast } from './feedback'
import { shrinkPicture } from './files'

/** A picture that the phone has read, with an address that shows it. */
export interface OpenPicture extends Size {
  url: string
  image: HTMLImageElement
}

export interface ExportOptions {
  fileType?: 'png' | 'jpg'
  /** From 0 to 1. */
  quality?: number
}

const longestChosen = 1600
const longestCut = 1200
const mostKilobytes = 1024

async function openPicture(file: Blob): Promise<OpenPicture | undefined> {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  try {
    await image.decode()
    return { url: image.src, image, width: image.naturalWidth, height: image.naturalHeight }
  } catch {
    URL.revokeObjectURL(image.src)
    showToast('图片读取失败，请换一张试试')
    return undefined
  }
}

/** Lets the person choose one picture; a camera's photo arrives smaller. Says why when one can't be used. */
export async function chooseImage(): Promise<OpenPicture | undefined> {
  const [chosen] = await choosePicture()
  if (!chosen) return undefined
  URL.revokeObjectURL(chosen.url)
  showLoading('图片加载中...')
  try {
    const file = Math.max(chosen.width, chosen.height) > longestChosen ? await shrinkPicture(chosen.file, longestChosen) : chosen.file
    const kilobytes = file.size / 1024
    if (kilobytes <= mostKilobytes) return await openPicture(file)
    showToast(`图片大小不能超过${mostKilobytes}KB，当前大小${kilobytes.toFixed(2)}KB`)
    return undefined
  } finally {
    hideLoading()
  }
}

/** A region of the picture as a file of its own; undefined when the phone can't make one. */
export function cutOut(
  { image }: OpenPicture,
  { left, top, width, height }: Size & { left: number; top: number },
  { fileType = 'png', quality = 1 }: ExportOptions,
): Promise<File | undefined> {
  const scale = Math.min(1, longestCut / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  canvas.getContext('2d')?.drawImage(image, left, top, width, height, 0, 0, canvas.width, canvas.height)
  const type = fileType === 'png' ? 'image/png' : 'image/jpeg'
  return new Promise(resolve => {
    canvas.toBlob(bytes => resolve(bytes ? new File([bytes], `picture.${fileType}`, { type }) : undefined), type, quality)
  })
}
