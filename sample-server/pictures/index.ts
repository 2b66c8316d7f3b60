import { drawCategory, drawGoods } from './goods.ts'

export function drawPicture(path: string): string | undefined {
  const [, , folder, name, file] = path.replace(/\.\w+$/, '').split('/')
  if (folder === 'goods') return drawGoods(name!, file ?? '')
  if (folder === 'category') return drawCategory(name!)
  return undefined
}
