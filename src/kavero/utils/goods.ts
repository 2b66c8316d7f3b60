import type { GoodsInfo } from '@/records/goods'

/** The person has to choose: a colour, a size. */
export const hasSpecs = ({ is_sku }: GoodsInfo): boolean => Boolean(Number(is_sku))

/** The most pieces that a promotion sells in one purchase, 0 for any number. */
export const purchaseLimit = ({ activity_type, activity }: GoodsInfo): number =>
  activity_type === 'seckill' || activity_type === 'groupon' ? Number(activity?.rules.limit_buy ?? 0) : 0

export const limitNotice = (limit: number): string => `本次活动最多购买${limit}件`
