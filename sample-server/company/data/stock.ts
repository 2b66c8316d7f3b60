/*
 * Plain descriptions of goods, which the seed turns into records through addGoods. The entries of
 * ownStock go to company 4, the others to companies that are founded along with them. Order
 * matters in ownStock: once entries with a state are dropped, orders and campaigns pick from the
 * rest by place, so an insertion or a removal shifts what they refer to.
 */
import type { Profile } from './offices.ts'

export interface StockSeed {
  /**
   * Has to equal the name of a leaf category, or addGoods throws while reading the id from a
   * missing leaf.
   */
  category: string
  title: string
  /**
   * In yuan. addGoods writes it with two decimals, 32 as 32.00.
   */
  price: number
  /**
   * Group names with their choices. Two colours and three sizes allow six combinations.
   */
  specs?: Record<string, string[]>
  /** On sale, unless it says otherwise. */
  state?: 'down' | 'review' | 'rejected'
}

/** What lisi2024's company has beside its goods in the shop's own table: forty in all. */
export const ownStock: StockSeed[] = [
  { category: '杯具', title: '双层玻璃咖啡杯 隔热不烫手', price: 32 },
  { category: '杯具', title: '奶油色陶瓷早餐杯 带盖勺', price: 26, specs: { 颜色: ['奶油白', '雾蓝'], 容量: ['300ml', '450ml'] } },
  { category: '锅具', title: '珐琅铸铁炖锅 22cm', price: 239 },
  { category: '锅具', title: '日式雪平锅 木柄 18cm', price: 59 },
  { category: '灯具', title: '蘑菇小夜灯 充电款', price: 49 },
  { category: '灯具', title: '原木落地灯 亚麻灯罩', price: 269 },
  { category: '绿植', title: '琴叶榕盆栽 含水泥盆', price: 78 },
  { category: '抱枕', title: '灯芯绒靠垫 可拆洗', price: 42, specs: { 颜色: ['焦糖', '墨绿'], 尺寸: ['40cm', '50cm', '60cm'] } },
  { category: '抱枕', title: '记忆棉腰靠 办公久坐', price: 69 },
  { category: '毛巾', title: '华夫格纯棉浴巾', price: 55, specs: { 颜色: ['燕麦', '浅灰'], 尺寸: ['70×140', '90×180'] } },
  { category: '毛巾', title: '婴儿纱布方巾 6条装', price: 25 },
  { category: '雨伞', title: '口袋五折伞 仅重190g', price: 39 },
  { category: '雨伞', title: '木柄长伞 十六骨抗风', price: 68 },
  { category: '毛绒玩具', title: '安抚小兔玩偶 可啃咬', price: 45 },
  { category: '积木', title: '彩虹叠叠乐 榉木', price: 58 },
  { category: '洗澡玩具', title: '发条游泳小鸭 3只装', price: 16 },
  { category: '奶瓶', title: '学饮吸管杯 防漏 300ml', price: 49 },
  { category: '绘本', title: '四季自然绘本 全4册', price: 66 },
  { category: '杯具', title: '圣诞限定马克杯 礼盒装', price: 45, state: 'down' },
  { category: '抱枕', title: '夏日冰丝凉感抱枕', price: 36, state: 'down' },
  { category: '雨伞', title: '儿童透明泡泡伞', price: 28, state: 'down' },
  { category: '积木', title: '小火车轨道积木 72件', price: 119, state: 'down' },
  { category: '灯具', title: '复古玻璃台灯 黄铜底座', price: 189, state: 'review' },
  { category: '锅具', title: '玉子烧小方锅', price: 46, state: 'review' },
  { category: '毛巾', title: '全网最好的干发帽', price: 19, state: 'rejected' },
  { category: '奶瓶', title: '销量第一的玻璃奶瓶', price: 89, state: 'rejected' },
]

/**
 * A profile has just the trade and the description, as the seed fills in the rest from company 1.
 * The stock can't be empty: its first entry also supplies the logo.
 */
export const otherCompanies: { name: string; profile: Pick<Profile, 'tradeId' | 'describe'>; stock: StockSeed[] }[] = [
  {
    name: '青禾植物园',
    profile: { tradeId: 1, describe: '好养的绿植，养不活包换' },
    stock: [{ category: '绿植', title: '天堂鸟落地盆栽 1.2m', price: 128 }, { category: '绿植', title: '桌面文竹 含紫砂盆', price: 32 }],
  },
  {
    name: '小满童玩',
    profile: { tradeId: 1, describe: '' },
    stock: [{ category: '毛绒玩具', title: '棉花糖小熊挂件', price: 22 }, { category: '积木', title: '字母认知积木 52块', price: 62 }],
  },
  {
    name: '山间茶事',
    profile: { tradeId: 2, describe: '自家茶园，一年只采一季' },
    stock: [{ category: '茶叶', title: '高山云雾绿茶 250g', price: 88 }, { category: '蜂蜜', title: '深山椴树蜜 500g', price: 56 }],
  },
]
