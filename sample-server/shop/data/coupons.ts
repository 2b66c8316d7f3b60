export interface Coupon {
  id: number
  name: string
  /** Taken off an order of at least `enough`, both in yuan. */
  amount: string
  enough: string
  /** How long it can be used, counted from today. */
  days: number
  /** Only for those who were given it: its first day, counted from today. */
  giftFrom?: number
}

export const coupons: Coupon[] = [
  { id: 1, name: '新人专享券', amount: '5.00', enough: '30.00', days: 30 },
  { id: 2, name: '全场通用券', amount: '10.00', enough: '99.00', days: 14 },
  { id: 3, name: '周末囤货券', amount: '30.00', enough: '299.00', days: 7 },
  { id: 4, name: '生日礼券', amount: '15.00', enough: '88.00', days: 5, giftFrom: -25 },
  { id: 5, name: '上月回馈券', amount: '8.00', enough: '50.00', days: -6, giftFrom: -36 },
  { id: 6, name: '会员日专享券', amount: '20.00', enough: '159.00', days: 12, giftFrom: 9 },
]
