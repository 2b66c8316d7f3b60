/** They would lay a part of the text beside the screen, or keep its lines from breaking. */
const unfit = ['position', 'transform', 'min-width', 'max-width', 'max-height', 'flex-shrink', 'grid-template-columns', 'overflow-wrap', 'white-space']
const sides = ['margin-left', 'margin-right', 'padding-left', 'padding-right', 'text-indent']

/** More than this, in whatever unit, is meant for a computer's screen. */
const widestSide = 40

/** A column is as wide as its content asks for, but its texts don't stand upright. */
function fitCell(cell: HTMLElement): void {
  cell.removeAttribute('width')
  cell.style.width = ''
  cell.style.minWidth = `${Math.min(cell.textContent.trim().length, 5)}em`
}

/** Texts are written on a computer, with widths and heights of their own. Here their boxes become narrower, and grow with their lines. */
export function fitToPhone(element: HTMLElement): void {
  const { style } = element
  const { height, width, whiteSpace } = style
  const isPicture = element.matches('img, video')
  for (const name of unfit) style.removeProperty(name)
  if (whiteSpace.startsWith('pre')) style.whiteSpace = 'pre-wrap'
  if (isPicture) Object.assign(style, { height: '', minHeight: '' })
  else if (Number.parseFloat(height)) Object.assign(style, { height: '', minHeight: height })
  for (const side of sides) {
    const space = Number.parseFloat(style.getPropertyValue(side))
    const isBesideWidth = Boolean(width && space) && side.startsWith('margin') && !style.getPropertyValue(side).endsWith('%')
    if (space < 0 || space > widestSide || isBesideWidth) style.removeProperty(side)
  }
  if (element.matches('td, th, col')) fitCell(element)
}
