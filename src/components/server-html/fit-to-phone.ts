/** More pixels than a phone has beside each other, and more characters than a line of large ones holds. */
const widest = 300
const longest = 12

const sides = ['margin-left', 'margin-right', 'padding-left', 'padding-right']
const fullWidth = { width: '100%', minWidth: '0', maxWidth: '', flexBasis: 'auto', flexShrink: '1', left: '0', transform: '', objectFit: '' }

/** Other units are near enough. */
const pixels = (size: string): number => (size.endsWith('%') ? 0 : Number.parseFloat(size) || 0)
const widthOf = (part: HTMLElement): number => pixels(part.style.width || part.getAttribute('width') || '')

/** Words on a picture stay on it when that gets smaller. Long ones, and what lies on no part of the text, stand in line with it. */
function fitLayer({ style, parentElement }: HTMLElement, isLong: boolean): void {
  const hasGround = parentElement?.closest('[style*=relative], [style*=absolute]')
  if (isLong || !hasGround || style.position === 'fixed') style.position = ''
  if (pixels(style.left) > widest) style.left = '0'
  if (pixels(style.top) > 100) style.top = `min(${style.top}, 100% - 3em)`
}

const hasOnlyPictures = (box: Element | null): box is Element => Boolean(box?.querySelector('img') && !box.textContent.trim())

/** A table without lines and gaps that holds a picture in pieces. */
function isInSlicedTable(part: Element): boolean {
  const table = part.closest('table')
  return hasOnlyPictures(table) && table.matches('[cellpadding="0"]:is([border="0"], :not([border])):is([cellspacing="0"], :not([cellspacing]))')
}

/** Perhaps one of those pieces, or a paragraph with one. */
function isSlice(box: Element): boolean {
  if (box.matches('table, tr, td')) return isInSlicedTable(box)
  return box.matches('p, div, section') && hasOnlyPictures(box) && (widthOf(box.querySelector('img')!) || widest) >= widest / 2
}

/** A small one, such as a code to scan, doesn't give way to the text beside it. Others keep their proportions when they do. */
function fitPicture(picture: HTMLElement): void {
  const { style } = picture
  const width = widthOf(picture)
  if (width < widest / 2 && !isInSlicedTable(picture)) style.minWidth = `min(${width}px, 25vw)`
  if (!style.objectFit && (width === 0 || width >= widest / 2)) Object.assign(style, { maxHeight: style.height, height: 'auto' })
}

const pictureIn = (part: Element): HTMLElement | null => (part.matches('img') ? (part as HTMLElement) : part.querySelector('img'))

const floats = (part: Element | null): boolean =>
  /left|right/.test((part as HTMLElement | null)?.style.cssFloat || (part?.matches('img') && part.getAttribute('align')) || '')

/** Not in a gallery, where the neighbours float as well, nor in a card. */
const hasWordsAround = (part: Element): boolean =>
  floats(part) &&
  ![part.previousElementSibling, part.nextElementSibling].some(floats) &&
  !part.parentElement!.closest('[style*=float], [style*=inline-block]')

/** A large picture takes little more than half of the width beside words, unless it has a share of its row. */
function leaveRoom(part: HTMLElement, width: number, most = '55%', largest = Infinity): void {
  const { style } = part
  const picture = pictureIn(part)
  const hasShare = Number(style.flexGrow) > 0 || /\b\d\d?(\.\d+)?%/.test(`${style.width} ${style.flexBasis} ${part.getAttribute('width')}`)
  const size = picture && !hasShare ? widthOf(picture) || width || Infinity : 0
  if (size >= widest / 2 && size <= largest) style.maxWidth = `min(${style.maxWidth || '100%'}, ${most})`
}

/** In a row, a picture leaves room for the words beside it, and wide parts give way. A row that can be pushed stays as it is. */
function fitRow(part: HTMLElement, width: number, length: number): void {
  const { style } = part
  const row = part.parentElement!
  const { display, flexDirection, flexWrap } = row.style
  const isPushed = [row, row.parentElement].some(box => /auto|scroll/.test(box?.style.overflowX ?? ''))
  if (!display.includes('flex') || /column| wrap/.test(`${flexDirection} ${flexWrap}`) || isPushed || row.querySelector('[style*=absolute]')) return
  const beside = row.textContent.trim().length - length
  if (beside > length) leaveRoom(part, width)
  const hasPicture = pictureIn(part) !== null
  // In percent. Long words would leave it nearly nothing.
  const least = (hasPicture ? 90 : 70) / Math.max(2, row.childElementCount)
  if (width >= widest / 2) style.minWidth = `min(${width}px, ${least}%)`
  if (width >= (hasPicture ? widest / 2 : 180)) style.flexShrink = '1'
  // Words give way before the one picture of their row, a label or a price: in a list, all pictures are equally wide.
  if (length > beside && beside < longest && [...row.children].filter(pictureIn).length === 1) style.flexShrink = '9999'
}

/** What is too wide for a phone gets as wide as the box around it, and fixed heights grow with their lines. All else stays as its author drew it. */
export function fitToPhone(element: HTMLElement): void {
  const { style } = element
  const { length } = element.textContent.trim()
  const width = Math.max(...['width', 'min-width', 'flex-basis'].map(name => pixels(style.getPropertyValue(name))))
  const isWide = width > widest

  if (isWide && !element.matches('td, th, col')) Object.assign(style, fullWidth)
  // Beside cells without a width, a wide one would take all the room.
  else if (isWide && [...element.parentElement!.children].some(cell => !widthOf(cell as HTMLElement))) style.width = ''
  if (style.width === '100%') Object.assign(style, { boxSizing: 'border-box', marginLeft: '', marginRight: '' })
  else if (pixels(style.width) && pixels(style.width) < widest / 2) style.boxSizing ||= 'content-box'
  if (pixels(style.maxWidth) > widest) style.maxWidth = ''

  const spaces = sides.map(side => pixels(style.getPropertyValue(side)))
  const isNarrow = spaces.reduce((sum, space) => sum + space) > widest / 2
  for (const [place, side] of sides.entries()) if (isNarrow && spaces[place]! > 40) style.setProperty(side, '40px')
  if (['absolute', 'fixed'].includes(style.position)) fitLayer(element, isWide && length > 40)
  // Nobody could push a text to where it begins before the page.
  else if (pixels(style.marginLeft) < 0 && !style.left) style.marginLeft = ''
  if (!length || pixels(style.textIndent) + pixels(style.marginLeft) + pixels(style.paddingLeft) < 0) style.textIndent = '0'

  if (isSlice(element)) {
    element.classList.add('slice')
    if (element.querySelector('img') && !element.querySelector('p, div, section, td, br')) style.lineHeight = '0'
    if (element.matches('table, tr, td') && hasOnlyPictures(element)) style.height = 'auto'
  }

  if (element.matches('td, th')) style.minWidth = `${Math.min(length, 5)}em`
  if (element.matches('img, video')) fitPicture(element)
  else if (isWide && element.querySelector('img') && !element.querySelector('[style*=absolute] img, img[style*=absolute]')) style.height = ''
  else if (length && pixels(style.height) && !/auto|scroll/.test(style.overflowY)) style.minHeight ||= 'min-content'

  const ownWidth = width || widthOf(element)
  fitRow(element, ownWidth, length)
  // In a narrow box the words stand below.
  if (hasWordsAround(element)) leaveRoom(element, ownWidth, 'max(55%, 330 * var(--rpx))', widest)

  if (style.whiteSpace === 'pre') style.whiteSpace = 'pre-wrap'
  else if (style.whiteSpace === 'nowrap' && length > longest && !style.overflowX) style.whiteSpace = ''
}
