/*
 * Draws the pictures that serve as examples on the application forms. A name is looked up in a map
 * of drawing functions, and most of those lay shapes on a grey sheet through photoOf. An unknown
 * name gives undefined.
 */
import { drawStorefront } from '../nearby/pictures.ts'
import { svg } from '../pictures/paper.ts'

const licence =
  '<rect x="14" y="14" width="92" height="122" fill="#fff" stroke="#e2b866" stroke-width="4"/>' +
  '<path d="M42 36h36" stroke="#c9822a" stroke-width="8"/><path d="M28 60h64M28 74h52M28 88h60M28 102h34" stroke="#e3d9c8" stroke-width="5"/>' +
  '<circle cx="82" cy="114" r="11" fill="none" stroke="#e8503a" stroke-width="3"/>'
const photoOf = (shapes: string): string => svg(120, 150, `<rect width="120" height="150" fill="#f3f0ee"/>${shapes}`, 240)

/**
 * Each value is a function, so nothing is drawn until its name is asked for. In erro2 the frame's
 * x range 14 to 106 moves to 46 to 138, past the sheet's width of 120.
 */
const formPictures = new Map<string, () => string | undefined>([
  ['shop', () => drawStorefront('noodles', '1')],
  ['erro1', () => photoOf(licence)],
  ['erro2', () => photoOf(`<g transform="translate(32 -22)">${licence}</g>`)],
  ['erro3', () => photoOf(`<filter id="b"><feGaussianBlur stdDeviation="3"/></filter><g filter="url(#b)">${licence}</g>`)],
  ['erro4', () => photoOf(`${licence}<circle cx="66" cy="70" r="44" fill="#fff" opacity=".6"/><circle cx="66" cy="70" r="30" fill="#fff"/>`)],
])

/** The examples of the application forms. */
export const drawFormPicture = (name: string): string | undefined => formPictures.get(name)?.()
