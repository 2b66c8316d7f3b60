/*
 * Holds the goods the shop starts with and the shape in which goods are kept from then on. Each
 * seed names its third-level category; a map built from the category tree turns that name into the
 * category id, the drawing and, through the first-level category, the selling company. `seedGoods`
 * joins these into full records with nothing sold yet. Specs are not stored here: while `variants`
 * is unset, `variantsOf` in `goods-records.ts` works them out from `specs`, `step`, `price` and
 * `stock`.
 */
import type { Activity } from './activities.ts'
import { categories } from './categories.ts'

/** One spec as its seller keeps it, whatever promotion runs. */
export interface Variant {
  /**
   * Key into `sold` and into the offers of a flash sale, and what a cart line keeps as `specId`,
   * so it has to stay the same while anything points at it.
   */
  id: number
  /** One choice of each spec group. */
  choices: string[]
  price: string
  /** What the seller gets for a piece. */
  supplyPrice: string
  /** Pieces that were ever there, the sold ones too. */
  stock: number
  image?: string
}

/** A seller's own "spend so much, save so much". */
export interface Reduction {
  id: number
  /**
   * Amounts in yuan, as text. Every tier becomes its own discount text, in the order given here,
   * without a comparison with the goods' price.
   */
  tiers: { full: string; discount: string }[]
}

export interface Goods {
  /**
   * More than a key: spec ids are built from it (goods 17 has 1701 to 1712), spec group ids too,
   * it picks the colours of the drawing, and promotions and points prices are looked up by it.
   */
  id: number
  /** The third-level category, by name and by id. */
  category: string
  /**
   * `deliveryModesOf` and zone 4 read only its first digit as the first-level category, so an id
   * must begin with the id of that category, which leaves room for 1 to 9.
   */
  categoryId: number
  title: string
  subtitle: string
  /**
   * The base price, in yuan. Derived specs start from it; zones, shop discounts and member
   * benefits go by it even where `variants` has prices of its own.
   */
  price: string
  /**
   * In yuan. Lists send it as the original price, except for goods with a flash sale, where
   * `price` takes that place. Zone 2 compares the two: 10.00 against 15.00 is in, as it lies under
   * 15.00 × 0.68 = 10.20.
   */
  originalPrice: string
  /**
   * Also the source of other figures: the remainder by 80 is what a flash sale without offers has
   * sold today, the remainder by 40 goes into the number of neighbours who joined. From 3000 on,
   * the goods is marked as hot.
   */
  sales: number
  /**
   * Pieces for all derived specs together, divided among them and rounded up. With `variants` set,
   * their own stocks count instead.
   */
  stock: number
  /** Pieces in orders, by spec id. */
  sold: Record<number, number>
  drawing: string
  /**
   * Has to be the id of one of the shop's companies: `goodsRecord` looks the company up and reads
   * its fields without a check.
   */
  companyId: number
  /** Spec groups with their choices. Goods without any have one spec. */
  specs?: Record<string, string[]>
  /** What each further choice of the first group adds to the price, in yuan. */
  step?: number
  /** Goods for members, sold by "buy now" only. */
  vip?: boolean
  params: Record<string, string>

  // What a seller has set. Without it, the goods is worked out from the fields above and from the shop's own tables.
  variants?: Variant[]
  /**
   * Replaces the three drawn views altogether; the first one also serves as the picture in lists.
   */
  images?: string[]
  /**
   * With it, `goodsRecord` sends these pictures and an empty `content` in place of the description
   * made from title and subtitle.
   */
  descriptionImages?: string[]
  hoursToSend?: 24 | 48
  delivery?: { fee: string; freeFrom: string }
  /** Until it has ended. */
  activity?: Activity
  /** While it runs. */
  reduction?: Reduction
}

/**
 * What has to be written by hand. The omitted fields come from the category or start empty, and
 * `params` may be left out for the general three rows.
 */
type Seed = Omit<Goods, 'sold' | 'categoryId' | 'drawing' | 'companyId' | 'params'> & { params?: Record<string, string> }

const shoeSizes = ['38码', '39码', '40码', '41码', '42码']
const clothesSizes = ['S', 'M', 'L', 'XL']

/**
 * Other tables point at these ids: the first cart holds goods 25, the first favorites are 52, 6
 * and 30, and `pointsPrices` and `fetchedOnly` use them too. New goods need an unused id and a
 * category name that the tree has. The order of the groups in `specs` matters, since `step`
 * follows the first: goods 22 has 329.00, 389.00 and 449.00 for its three sizes. Goods 32 has no
 * stock, so its one spec is sold out from the start.
 */
const seeds: Seed[] = [
  // 生鲜果蔬
  { id: 1, category: '苹果', title: '烟台红富士苹果 脆甜多汁 5斤装', subtitle: '现摘现发，坏果包赔', price: '29.90', originalPrice: '39.90', sales: 1862, stock: 420 },
  {
    id: 2, category: '柑橘', title: '赣南脐橙 当季鲜果 皮薄无籽', subtitle: '果园直发，甜而不腻',
    price: '35.80', originalPrice: '49.90', sales: 2310, stock: 600, specs: { 规格: ['5斤装', '9斤装'] }, step: 22,
  },
  { id: 3, category: '莓果', title: '丹东99红颜草莓 大果 500g', subtitle: '奶香浓郁，一口爆汁', price: '45.00', originalPrice: '59.00', sales: 731, stock: 88 },
  { id: 4, category: '芒果', title: '海南贵妃芒果 树上熟 3斤装', subtitle: '香气足，肉厚核小', price: '26.80', originalPrice: '36.00', sales: 954, stock: 210 },
  { id: 5, category: '牛油果', title: '云南牛油果 6粒装', subtitle: '软糯绵密，早餐好搭档', price: '32.00', originalPrice: '42.00', sales: 388, stock: 130 },
  { id: 6, category: '鸡蛋', title: '林间散养土鸡蛋 30枚', subtitle: '当日新鲜蛋，防震包装', price: '38.90', originalPrice: '46.00', sales: 4120, stock: 350 },
  { id: 7, category: '鱼虾', title: '舟山小黄鱼 鲜冻去脏 1kg', subtitle: '海边人家的家常味', price: '58.00', originalPrice: '76.00', sales: 266, stock: 75 },
  { id: 8, category: '鲜奶', title: '牧场低温鲜牛奶 950ml×2', subtitle: '冷链到家，每日配送', price: '27.80', originalPrice: '33.80', sales: 3055, stock: 240 },

  // 食品饮料
  { id: 9, category: '茶叶', title: '安溪清香型铁观音 250g', subtitle: '兰香持久，七泡有余香', price: '88.00', originalPrice: '128.00', sales: 642, stock: 160 },
  {
    id: 10, category: '咖啡', title: '云南小粒咖啡豆 中深烘 454g', subtitle: '坚果与黑巧的余韵',
    price: '69.00', originalPrice: '89.00', sales: 1187, stock: 300, specs: { 研磨: ['咖啡豆', '手冲粉', '意式粉'] },
  },
  { id: 11, category: '果汁', title: '鲜榨沙棘汁 250ml×6瓶', subtitle: '不加一滴水，酸甜开胃', price: '49.90', originalPrice: '66.00', sales: 510, stock: 190 },
  { id: 12, category: '坚果', title: '每日坚果混合装 750g 30小包', subtitle: '六种果仁，一天一包', price: '79.90', originalPrice: '119.00', sales: 5236, stock: 800 },
  { id: 13, category: '饼干', title: '海盐黄油曲奇 铁盒装 380g', subtitle: '入口即化，送礼体面', price: '36.90', originalPrice: '49.00', sales: 873, stock: 260 },
  { id: 14, category: '巧克力', title: '72%黑巧克力薄片 120g', subtitle: '少糖，微苦回甘', price: '24.50', originalPrice: '32.00', sales: 1460, stock: 410 },
  { id: 15, category: '蜂蜜', title: '秦岭土蜂蜜 百花原蜜 500g', subtitle: '一年一取，自然结晶', price: '68.00', originalPrice: '98.00', sales: 395, stock: 120 },
  { id: 16, category: '面条', title: '兰州手工拉面 速食汤面 4碗装', subtitle: '牛骨熬汤，五分钟上桌', price: '33.90', originalPrice: '45.00', sales: 2088, stock: 520 },

  // 服饰鞋包
  {
    id: 17, category: 'T恤', title: '新疆长绒棉圆领T恤 男女同款', subtitle: '240g重磅，洗后不变形',
    price: '59.00', originalPrice: '99.00', sales: 3621, stock: 960, specs: { 颜色: ['云白', '雾蓝', '墨黑'], 尺码: clothesSizes },
  },
  {
    id: 18, category: '卫衣', title: '加绒连帽卫衣 宽松休闲', subtitle: '柔软亲肤，秋冬都能穿',
    price: '129.00', originalPrice: '199.00', sales: 1204, stock: 480, specs: { 颜色: ['燕麦色', '森林绿'], 尺码: clothesSizes },
  },
  {
    id: 19, category: '运动鞋', title: '轻弹缓震跑步鞋 透气网面', subtitle: '单只仅重210克，久跑不累',
    price: '269.00', originalPrice: '399.00', sales: 982, stock: 300, specs: { 颜色: ['日出橙', '月岩灰'], 尺码: shoeSizes },
  },
  { id: 20, category: '双肩包', title: '都市通勤双肩包 15.6寸电脑位', subtitle: '防泼水面料，分区清楚', price: '159.00', originalPrice: '229.00', sales: 655, stock: 170 },
  {
    id: 21, category: '手提包', title: '头层牛皮托特包 大容量', subtitle: '手工封边，越用越有味道',
    price: '399.00', originalPrice: '569.00', sales: 148, stock: 45, specs: { 颜色: ['焦糖棕', '奶油白'] },
  },
  {
    id: 22, category: '行李箱', title: '静音万向轮行李箱 铝框', subtitle: '抗摔耐磨，出行无声',
    price: '329.00', originalPrice: '459.00', sales: 417, stock: 96, specs: { 尺寸: ['20寸', '24寸', '28寸'] }, step: 60,
  },
  { id: 23, category: '帽子', title: '水洗棒球帽 可调节', subtitle: '帽檐加宽，遮阳显脸小', price: '39.00', originalPrice: '59.00', sales: 1733, stock: 390 },
  {
    id: 24, category: '运动鞋', title: '复古厚底小白鞋 软皮', subtitle: '不磨脚，一鞋百搭',
    price: '179.00', originalPrice: '259.00', sales: 2246, stock: 510, specs: { 尺码: shoeSizes },
  },

  // 家居日用
  {
    id: 25, category: '杯具', title: '手作粗陶马克杯 350ml', subtitle: '釉色温润，每只都不一样',
    price: '10.00', originalPrice: '15.00', sales: 3, stock: 9, params: { 材质: '粗陶', 容量: '350ml', 产地: '江西景德镇' },
  },
  { id: 26, category: '锅具', title: '麦饭石不粘平底锅 28cm', subtitle: '少油烟，燃气电磁炉通用', price: '89.00', originalPrice: '139.00', sales: 1509, stock: 280 },
  { id: 27, category: '灯具', title: '护眼台灯 三档色温 无频闪', subtitle: '夜读不累眼，一触即亮', price: '119.00', originalPrice: '169.00', sales: 824, stock: 200 },
  { id: 28, category: '绿植', title: '龟背竹盆栽 含陶盆', subtitle: '好养活，给房间一点绿', price: '48.00', originalPrice: '68.00', sales: 593, stock: 66 },
  {
    id: 29, category: '抱枕', title: '亚麻抱枕 含芯 45×45cm', subtitle: '软硬刚好，沙发好伙伴',
    price: '35.00', originalPrice: '52.00', sales: 1128, stock: 340, specs: { 颜色: ['鼠尾草绿', '杏色', '砖红'] },
  },
  { id: 30, category: '毛巾', title: '纯棉加厚毛巾 3条装', subtitle: '吸水快干，不掉毛', price: '29.90', originalPrice: '45.00', sales: 6032, stock: 1200 },
  { id: 31, category: '雨伞', title: '全自动晴雨两用伞 十骨加固', subtitle: '黑胶防晒，一按即开', price: '45.00', originalPrice: '69.00', sales: 2790, stock: 430 },
  { id: 32, category: '杯具', title: '耐热玻璃杯 双层隔热 400ml', subtitle: '热饮不烫手，冷饮不出汗', price: '32.00', originalPrice: '48.00', sales: 771, stock: 0 },

  // 手机数码
  {
    id: 33, category: '手机', title: '星河 S6 5G手机 6.5英寸护眼屏', subtitle: '5000mAh大电池，两天一充',
    price: '1899.00', originalPrice: '2199.00', sales: 356, stock: 120, specs: { 颜色: ['极光蓝', '曜石黑'], 版本: ['8GB+128GB', '12GB+256GB'] },
  },
  {
    id: 34, category: '笔记本', title: '轻羽 14 轻薄笔记本 16GB+512GB', subtitle: '1.2千克，全天续航',
    price: '4299.00', originalPrice: '4799.00', sales: 92, stock: 35, vip: true,
  },
  { id: 35, category: '手表', title: '陀飞轮机械腕表 18K金壳', subtitle: '独立制表师签名，每年二十只', price: '128800.00', originalPrice: '168000.00', sales: 3, stock: 17 },
  {
    id: 36, category: '耳机', title: '头戴式降噪耳机 无线蓝牙', subtitle: '40小时播放，通勤更安静',
    price: '359.00', originalPrice: '499.00', sales: 867, stock: 150, specs: { 颜色: ['雾霾蓝', '奶咖'] },
  },
  { id: 37, category: '音箱', title: '便携蓝牙音箱 360°环绕', subtitle: '小身材大声场，防水防尘', price: '139.00', originalPrice: '199.00', sales: 702, stock: 180 },
  {
    id: 38, category: '水壶', title: '恒温电热水壶 1.7L 316不锈钢', subtitle: '五档控温，泡茶冲奶都行',
    price: '129.00', originalPrice: '189.00', sales: 1971, stock: 310,
  },
  { id: 39, category: '风扇', title: '桌面循环风扇 静音充电款', subtitle: '三档风力，办公室神器', price: '59.90', originalPrice: '89.00', sales: 3308, stock: 640 },
  { id: 40, category: '耳机', title: '真无线蓝牙耳机 半入耳', subtitle: '轻到忘记戴着它', price: '99.00', originalPrice: '159.00', sales: 4417, stock: 720 },

  // 美妆个护
  {
    id: 41, category: '口红', title: '丝绒哑光口红 显白不拔干', subtitle: '黄皮友好的日常色',
    price: '79.00', originalPrice: '119.00', sales: 2654, stock: 540, specs: { 色号: ['豆沙玫瑰', '复古正红', '蜜桃奶茶'] },
  },
  { id: 42, category: '香水', title: '白茶与雪松 淡香水 50ml', subtitle: '像刚晒过太阳的衬衫', price: '198.00', originalPrice: '268.00', sales: 471, stock: 110 },
  { id: 43, category: '面霜', title: '神经酰胺修护面霜 50g', subtitle: '敏感肌也能安心用', price: '139.00', originalPrice: '189.00', sales: 1836, stock: 330 },
  { id: 44, category: '精华', title: '烟酰胺亮肤精华液 30ml', subtitle: '清爽好吸收，熬夜脸救星', images: ['/imgs/lost/serum.png'], price: '119.00', originalPrice: '169.00', sales: 2097, stock: 280 },
  { id: 45, category: '防晒', title: '清透防晒乳 SPF50+ 60g', subtitle: '不泛白，不搓泥', price: '69.00', originalPrice: '99.00', sales: 3940, stock: 700 },
  { id: 46, category: '洗护', title: '氨基酸蓬松洗发水 500ml', subtitle: '温和控油，细软发适用', price: '59.00', originalPrice: '89.00', sales: 2518, stock: 460 },
  { id: 47, category: '洗护', title: '橙花沐浴露 持久留香 600ml', subtitle: '绵密泡沫，洗后不紧绷', price: '45.00', originalPrice: '65.00', sales: 1402, stock: 390 },

  // 母婴玩具
  { id: 48, category: '毛绒玩具', title: '抱抱小熊毛绒公仔 45cm', subtitle: '软乎乎，可机洗', price: '69.00', originalPrice: '99.00', sales: 1276, stock: 220 },
  { id: 49, category: '积木', title: '大颗粒木质积木 100块', subtitle: '圆角打磨，水性漆', price: '89.00', originalPrice: '129.00', sales: 938, stock: 190 },
  { id: 50, category: '洗澡玩具', title: '洗澡小黄鸭 5只装', subtitle: '会漂会叫，洗澡不哭闹', price: '19.90', originalPrice: '29.90', sales: 4873, stock: 900 },
  {
    id: 51, category: '奶瓶', title: '宽口径防胀气奶瓶 240ml', subtitle: '仿母乳触感，断奶不愁',
    price: '79.00', originalPrice: '109.00', sales: 1655, stock: 300, specs: { 容量: ['160ml', '240ml'] }, step: 10,
  },
  { id: 52, category: '绘本', title: '睡前故事绘本 全10册', subtitle: '每晚一个小故事', price: '58.00', originalPrice: '98.00', sales: 2189, stock: 350 },
  { id: 53, category: '积木', title: '磁力片积木 64片 益智拼搭', subtitle: '强磁吸附，越搭越聪明', price: '109.00', originalPrice: '159.00', sales: 1020, stock: 210 },

  // 运动户外
  { id: 54, category: '篮球', title: '7号耐磨篮球 室内外通用', subtitle: '吸湿PU，手感扎实', price: '99.00', originalPrice: '139.00', sales: 1587, stock: 260 },
  { id: 55, category: '羽毛球', title: '全碳素羽毛球拍 双拍套装', subtitle: '已穿线，送一筒球', price: '169.00', originalPrice: '239.00', sales: 633, stock: 140 },
  {
    id: 56, category: '哑铃', title: '浸塑小哑铃 一对装', subtitle: '防滑不伤地板',
    price: '39.00', originalPrice: '59.00', sales: 2402, stock: 480, specs: { 重量: ['1kg×2', '2kg×2', '3kg×2'] }, step: 20,
  },
  { id: 57, category: '瑜伽', title: '天然橡胶瑜伽垫 加宽防滑 5mm', subtitle: '稳稳贴地，送收纳带', price: '129.00', originalPrice: '179.00', sales: 1146, stock: 230, images: ['/imgs/upright/mat.png'] },
  { id: 58, category: '帐篷', title: '全自动速开帐篷 3-4人', subtitle: '三秒搭好，周末去露营', price: '259.00', originalPrice: '369.00', sales: 524, stock: 80 },
  {
    id: 59, category: '保温杯', title: '钛内胆保温杯 500ml', subtitle: '12小时保温，喝茶无异味',
    price: '149.00', originalPrice: '219.00', sales: 876, stock: 190, vip: true,
  },
  { id: 60, category: '保温杯', title: '大容量运动水杯 1L 弹盖', subtitle: '一天八杯水，一杯搞定', price: '49.00', originalPrice: '69.00', sales: 3177, stock: 610 },
]

/** The company that sells a first-level category. */
const companyOfCategory: Record<number, number> = { 1: 1, 2: 1, 3: 2, 4: 4, 5: 3, 6: 2, 7: 4, 8: 3 }

/**
 * Third-level categories by name, built once when the module loads. A name that occurred twice in
 * the tree would keep its last place only, so names have to be unique across all branches.
 */
const leaves = new Map(
  categories.flatMap(first =>
    first.children.flatMap(second => second.children.map(leaf => [leaf.name, { leaf, first: first.id }] as const)),
  ),
)

/**
 * Makes new records on every call, each with its own empty `sold`, so counts in one set don't show
 * up in another. The copy is shallow: `specs` and `images` are still the objects of the seeds, so
 * give a record a new value instead of changing these in place.
 */
export function seedGoods(): Goods[] {
  return seeds.map(seed => {
    // A seed whose category isn't in the tree stops everything here: destructuring undefined
    // throws before any goods are returned.
    const { leaf, first } = leaves.get(seed.category)!
    return {
      ...seed,
      sold: {},
      categoryId: leaf.id,
      drawing: leaf.drawing,
      companyId: companyOfCategory[first]!,
      params: seed.params ?? { 分类: seed.category, 发货地: '广东深圳', 售后: '七天无理由退货' },
    }
  })
}
