import { priceOf } from '@/kavero/utils/goods'
import type { ActivityType, GoodsInfo } from '@/records/goods'
import { isOn, type ServerNumber } from '@/records/reply'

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
  const { activity } = goods
  const [price, original_price, sales] = [priceOf(goods), goods.original_price ?? '', goods.sales || 0]
  const isScore = detailType === 'score'
  const before = `原价：￥${original_price}`
  const blocks: PriceBlock[] = []

  if ((!isScore && !activity) || isOn(goods.is_vip_goods)) {
    blocks.push({ kind: 'plain', price, before, sold: `已售：${sales}` })
  }
  if (isScore) {
    blocks.push({ kind: 'score', price, before: `价值：￥${original_price}`, sold: `已兑换：${sales}件` })
  }
  if (activity?.type === 'groupon') {
    const tag = `${activity.rules.team_num ?? 0}人团`
    blocks.push({ kind: 'groupon', price: priceOf(goods, 'groupon'), tag, before, sold: `已拼：${sales}件` })
  }
  if (activity?.type === 'groupon_shequ') {
    blocks.push({ kind: 'groupon_shequ', price: priceOf(goods, 'groupon_shequ'), before, sold: `已团：${sales}件` })
  }
  if (activity?.type === 'seckill') {
    blocks.push({ kind: 'seckill', price, tag: '秒杀价', before, sold: `已售：${sales}件` })
  }
  return blocks
}
