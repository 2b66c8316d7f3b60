export interface Coupon {
  id: number
  name: string
  /** Taken off an order of at least `enough`, both in yuan. */
  amount: string
  enough: string
  /** How long it can be used, counted from today. */
  days: number
}

export const coupons: Coupon[] = [
  { id: 1, name: '新人专享券', amount: '5.00', enough: '30.00', days: 30 },
  { id: 2, name: '全场通用券', amount: '10.00', enough: '99.00', days: 14 },
  { id: 3, name: '周末囤货券', amount: '30.00', enough: '299.00', days: 7 },
]
