/**
 * Supplies the fixed data from which a world's shops can be built: dishes, set meals, shops, tags,
 * rules and reviews. Rows are tuples, so the position of a value gives its meaning. A set meal
 * names no dishes; its portions point by index into the dishes of the same shop, so moving or
 * inserting a dish changes what the meals contain. Some shops share one dish array, and a change
 * there reaches each of them.
 */
type DishRow = [title: string, price: string, drawing: string, subtitle: string]
/** Its portions are those of the shop's dishes, in their order. Without a stock it never runs out. */
type SetMealRow = [title: string, price: string, portions: number[], stock?: number]

/**
 * One shop as written down by hand. The optional fields are set only where a shop differs from the
 * usual.
 */
export interface ShopSeed {
  id: number
  ownerId: number
  name: string
  /**
   * May be empty, as for shop 27.
   */
  describe: string
  /**
   * The id of a child category such as 11, not of a group: groupOf finds nothing for a group's own
   * id.
   */
  categoryId: number
  /**
   * A decimal string, like the prices in the rows below.
   */
  perHead: string
  /**
   * The closing time can lie after midnight, as in 11:00-02:00, or be written as 24:00.
   */
  openhours: string
  /** Longitude, latitude: the address follows from them. */
  place: [number, number]
  isClosed?: boolean
  hasLuckyBags?: boolean
  /** What the shop calls its single items, if not dishes. */
  dishWord?: string
  /**
   * The order matters, since the portions of setMeals count along it.
   */
  dishes: DishRow[]
  /**
   * May be empty. Portions can stop early, and dishes beyond their end are not included. A stock
   * of 0 means sold out from the start, which is not the same as leaving it out.
   */
  setMeals: SetMealRow[]
}

/**
 * Shared by shops 21 and 31. Portions [1, 1, 1, 1] take the first four dishes, worth 32 + 68 + 20
 * + 24 = 144 singly, against 99 as a set meal; tea and tarts are left out.
 */
const dimSum: DishRow[] = [
  ['招牌虾饺皇', '32', 'dumplings', '整只鲜虾，现包现蒸'],
  ['清蒸海鲈鱼', '68', 'fish', '每日清晨到港'],
  ['白灼菜心', '20', 'greens', '清甜爽脆'],
  ['鲜虾云吞面', '24', 'noodles', '竹升面配大地鱼汤'],
  ['陈皮普洱', '12', 'tea', '一壶，可续水'],
  ['酥皮蛋挞', '16', 'cookie', '三只，出炉半小时内'],
]
/**
 * Shared by shops 24 and 33. Portions [1, 2, 1, 1, 2] come to 48 + 72 + 42 + 22 + 16 = 200 singly,
 * against 128 as a set meal.
 */
const hotpot: DishRow[] = [
  ['鸳鸯锅底', '48', 'hotpot', '牛油麻辣与菌汤'],
  ['香菜牛肉串', '36', 'skewers', '现腌现穿'],
  ['脆鲩鱼片', '42', 'fish', '涮十秒最嫩'],
  ['时蔬拼盘', '22', 'greens', '五种当季蔬菜'],
  ['手工扯面', '8', 'noodles', '桌边现扯'],
]
/**
 * Shared by shops 23 and 32. Portions [2, 1] mean two lattes and one cake, 56 + 32 = 88 singly,
 * against 59 as a set meal; the juice is left out.
 */
const coffee: DishRow[] = [
  ['燕麦拿铁', '28', 'mug', '自家烘焙的拼配豆'],
  ['巴斯克蛋糕', '32', 'cake', '每日限量'],
  ['鲜榨橙汁', '22', 'juice', '三个橙子榨一杯'],
]

/** Ten around the science park of Shenzhen, and three in Guangzhou. The first belongs to lisi2024. */
export const shopSeeds: ShopSeed[] = [
  {
    id: 21, ownerId: 8, name: '李记茶楼', describe: '三十年老手艺，早茶晚饭都有', categoryId: 11,
    perHead: '68', openhours: '07:00-22:00', place: [113.9432, 22.5421], hasLuckyBags: true,
    dishes: dimSum,
    setMeals: [['一盅两件单人餐', '39.9', [1, 0, 0, 0, 1, 1]], ['招牌双人餐', '99', [1, 1, 1, 1]], ['阖家四人餐', '188', [2, 1, 2, 2, 1, 2], 20]],
  },
  {
    id: 22, ownerId: 101, name: '巷子口面馆', describe: '骨汤每天熬足八小时', categoryId: 14,
    perHead: '26', openhours: '06:30-21:00', place: [113.9371, 22.5388],
    dishes: [['红烧牛肉面', '26', 'noodles', '大块牛腩'], ['溏心卤蛋', '3', 'egg', '卤足一夜'], ['凉拌时蔬', '9', 'greens', '开胃小菜'], ['鲜肉小笼', '18', 'dumplings', '一笼六只']],
    setMeals: [['牛肉面单人餐', '25', [1, 1, 1]], ['小笼双人餐', '59', [2, 0, 2, 1]]],
  },
  {
    id: 23, ownerId: 102, name: '慢半拍咖啡', describe: '靠窗有座，适合待一下午', categoryId: 21,
    perHead: '35', openhours: '08:00-20:00', place: [113.9468, 22.5372], dishWord: '单品',
    dishes: coffee,
    setMeals: [['双人下午茶', '59', [2, 1]], ['拿铁单杯券', '19.9', [1], 3]],
  },
  {
    id: 24, ownerId: 103, name: '山城老灶火锅', describe: '牛油锅底每日现炒', categoryId: 12,
    perHead: '98', openhours: '11:00-02:00', place: [113.9305, 22.5463], hasLuckyBags: true,
    dishes: hotpot,
    setMeals: [['经典双人锅', '128', [1, 2, 1, 1, 2]], ['欢聚四人锅', '228', [1, 4, 2, 2, 4]], ['周年庆尝鲜锅', '68', [1, 1, 0, 1], 0]],
  },
  {
    id: 25, ownerId: 104, name: '一叶茶事', describe: '原叶现泡，鲜果现切', categoryId: 22,
    perHead: '18', openhours: '10:00-22:30', place: [113.9527, 22.5446], dishWord: '饮品',
    dishes: [['茉莉奶绿', '16', 'tea', '七窨茉莉'], ['杨枝甘露', '22', 'mango', '整颗芒果'], ['草莓酸奶', '24', 'strawberry', '当季草莓']],
    setMeals: [['好友双杯', '26.8', [1, 1]]],
  },
  {
    id: 26, ownerId: 105, name: '炭火小院', describe: '果木炭烤，院子里吹晚风', categoryId: 13,
    perHead: '75', openhours: '17:00-03:00', place: [113.9249, 22.5301], isClosed: true,
    dishes: [['红柳羊肉串', '40', 'skewers', '五串'], ['炭烤秋刀鱼', '18', 'fish', '配青柠'], ['烤时蔬', '16', 'greens', '蒜香微辣']],
    setMeals: [['夜宵双人餐', '88', [2, 2, 1]]],
  },
  {
    id: 27, ownerId: 106, name: '麦香烘焙工坊', describe: '', categoryId: 23,
    perHead: '32', openhours: '07:30-21:30', place: [113.9588, 22.5527], dishWord: '糕点',
    dishes: [['草莓奶油蛋糕', '128', 'cake', '六寸，动物奶油'], ['黄油曲奇', '26', 'cookie', '一盒十二块']],
    setMeals: [],
  },
  {
    id: 28, ownerId: 107, name: '悦颜美肤中心', describe: '一客一消毒，全程无推销', categoryId: 31,
    perHead: '168', openhours: '10:00-21:00', place: [113.9362, 22.5182], dishWord: '项目',
    dishes: [['深层补水护理', '198', 'cream', '六十分钟'], ['肩颈舒缓', '128', 'towel', '四十分钟']],
    setMeals: [['新客补水体验', '89', [1]], ['周末焕颜套餐', '199', [1, 1]]],
  },
  {
    id: 29, ownerId: 108, name: '跃动健身', describe: '器械齐全，团课天天有', categoryId: 41,
    perHead: '60', openhours: '06:00-24:00', place: [113.9671, 22.5339], dishWord: '课程',
    dishes: [['自由训练', '60', 'dumbbell', '不限时'], ['瑜伽小班课', '90', 'mat', '八人成班']],
    setMeals: [['三次体验卡', '99', [2, 1]]],
  },
  {
    id: 30, ownerId: 109, name: '小熊亲子乐园', describe: '一千平米室内乐园，下雨也能玩', categoryId: 51,
    perHead: '80', openhours: '09:30-20:30', place: [113.9093, 22.5588], dishWord: '项目',
    dishes: [['乐园畅玩票', '98', 'blocks', '一大一小'], ['手工课', '58', 'bear', '作品可带走']],
    setMeals: [['亲子半日游', '108', [1, 1]]],
  },
  {
    id: 31, ownerId: 110, name: '西关茶居', describe: '骑楼下的老广味道', categoryId: 11,
    perHead: '72', openhours: '07:00-21:30', place: [113.2712, 23.1261],
    dishes: dimSum,
    setMeals: [['老广早茶双人餐', '88', [2, 0, 1, 1, 1, 1]]],
  },
  {
    id: 32, ownerId: 111, name: '江畔咖啡', describe: '露台正对珠江', categoryId: 21,
    perHead: '42', openhours: '09:00-23:00', place: [113.3218, 23.1081], dishWord: '单品',
    dishes: coffee,
    setMeals: [['看江下午茶', '66', [1, 1, 1]]],
  },
  {
    id: 33, ownerId: 112, name: '围炉火锅', describe: '小锅小份，一个人也自在', categoryId: 12,
    perHead: '85', openhours: '11:00-24:00', place: [113.2841, 23.1302],
    dishes: hotpot,
    setMeals: [['一人食小锅', '79', [1, 1, 0, 1, 1]]],
  },
]

export const serviceTags = ['免费WiFi', '可停车', '宝宝椅', '有包间', '可刷积分']

export const usualRules = {
  reminder: '无需预约，消费高峰期可能需要等位',
  private: '不可使用包间',
  canteen: '仅限到店使用',
  reminders: '不可同时享受商家的其他优惠',
  merchant_services: '商家提供免费WiFi',
  parking_space: '停车按照附近收费标准',
}

/**
 * Stars go in halves, within the 0.5 to 5 that a submitted review is held to. The last value is
 * how many pictures there are, not which ones.
 */
export const reviewSeeds: [stars: number, content: string, pictures: number][] = [
  [5, '朋友推荐来的，果然没有失望。券到店直接扫码就能用，很方便。', 3],
  [4.5, '环境干净，店员很热情，周末人有点多，建议早点来。', 0],
  [5, '已经是第三次来了，品质一直很稳定，套餐比单点划算不少。', 2],
  [4, '整体不错，就是等了一会儿。位置好找，出地铁走几分钟就到。', 1],
  [5, '带家里人一起来的，老人和孩子都很满意，下次还会再来。', 0],
  [3.5, '中规中矩，这个价格可以接受。', 0],
]
