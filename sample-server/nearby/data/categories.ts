/*
 * Holds the two-level tree of shop categories and finds the group above a kind.
 */
import type { CategoryGroup, ShopCategory } from '../../../src/records/nearby.ts'

/**
 * The drawing is the bare file name, without folder or ending.
 */
const category = (id: number, name: string, drawing: string): ShopCategory => ({ id, name, iconimage: `/imgs/category/${drawing}.png` })

/** A shop belongs to one of the children. */
export const categories: CategoryGroup[] = [
  {
    ...category(1, '地方美味', 'pan'),
    children: [category(11, '粤菜', 'dumplings'), category(12, '火锅', 'hotpot'), category(13, '烧烤', 'skewers'), category(14, '面馆', 'noodles')],
  },
  { ...category(2, '甜点饮品', 'cake'), children: [category(21, '咖啡', 'coffee'), category(22, '茶饮', 'tea'), category(23, '烘焙', 'cookie')] },
  { ...category(3, '丽人养生与中医理疗', 'serum'), children: [category(31, '美容', 'cream'), category(32, '推拿', 'towel')] },
  { ...category(4, '运动健身', 'dumbbell'), children: [category(41, '健身房', 'mat'), category(42, '球馆', 'racket')] },
  { ...category(5, '亲子娱乐', 'bear'), children: [category(51, '儿童乐园', 'blocks'), category(52, '绘本馆', 'book')] },
]

/**
 * Looks among the children only: 12 gives group 1, while 1 itself gives undefined. The leading
 * digit is a habit of the ids, not something the search relies on.
 */
export const groupOf = (categoryId: number): CategoryGroup | undefined =>
  categories.find(({ children }) => children.some(({ id }) => id === categoryId))
