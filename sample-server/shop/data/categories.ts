export interface Category {
  id: number
  name: string
  /** Name of the drawing that stands for it. */
  drawing: string
  children: Category[]
}

/** Stands for the goods of all categories, in a tab of its own. */
export const allGoods = 99

/** First level → second level → third level with its drawing. */
const names: Record<string, Record<string, Record<string, string>>> = {
  生鲜果蔬: {
    时令水果: { 苹果: 'apple', 柑橘: 'orange', 莓果: 'strawberry', 芒果: 'mango', 牛油果: 'avocado' },
    肉蛋水产: { 鸡蛋: 'egg', 鱼虾: 'fish' },
    低温乳品: { 鲜奶: 'milk' },
  },
  食品饮料: {
    茶饮咖啡: { 茶叶: 'tea', 咖啡: 'coffee', 果汁: 'juice' },
    休闲零食: { 坚果: 'nuts', 饼干: 'cookie', 巧克力: 'chocolate' },
    粮油速食: { 蜂蜜: 'honey', 面条: 'noodles' },
  },
  服饰鞋包: {
    上装: { T恤: 'shirt', 卫衣: 'hoodie' },
    鞋靴: { 运动鞋: 'shoe' },
    箱包配饰: { 双肩包: 'backpack', 手提包: 'handbag', 行李箱: 'suitcase', 帽子: 'cap' },
  },
  家居日用: {
    餐厨用品: { 杯具: 'mug', 锅具: 'pan' },
    灯饰绿植: { 灯具: 'lamp', 绿植: 'plant' },
    家纺日用: { 抱枕: 'pillow', 毛巾: 'towel', 雨伞: 'umbrella' },
  },
  手机数码: {
    手机电脑: { 手机: 'phone', 笔记本: 'laptop', 手表: 'watch' },
    影音娱乐: { 耳机: 'headphones', 音箱: 'speaker' },
    生活电器: { 水壶: 'kettle', 风扇: 'fan' },
  },
  美妆个护: {
    彩妆香水: { 口红: 'lipstick', 香水: 'perfume' },
    面部护肤: { 面霜: 'cream', 精华: 'serum', 防晒: 'tube' },
    身体洗护: { 洗护: 'pump' },
  },
  母婴玩具: {
    玩具乐器: { 毛绒玩具: 'bear', 积木: 'blocks', 洗澡玩具: 'duck' },
    喂养阅读: { 奶瓶: 'bottle', 绘本: 'book' },
  },
  运动户外: {
    球类运动: { 篮球: 'ball', 羽毛球: 'racket' },
    健身训练: { 哑铃: 'dumbbell', 瑜伽: 'mat' },
    户外装备: { 帐篷: 'tent', 保温杯: 'flask' },
  },
}

/** Ids tell the place: 2 is the second category, 21 its first child, 213 that one's third. */
export const categories: Category[] = Object.entries(names).map(([name, seconds], first) => {
  const children = Object.entries(seconds).map(([childName, thirds], second) => ({
    id: (first + 1) * 10 + second + 1,
    name: childName,
    drawing: Object.values(thirds)[0]!,
    children: Object.entries(thirds).map(([leafName, drawing], third) => ({
      id: ((first + 1) * 10 + second + 1) * 10 + third + 1,
      name: leafName,
      drawing,
      children: [],
    })),
  }))
  return { id: first + 1, name, drawing: children[0]!.drawing, children }
})

/** The third level, which goods belong to. */
export const leaves = categories.flatMap(first => first.children.flatMap(second => second.children))

/** How the category page can be laid out: 4 three levels, 3 two levels, 2 one level with goods, 1 takeaway style. */
export const categoryStyles = [
  { id: 1, name: '全部分类', type: 4 },
  { id: 2, name: '分类精选', type: 3 },
  { id: 3, name: '分类好货', type: 2 },
  { id: 4, name: '即时到家', type: 1 },
]
