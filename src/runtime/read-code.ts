interface CodeDetector {
  detect(picture: HTMLCanvasElement): Promise<{ rawValue: string }[]>
}
interface CodeDetectorKind {
  new (options: { formats: string[] }): CodeDetector
  getSupportedFormats(): Promise<string[]>
}

const format = 'qr_code'
/** Enough to make out a code, and quickly searched. */
const longestSide = 1000

async function phoneDetector(): Promise<CodeDetector | undefined> {
  const { BarcodeDetector } = window as { BarcodeDetector?: CodeDetectorKind }
  const formats: string[] = (await BarcodeDetector?.getSupportedFormats().catch(() => [])) ?? []
  return BarcodeDetector && formats.includes(format) ? new BarcodeDetector({ formats: [format] }) : undefined
}

let detector: Promise<CodeDetector | undefined> | undefined

/** The text of the QR code in a picture, undefined when there is none. Phones without a reader of their own get ours. */
export async function readCode(picture: CanvasImageSource, width: number, height: number): Promise<string | undefined> {
  if (!width || !height) return undefined
  const scale = Math.min(1, longestSide / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const surface = canvas.getContext('2d', { willReadFrequently: true })!
  surface.drawImage(picture, 0, 0, canvas.width, canvas.height)

  const phone = await (detector ??= phoneDetector())
  if (phone) return (await phone.detect(canvas).catch(() => []))[0]?.rawValue
  const { default: findCode } = await import('jsqr')
  return findCode(surface.getImageData(0, 0, canvas.width, canvas.height).data, canvas.width, canvas.height)?.data || undefined
}
