import { isZoneWithoutCart, priceOf } from '@/kavero/utils/goods'
import type { ActivityStatus, GoodsInfo } from '@/records/goods'
import { isOn, type ServerNumber } from '@/records/reply'

export type FootAction = 'cart' | 'buy' | 'seckill' | 'alone' | 'groupon' | 'groupon_shequ'

export interface FootButton {
  text: string
  /** Without one, the button only tells. */
  action?: FootAction
  /** Stands above the text. */
  price?: ServerNumber
  /** The lesser choice of two. */
  second?: boolean
}

function promotionButtons(goods: GoodsInfo, status: ActivityStatus): FootButton[] {
  if (status !== 'ing') return [{ text: status === 'waiting' ? '暂未开始' : '已结束' }]
  const { type, rules } = goods.activity ?? {}
  if (type === 'groupon_shequ') return [{ text: '参与团购', action: 'groupon_shequ' }]
  if (isOn(goods.is_vip_goods)) return []
  if (type === 'seckill') return [{ text: '立即秒杀', action: 'seckill' }]
  if (type !== 'groupon') return []
  const open: FootButton = { text: '我要开团', action: 'groupon', price: priceOf(goods, 'groupon') }
  return isOn(rules?.is_alone) ? [{ text: '单独购买', action: 'alone', price: priceOf(goods), second: true }, open] : [open]
}

/** What the detail page offers to do with a goods. */
export function footButtons(
  goods: GoodsInfo,
  { isScore = false, status, subregion_id }: { isScore?: boolean; status?: ActivityStatus; subregion_id?: ServerNumber } = {},
): FootButton[] {
  if (isScore) return [{ text: '立即兑换', action: 'buy' }]
  const buttons: FootButton[] = []
  if (isOn(goods.is_vip_goods)) {
    buttons.push({ text: '立即购买', action: 'buy' })
  } else if (!goods.activity_type) {
    if (!isZoneWithoutCart(subregion_id)) buttons.push({ text: '加入购物车', action: 'cart', second: true })
    buttons.push({ text: '立即购买', action: 'buy' })
  }
  if (goods.activity_type && status) buttons.push(...promotionButtons(goods, status))
  return buttons
}

/** Whether the spec popup may put these goods into the cart: only where the foot bar does. */
export const canEnterCart = (buttons: FootButton[]): boolean => buttons.some(({ action }) => action === 'cart')
