export type ActivityType = 'seckill' | 'groupon' | 'groupon_shequ'

/** How many pieces of one spec a seller's promotion sells, and at which price. */
export interface Offer {
  price: string
  stock: number
  sold: number
}

export interface Activity {
  id: number
  type: ActivityType
  title: string
  /** It runs for this whole day: 0 today, 1 tomorrow, -1 yesterday, and so every day again. */
  day: number
  teamSize: number
  /** Most pieces in one purchase; 0 for no limit. */
  limit: number
  rulesId: number
  /** Opens a pop-up on the home tab once after each start of the app. */
  announced?: boolean
  /** Price by goods id. */
  prices: Record<number, string>
  /** A seller's own promotion runs once, from its start to its end, in place of `day`. */
  period?: { start: number; end: number }
  /** By spec id. In a seller's own promotion only these specs take part. */
  offers?: Record<number, Offer>
  /** Seconds for which an unpaid order keeps its pieces, and for which a team waits for its members. */
  timeToPay?: number
  teamTime?: number
}

export const activities: Activity[] = [
  {
    id: 1, type: 'seckill', title: '今日秒杀', day: 0, teamSize: 0, limit: 2, rulesId: 0,
    prices: { 3: '29.90', 14: '15.90', 35: '118800.00', 39: '39.90', 45: '39.00', 50: '9.90' },
  },
  { id: 2, type: 'seckill', title: '明日预告', day: 1, teamSize: 0, limit: 1, rulesId: 0, prices: { 37: '89.00', 58: '169.00' } },
  {
    id: 3, type: 'groupon', title: '好友拼团', day: 0, teamSize: 2, limit: 0, rulesId: 10,
    prices: { 12: '59.90', 31: '32.00', 48: '49.00', 54: '69.00' },
  },
  { id: 4, type: 'groupon_shequ', title: '邻里团购', day: 0, teamSize: 0, limit: 0, rulesId: 10, prices: { 6: '32.90', 30: '22.90' } },
  { id: 5, type: 'seckill', title: '昨日秒杀', day: -1, teamSize: 0, limit: 1, rulesId: 0, prices: { 55: '129.00' } },
]
