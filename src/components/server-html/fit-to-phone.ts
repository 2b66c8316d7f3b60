/** More pixels than a phone has beside each other, and more characters than one of its lines holds. */
const widest = 300
const longest = 20

const sides = ['margin-left', 'margin-right', 'padding-left', 'padding-right']
const fullWidth = { width: '100%', minWidth: '0', maxWidth: '', flexBasis: 'auto', flexShrink: '1', left: '', transform: '' }

const pixels = (size: string): number => (size.endsWith('px') ? Number.parseFloat(size) : 0)

/** Words on a picture stay on it when that gets smaller. What lies on no part of the text stands in line with it. */
function fitLayer({ style, parentElement }: HTMLElement): void {
  if (style.position === 'fixed' || !parentElement?.closest('[style*=relative], [style*=absolute]')) style.position = ''
  if (pixels(style.left) > widest) style.left = ''
  if (pixels(style.top) > 100) style.top = `min(${style.top}, 100% - 3em)`
}

/** What is too wide for a phone gets as wide as the box around it, and fixed heights grow with their lines. All else stays as its author drew it. */
export function fitToPhone(element: HTMLElement): void {
  const { style } = element
  const { length } = element.textContent.trim()
  const isWide = ['width', 'min-width', 'flex-basis'].some(name => pixels(style.getPropertyValue(name)) > widest)

  if (isWide) Object.assign(style, fullWidth)
  if (style.width === '100%') Object.assign(style, { boxSizing: 'border-box', marginLeft: '', marginRight: '' })
  else if (pixels(style.width)) style.boxSizing ||= 'content-box'
  for (const side of sides) if (pixels(style.getPropertyValue(side)) > 100) style.setProperty(side, '40px')
  if (['absolute', 'fixed'].includes(style.position)) fitLayer(element)
  // Nobody could push a text to where it begins before the page.
  else if (pixels(style.marginLeft) < 0) style.marginLeft = ''

  if (element.matches('td, th')) Object.assign(style, { width: isWide ? '' : style.width, minWidth: `${Math.min(length, 5)}em` })
  if (element.matches('img, video')) style.height = isWide ? 'auto' : style.height
  else if (length && pixels(style.height) && !/auto|scroll/.test(style.overflowY)) style.minHeight ||= 'min-content'

  if (style.whiteSpace === 'pre') style.whiteSpace = 'pre-wrap'
  else if (style.whiteSpace === 'nowrap' && length > longest && !style.overflowX) style.whiteSpace = ''
}
