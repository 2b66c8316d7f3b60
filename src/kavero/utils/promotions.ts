interface PromotionLook {
  text: string
  color: string
  /** What the goods' button says where it can't enter the cart. */
  action: string
  buttonColor: string
}

/** How cards mark the goods of a promotion. */
export const promotionLooks: Record<string, PromotionLook | undefined> = {
  seckill: { text: '秒杀', color: '#ff5854', action: '去抢购', buttonColor: 'linear-gradient(90deg, #d01325, #ed3c30)' },
  groupon: { text: '拼团', color: '#fe832a', action: '马上拼', buttonColor: 'linear-gradient(90deg, #ff6600, #fe832a)' },
}
