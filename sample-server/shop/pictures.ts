/*
 * Paints the shop's pictures as SVG from shared drawings: goods in four views, round category
 * icons and the wide category heads. An unknown name or id gives undefined instead of a picture,
 * so callers have to handle that.
 */
import { drawings, type Drawing } from '../pictures/drawings.ts'
import { choose, gradient, svg } from '../pictures/paper.ts'
import { drawShelf } from '../pictures/scenery.ts'
import { categories } from './data/categories.ts'

const backgrounds = [
  ['#fdf3ea', '#f9dcc8'],
  ['#eef6fb', '#cfe4f2'],
  ['#f0f7ef', '#d2e8d3'],
  ['#fdf0f1', '#f6d3d8'],
  ['#f4f1fb', '#dcd3f1'],
  ['#fdf8e6', '#f6e6b4'],
  ['#f3f4f6', '#dcdfe6'],
] as const

const shadow = '<ellipse cx="100" cy="161" rx="62" ry="7" fill="#33261a" opacity=".13"/>'

/** The thing itself, once. The first goods with a drawing and the next may differ in colour. */
function thing(drawing: Drawing, variant: number): { defs: string; shapes: string } {
  // The remainder keeps the index within the tones: with three of them, goods 25 gets the second.
  const tones = drawing.tones[variant % drawing.tones.length]!
  return { defs: gradient('m', tones[0], tones[1]), shapes: drawing.shapes(tones) }
}

/** `name` is a drawing, `file` the goods' id and maybe a view: 25, 25-2. */
export function drawGoods(name: string, file: string): string | undefined {
  const drawing = drawings[name]
  if (!drawing) return undefined
  // `25-2` is goods 25 in view 2. A bare `25` is view 1, and a view that isn't listed below falls
  // back to it too.
  const [id = '', view = '1'] = file.split('-')
  // An id that isn't a number becomes 0, as NaN would find no tones.
  const { defs, shapes } = thing(drawing, Number(id) || 0)
  const [from, to] = choose(backgrounds, name + file)
  const paper = `<defs>${defs}${gradient('b', from, to)}</defs><rect width="200" height="200" fill="url(#b)"/>`
  const views: Record<string, string> = {
    1: `<circle cx="100" cy="98" r="78" fill="#fff" opacity=".42"/>${shadow}${shapes}`,
    2: `<g transform="rotate(-9 100 100) translate(-24 -30) scale(1.26)">${shapes}</g>`,
    3: `<g transform="translate(8 58) scale(.62)">${shadow}${shapes}</g><g transform="translate(74 24) scale(.62)" opacity=".92"><use href="#t"/></g>`,
    4: `<path d="M0 140h200v60H0z" fill="#fff" opacity=".5"/><g transform="translate(20 4) scale(.8)">${shadow}${shapes}</g><circle cx="168" cy="36" r="16" fill="#fff" opacity=".6"/>`,
  }
  // The second thing of view 3 is a placeholder up to here, where the shapes take its place. Then
  // only the outer size becomes 600, because the search text includes `viewBox`, which the paper's
  // own rectangle lacks; the coordinates stay 200 wide. The search text has to match what `svg`
  // writes, or the size doesn't change.
  return svg(200, 200, paper + (views[view] ?? views[1]!).replace('<use href="#t"/>', shapes)).replace(
    'width="200" height="200" viewBox',
    'width="600" height="600" viewBox',
  )
}

/** A category's round icon. */
export function drawCategory(name: string): string | undefined {
  const drawing = drawings[name]
  if (!drawing) return undefined
  // Icons have no goods id, so they take the first tones.
  const { defs, shapes } = thing(drawing, 0)
  const [from, to] = choose(backgrounds, name)
  return svg(
    200,
    200,
    `<defs>${defs}${gradient('b', from, to)}</defs><rect width="200" height="200" rx="64" fill="url(#b)"/><g transform="translate(20 18) scale(.8)">${shapes}</g>`,
  )
}

/** The wide picture above a first-level category. */
export function drawCategoryHead(id: string): string | undefined {
  const category = categories.find(one => String(one.id) === id)
  return category && drawShelf(category.name, `${category.children[0]!.name} 精选好物`, category.children.map(({ drawing }) => drawing))
}
