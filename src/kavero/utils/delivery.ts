import type { DeliveryMode } from '@/records/checkout'

/** All ways in which goods reach their buyer, in the order in which people are offered them. */
export const expressType: { id: string; value: DeliveryMode; title: string }[] = [
  { id: 'e1', value: 'express', title: '物流快递' },
  { id: 'e2', value: 'selfetch', title: '到店/自提' },
  { id: 'e3', value: 'store', title: '商家配送' },
  { id: 'e4', value: 'autosend', title: '自动发货' },
]

export const expressTitle = (mode: DeliveryMode | undefined): string =>
  expressType.find(({ value }) => value === mode)?.title ?? ''
