/** The shape of a cut: any, a square, or `scale` times as wide as high. */
export interface CropShape {
  mode?: 'free' | 'fixed' | 'scale'
  scale?: number
}

export interface Size {
  width: number
  height: number
}

/** The crop box, as its margins from the picture's left, top, right and bottom edges. */
export interface Cut {
  cutL: number
  cutT: number
  cutR: number
  cutB: number
}

/** How far a finger has moved, rightwards and downwards. */
export interface Drag {
  x: number
  y: number
}

export type Handle = 'top' | 'right' | 'bottom' | 'left' | 'rightBottom'

/** Width divided by height; undefined for a free box. */
export function ratioOf({ mode = 'free', scale = 1 }: CropShape): number | undefined {
  return { free: undefined, fixed: 1, scale }[mode]
}

const within = (value: number, least: number, most: number): number => Math.max(least, Math.min(most, value))

/** The largest box of the ratio, in the middle of the picture. */
export function firstCut({ width, height }: Size, ratio = width / height): Cut {
  const beside = Math.max(0, (width - height * ratio) / 2)
  const above = Math.max(0, (height - width / ratio) / 2)
  return { cutL: beside, cutT: above, cutR: beside, cutB: above }
}

export function regionOf({ cutL, cutT, cutR, cutB }: Cut, { width, height }: Size): Size & { left: number; top: number } {
  return { left: cutL, top: cutT, width: width - cutL - cutR, height: height - cutT - cutB }
}

/** The box keeps its size and stays inside the picture. */
export function moveCut({ cutL, cutT, cutR, cutB }: Cut, drag: Drag): Cut {
  const x = within(drag.x, -cutL, cutR)
  const y = within(drag.y, -cutT, cutB)
  return { cutL: cutL + x, cutT: cutT + y, cutR: cutR - x, cutB: cutB - y }
}

/** A handle stops at the picture's edge, and before the box is too small to be taken hold of again. */
export function resizeCut(start: Cut, handle: Handle, { x, y }: Drag, picture: Size, ratio?: number): Cut {
  const { cutL, cutT, cutR, cutB } = start
  const box = regionOf(start, picture)
  const smallest = Math.max(picture.width, picture.height) / 10
  const spareWidth = Math.max(0, box.width - smallest)
  const spareHeight = Math.max(0, box.height - smallest)

  if (ratio) {
    if (handle !== 'rightBottom') return start
    const growth = within(x, -spareWidth, Math.min(cutR, cutB * ratio))
    return { ...start, cutR: cutR - growth, cutB: cutB - growth / ratio }
  }
  const right = { cutR: cutR - within(x, -spareWidth, cutR) }
  const bottom = { cutB: cutB - within(y, -spareHeight, cutB) }
  const left = { cutL: cutL + within(x, -cutL, spareWidth) }
  const top = { cutT: cutT + within(y, -cutT, spareHeight) }
  return { ...start, ...{ left, top, right, bottom, rightBottom: { ...right, ...bottom } }[handle] }
}
