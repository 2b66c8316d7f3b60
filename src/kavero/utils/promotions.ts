interface PromotionLook {
  text: string
  color: string
  /** What the goods' button says where it can't enter the cart. */
  action: string
  buttonColor: string
}

/** How cards mark the goods of a promotion. */
export const promotionLooks: Record<string, PromotionLook | undefined> = {
  seckill: { text: '秒杀', color: 'var(--brand)', action: '去抢购', buttonColor: 'var(--brand-gradient)' },
  groupon: { text: '拼团', color: 'var(--orange)', action: '马上拼', buttonColor: 'var(--orange-gradient)' },
}
