/*
 * Holds cardsOf to its grouping, its order of cards and its filter by tab, using one order that
 * has all four groups, one of them empty.
 */
import { expect, test } from 'vitest'
import type { ListedItem } from '@/records/order'
import { cardsOf } from './list-cards'

const row = (id: number, more: Partial<ListedItem> = {}): ListedItem => ({ id, goods_id: id, goods_title: '', goods_image: '', ...more })

test('an order shows what is fetched together as one card, and everything else by itself', () => {
  const order = {
    id: 7,
    item: {
      express: { data: [row(1, { order_sn: 'A' }), row(2, { order_sn: 'B' })] },
      company: { data: [row(3, { status_code: 'nosend' }), row(4, { status_code: 'noget' })], store_name: '鲜生' },
      selfetch: { data: [row(5), row(6, { btns: ['pay'] })], store_name: '南山店' },
      selfetchsecond: { data: [] },
    },
  }
  const shown = (tab: string) => cardsOf(order, tab).map(({ head, items }) => `${head?.title ?? '〃'} ${items.map(({ id }) => id).join()}`)
  const all = ['南山店 5,6', '鲜生 3', '〃 4', 'A 1', 'B 2']
  expect([shown('all'), shown('nopay')]).toEqual([all, all])
  // Only company rows are filtered. Row 3 drops out, so row 4 becomes the first one left and
  // carries the head 鲜生 that row 3 has under "all".
  expect(shown('noget')).toEqual(['南山店 5,6', '鲜生 4', 'A 1', 'B 2'])
  expect(cardsOf(order, 'all')[0]!.btns).toBeUndefined()
})
