/*
 * Holds the sample restaurants, riders, special dishes and review texts, and expands the short
 * restaurant entries into full records. An entry names only what sets a restaurant apart;
 * restaurantFrom lays it over common defaults, and promotionsFrom turns the tiers and newcomer
 * amount of the same entry into offers. Picture paths and promotion ids are built from the
 * restaurant's id, and the menus are keyed by it, so an id has to be unique and can't be changed
 * in one place alone.
 */
import type { Dish, Promotion, Restaurant } from '../model.ts'

type Written = Pick<Restaurant, 'id' | 'name' | 'feature' | 'categoryIds' | 'longitude' | 'latitude' | 'address'> &
  Partial<Restaurant> & {
    /** What its pictures show. */
    drawings: [string, string, string]
    /** From how much on, how much off. */
    tiers?: Record<number, number>
    /**
     * Yuan off for a newcomer, whatever the order comes to: promotionsFrom gives it a threshold of
     * 0.
     */
    newcomer?: number
  }

/**
 * Only the first entry has an ownerId; orders of the others advance on timers. One that delivers
 * by itself without an owner needs at least one courier, since the timed dispatch takes the first
 * in the list.
 */
export const written: Written[] = [
  {
    id: 9,
    ownerId: 8,
    name: '一碗好面',
    feature: '手擀面，30分钟送达',
    categoryIds: [11],
    drawings: ['noodles', 'dumplings', 'greens'],
    longitude: 113.9312,
    latitude: 22.5236,
    address: '文心五路18号',
    delivery: 'own',
    minimum: '20',
    deliveryFee: '3',
    freeFrom: '50',
    couriers: [
      { id: 91, name: '赵小虎', phone: '13600136001' },
      { id: 92, name: '孙大勇', phone: '13600136002' },
    ],
    tiers: { 40: 4, 70: 10 },
  },
  {
    id: 10,
    name: '咔滋炸鸡汉堡',
    feature: '整鸡现炸，出锅十分钟内送出',
    categoryIds: [21],
    drawings: ['burger', 'drumstick', 'fries'],
    longitude: 113.9448,
    latitude: 22.5357,
    address: '科苑路66号',
    minutes: 25,
    tiers: { 30: 5, 60: 12 },
    newcomer: 3,
    hasLuckyBags: true,
  },
  {
    id: 11,
    name: '湘邻小炒',
    feature: '下饭的家常味',
    categoryIds: [12, 13],
    drawings: ['stirfry', 'rice', 'fish'],
    longitude: 113.9335,
    latitude: 22.5442,
    address: '学苑路120号',
    minutes: 35,
    tiers: { 50: 8 },
  },
  {
    id: 12,
    name: '茶语时光',
    feature: '原叶现萃，鲜果现切',
    categoryIds: [31, 32, 33],
    drawings: ['milktea', 'cake', 'juice'],
    longitude: 113.9462,
    latitude: 22.5451,
    address: '创业路9号',
    minutes: 20,
    newcomer: 5,
  },
  {
    id: 13,
    name: '小石窑披萨',
    feature: '石窑现烤，芝士拉丝',
    categoryIds: [22],
    drawings: ['pizza', 'fries', 'noodles'],
    longitude: 113.9571,
    latitude: 22.5318,
    address: '湖滨路203号',
    minutes: 40,
    offersPickup: false,
    tiers: { 80: 15 },
  },
  {
    id: 14,
    name: '阿婆粥铺',
    feature: '凌晨四点开始熬的粥',
    categoryIds: [14],
    drawings: ['congee', 'dumplings', 'egg'],
    longitude: 113.9268,
    latitude: 22.5371,
    address: '育才路41号',
    hours: '06:00-21:00',
    delivery: 'own',
    radius: 5,
    minimum: '15',
    deliveryFee: '2',
    freeFrom: '35',
    couriers: [{ id: 141, name: '陈阿明', phone: '13600136003' }],
  },
  {
    id: 15,
    name: '青禾寿司轻食',
    feature: '提前下单，到店即取',
    categoryIds: [51, 52],
    drawings: ['sushi', 'greens', 'avocado'],
    longitude: 113.9417,
    latitude: 22.5419,
    address: '中心路5号',
    minutes: 15,
    delivery: 'none',
  },
  {
    id: 16,
    name: '深夜炭火烧烤',
    feature: '店面装修，暂停营业',
    categoryIds: [41, 42],
    drawings: ['skewers', 'hotpot', 'fish'],
    longitude: 113.9189,
    latitude: 22.5124,
    address: '滨江路88号',
    hours: '18:00-03:00',
    minutes: 45,
    isOpen: false,
  },
]

/**
 * The three keys that don't belong to a Restaurant are split off here, so that spreading the
 * details doesn't carry them into the record. That spread comes last and wins over the defaults:
 * 阿婆粥铺 keeps 06:00-21:00, while 咔滋炸鸡汉堡 gets 09:00-22:00. The details are cloned, so changing a
 * record's couriers later leaves the written entry as it was.
 */
export function restaurantFrom({ drawings, tiers: _tiers, newcomer: _newcomer, ...details }: Written): Restaurant {
  const picture = (kind: string): string => `/imgs/restaurant/${details.id}/${kind}.png`
  return {
    introduction: `${details.name}，${details.feature}。食材当天采购，后厨明档操作；口味上有什么要求，请写在订单备注里，我们照做。`,
    logo: picture('logo'),
    backgrounds: [picture('head')],
    posters: [picture('poster')],
    photos: drawings.map(drawing => `/imgs/goods/${drawing}/${details.id}-4.png`),
    licences: [picture('business'), picture('food')],
    phone: `0755-8600${1000 + details.id}`,
    hours: '09:00-22:00',
    isOpen: true,
    offersPickup: true,
    delivery: 'rider',
    radius: 0,
    minutes: 30,
    minimum: '0',
    deliveryFee: '3',
    couriers: [],
    hasLuckyBags: false,
    ...structuredClone(details),
  }
}

export function promotionsFrom({ id, tiers, newcomer }: Written): Pick<Promotion, 'id' | 'shopId' | 'type' | 'name' | 'tiers'>[] {
  // Whole-number keys come out in rising order however they were written: { 30: 5, 60: 12 } gives
  // 5 off from 30, then 12 off from 60.
  const steps = Object.entries(tiers ?? {}).map(([enough, amount]) => ({ enough, amount: String(amount) }))
  const welcome = newcomer ? [{ enough: '0', amount: String(newcomer) }] : []
  // Restaurant 10 gets the ids 101 and 102. An offer without tiers is dropped, so 青禾寿司轻食, which
  // has neither kind, ends up with an empty list.
  return [
    { id: id * 10 + 1, shopId: id, type: 'cash' as const, name: '满减优惠', tiers: steps },
    { id: id * 10 + 2, shopId: id, type: 'newcomer' as const, name: '新客立减', tiers: welcome },
  ].filter(promotion => promotion.tiers.length > 0)
}

/** What sets some dishes apart, by their title. */
export const specials: Record<string, Partial<Dish>> = {
  红烧牛肉面: { tips: '招牌' },
  香酥炸鸡: { tips: '人气第一' },
  辣椒炒肉: { tips: '招牌' },
  黄金鸡块: { tips: '每单限2份', most: 2 },
  剁椒鱼头: { tips: '每日限量', stock: 20 },
  招牌双人餐: {
    tips: '消费分红',
    dividend: { money: '10.00', coins: '7 VT+1 VQC', release: '1%+1%', shares: [{ coin: 'VT', yuan: 7 }, { coin: 'VQC', yuan: 3 }] },
  },
}

/**
 * Orders pick from these by their id modulo the length, so the list must not be empty.
 */
export const riders = [
  { id: 1, name: '周师傅', phone: '13600136011' },
  { id: 2, name: '吴师傅', phone: '13600136012' },
  { id: 3, name: '郑师傅', phone: '13600136013' },
]

export const reviewTexts: [stars: number, content: string, reply?: string][] = [
  [5, '拿到手还是热的，分量很足，已经是第三次点了。', '谢谢您一直以来的支持，期待再次光临！'],
  [5, '包装很用心，一点都没洒，味道和堂食一样好。'],
  [4, '味道不错，就是高峰期等得久了一点。', '抱歉让您久等了，午间我们已经增加了人手。'],
  [5, '备注的要求都照做了，好评。'],
  [4.5, '性价比很高，办公室的同事都说好。'],
  [3.5, '中规中矩，稍微有点偏甜。'],
  [5, '干净卫生，食材吃得出来是新鲜的。'],
]
