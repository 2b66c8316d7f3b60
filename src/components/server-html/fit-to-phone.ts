/** More pixels than a phone has beside each other, and more characters than a line of large ones holds. */
const widest = 300
const longest = 12

const sides = ['margin-left', 'margin-right', 'padding-left', 'padding-right']
const fullWidth = { width: '100%', minWidth: '0', maxWidth: '', flexBasis: 'auto', flexShrink: '1', left: '0', transform: '', objectFit: '' }

/** Other units are near enough. */
const pixels = (size: string): number => (size.endsWith('%') ? 0 : Number.parseFloat(size) || 0)

/** Words on a picture stay on it when that gets smaller. Long ones, and what lies on no part of the text, stand in line with it. */
function fitLayer({ style, parentElement }: HTMLElement, isLong: boolean): void {
  const hasGround = parentElement?.closest('[style*=relative], [style*=absolute]')
  if (isLong || !hasGround || style.position === 'fixed') style.position = ''
  if (pixels(style.left) > widest) style.left = '0'
  if (pixels(style.top) > 100) style.top = `min(${style.top}, 100% - 3em)`
}

/** A small one, such as a code to scan, doesn't give way to the text beside it. Others keep their proportions when they do. */
function fitPicture({ style }: HTMLElement, width: number): void {
  if (width < widest / 2) style.minWidth = `min(${width}px, 25vw)`
  if (!style.objectFit && (width === 0 || width >= widest / 2)) Object.assign(style, { maxHeight: style.height, height: 'auto' })
}

/** What is too wide for a phone gets as wide as the box around it, and fixed heights grow with their lines. All else stays as its author drew it. */
export function fitToPhone(element: HTMLElement): void {
  const { style } = element
  const { length } = element.textContent.trim()
  const isWide = ['width', 'min-width', 'flex-basis'].some(name => pixels(style.getPropertyValue(name)) > widest)

  if (isWide) Object.assign(style, fullWidth)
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

  if (element.matches('td, th')) Object.assign(style, { width: isWide ? '' : style.width, minWidth: `${Math.min(length, 5)}em` })
  if (element.matches('img, video')) fitPicture(element, pixels(style.width || element.getAttribute('width') || ''))
  else if (isWide && element.querySelector('img') && !element.querySelector('[style*=absolute] img, img[style*=absolute]')) style.height = ''
  else if (length && pixels(style.height) && !/auto|scroll/.test(style.overflowY)) style.minHeight ||= 'min-content'

  if (style.whiteSpace === 'pre') style.whiteSpace = 'pre-wrap'
  else if (style.whiteSpace === 'nowrap' && length > longest && !style.overflowX) style.whiteSpace = ''
}
