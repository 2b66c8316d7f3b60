import { prepareZXingModule, purgeZXingModule, readBarcodes, type ReaderOptions } from 'zxing-wasm/reader'
import readerFile from 'zxing-wasm/reader/zxing_reader.wasm?url'
import { NoAnswer } from '../network/faults'
import { token } from '../screen/tokens'

export type CodeKind = 'any' | 'qr' | 'barcode'

const formats: Record<CodeKind, ReaderOptions['formats']> = {
  any: ['QRCode', 'AllLinear'],
  qr: ['QRCode'],
  barcode: ['AllLinear'],
}
/** Enough to make out the bars of a parcel's label, and quickly searched. */
const longestSide = 1280
/** Left alone, the package would take its reader from a public server. */
const overrides = { locateFile: () => readerFile }

/** Fetches the reader, once. When that fails, the next call tries again. */
async function prepareReader(): Promise<void> {
  try {
    await prepareZXingModule({ overrides, fireImmediately: true })
  } catch (error) {
    purgeZXingModule()
    // The package wraps whatever went wrong. A reader that has arrived and doesn't run is no matter of the network.
    throw /CompileError|LinkError/.test(String(error)) ? error : new NoAnswer('no code reader')
  }
}

/** The text of the code in a picture, undefined when there is none. Fails when the reader can't be fetched. */
export async function readCode(picture: CanvasImageSource, width: number, height: number, kind: CodeKind): Promise<string | undefined> {
  await prepareReader()
  if (!width || !height) return undefined
  const scale = Math.min(1, longestSide / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.ceil(width * scale)
  canvas.height = Math.ceil(height * scale)
  const surface = canvas.getContext('2d', { willReadFrequently: true })!
  // What a picture leaves see-through would be read as black.
  surface.fillStyle = token('--white')
  surface.fillRect(0, 0, canvas.width, canvas.height)
  surface.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const pixels = surface.getImageData(0, 0, canvas.width, canvas.height)
  const [code] = await readBarcodes(pixels, { formats: formats[kind], maxNumberOfSymbols: 1, textMode: 'Plain' })
  return code?.text || undefined
}
