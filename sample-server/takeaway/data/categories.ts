/**
 * Lists the dish categories of two levels as one flat array. Each row of the tree yields a parent
 * and then its children, which point back through parentId. Restaurants refer to the children's
 * ids, so reordering a row's children renumbers them.
 */
export interface Category {
  id: number
  name: string
  drawing: string
  parentId?: number
}

const tree: [id: number, name: string, drawing: string, children: Record<string, string>][] = [
  [1, '美食', 'stirfry', { 米粉面馆: 'noodles', 家常小炒: 'stirfry', 快餐便当: 'rice', 包子粥店: 'congee' }],
  [2, '西式快餐', 'burger', { 炸鸡汉堡: 'drumstick', 披萨意面: 'pizza' }],
  [3, '甜点饮品', 'milktea', { 奶茶果汁: 'milktea', 咖啡: 'coffee', 蛋糕甜品: 'cake' }],
  [4, '夜宵', 'skewers', { 烧烤: 'skewers', 麻辣烫: 'hotpot' }],
  [5, '轻食', 'greens', { 沙拉: 'greens', 日料寿司: 'sushi' }],
]

/** Those beneath 美食 (1) are 11, 12, 13 and so on. */
export const categories: Category[] = tree.flatMap(([id, name, drawing, children]) => [
  { id, name, drawing },
  ...Object.entries(children).map(([name, drawing], place) => ({ id: id * 10 + place + 1, name, drawing, parentId: id })),
])
