/** Where an item stands, in poster units from the top left. Centred ones need no `dx`. */
interface Placed {
  /** What the item is, for whoever reads the description. */
  name?: string
  dx?: number
  dy?: number
  /** In the middle of the poster's width. */
  isBgCenter?: boolean
  alpha?: number
}

export interface PosterImage extends Placed {
  type: 'image'
  url: string
  dWidth: number
  dHeight: number
  /** Cut to a circle. */
  circleSet?: object
  /** Cut to a rectangle with round corners. */
  roundRectSet?: { r: number }
}

export interface PosterText extends Placed {
  type: 'text'
  text: string
  size: number
  color?: string
  textAlign?: 'left' | 'middle'
  textBaseline?: 'top' | 'middle' | 'bottom'
  fontWeight?: 'bold'
  fontFamily?: string
  lineFeed?: { maxWidth: number; lineHeight: number; lineNum: number }
  /** Struck through in this colour. */
  lineThrough?: { style: string }
}

export interface PosterCode extends Placed {
  type: 'qrcode'
  text: string
  size: number
  /** How much of the code may be hidden: 1 little, 0 some, 3 a quarter, 2 a third. */
  correctLevel?: 0 | 1 | 2 | 3
}

export interface PosterRectangle extends Placed {
  type: 'roundFillRect'
  backgroundColor: string
  radius: number
  width: number
  height: number
}

export type PosterItem = PosterImage | PosterText | PosterCode | PosterRectangle

/** A picture that the phone draws itself: a ground, and items one over the other. */
export interface PosterDescription {
  /** Address of a picture; the poster gets its size. */
  backgroundImage?: string
  /** A plain ground instead, also when that picture can't be had. */
  background?: { width: number; height: number; backgroundColor: string }
  drawArray?: PosterItem[]
}
