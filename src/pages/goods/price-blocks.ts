import { priceOf, type WayToBuy } from '@/kavero/utils/goods'
import type { ActivityType, GoodsInfo } from '@/records/goods'
import { isOn, type ServerNumber } from '@/records/reply'

type Promotion = Exclude<ActivityType, ''>

interface PriceBlock {
  kind: 'plain' | 'score' | Promotion
  price: ServerNumber
  /** Stands beside the price. */
  tag?: string
  before: string
  sold: string
}

/** Whose price each promotion shows, the word beside it, and what it calls its sales. */
const promotions: Record<Promotion, { way: WayToBuy; tag?(goods: GoodsInfo): string; sold: string }> = {
  groupon: { way: 'groupon', tag: ({ activity }) => `${activity?.rules.team_num ?? 0}人团`, sold: '已拼' },
  groupon_shequ: { way: 'groupon_shequ', sold: '已团' },
  seckill: { way: 'alone', tag: () => '秒杀价', sold: '已售' },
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
  // The server may know promotions that this app doesn't.
  if (activity?.type && Object.hasOwn(promotions, activity.type)) {
    const { way, tag, sold } = promotions[activity.type]
    blocks.push({ kind: activity.type, price: priceOf(goods, way), tag: tag?.(goods), before, sold: `${sold}：${sales}件` })
  }
  return blocks
}
