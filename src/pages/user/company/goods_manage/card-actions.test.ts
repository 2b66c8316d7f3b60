/*
 * Compares the foot of a goods card across tabs, review states and editing rights. The buttons are
 * joined into one text, so their order counts too.
 */
import { expect, test } from 'vitest'
import type { ManagedGoods } from '@/records/company-goods'
import { footOf } from './card-actions'

test.each([
  ['onSale', 1, true, true, '改价格/改库存 下架 编辑'],
  ['onSale', 1, false, true, ''],
  ['down', 1, true, false, '改价格/改库存 上架 编辑'],
  ['saleOut', '2', true, true, '改价格/改库存 重新发布'],
  ['saleOut', 0, true, false, ''],
  ['saleOut', 1, true, false, ''],
] as const)('tab %s, review state %s, editing allowed: %s', (tab, verify_status, mayEdit, hasMore, buttons) => {
  const foot = footOf({ verify_status } as ManagedGoods, tab, mayEdit)
  expect([foot.hasMore, foot.buttons.join(' '), Boolean(foot.isUnderReview)]).toEqual([hasMore, buttons, verify_status === 0])
})
