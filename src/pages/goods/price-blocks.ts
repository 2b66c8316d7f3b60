import type { ActivityType, GoodsInfo } from '@/records/goods'
import type { ServerNumber } from '@/records/reply'

interface PriceBlock {
  kind: 'plain' | 'score' | Exclude<ActivityType, ''>
  price: ServerNumber
  /** Stands beside the price. */
  tag?: string
  before: string
  sold: string
}

/** Each block has its own condition: goods for members with a promotion show two. */
export function priceBlocks(goods: GoodsInfo, detailType: string): PriceBlock[] {
  const { activity, activity_type, price, original_price = '', sales = 0 } = goods
  const isScore = detailType === 'score'
  const before = `原价：￥${original_price}`
  const blocks: PriceBlock[] = []

  if ((!isScore && !activity) || Number(goods.is_vip_goods) === 1) {
    blocks.push({ kind: 'plain', price, before, sold: `已售：${sales}` })
  }
  if (isScore) {
    blocks.push({ kind: 'score', price, before: `价值：￥${original_price}`, sold: `已兑换：${sales}件` })
  }
  if (activity?.type === 'groupon') {
    const groupPrice = activity_type === 'groupon' ? (goods.groupon_price ?? price) : price
    blocks.push({ kind: 'groupon', price: groupPrice, tag: `${activity.rules.team_num}人团`, before, sold: `已拼：${sales}件` })
  }
  if (activity?.type === 'groupon_shequ') {
    const currentPrice = activity_type === 'groupon_shequ' ? (goods.currentprice ?? price) : price
    blocks.push({ kind: 'groupon_shequ', price: currentPrice, before, sold: `已团：${sales || 0}件` })
  }
  if (activity?.type === 'seckill') {
    blocks.push({ kind: 'seckill', price, tag: '秒杀价', before, sold: `已售：${sales}件` })
  }
  return blocks
}
