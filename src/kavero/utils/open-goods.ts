/*
 * Opens the detail page of the given goods, passing its id as the query.
 */
import type { ServerNumber } from '@/records/reply'
import { router } from '@/router'

export const openGoods = ({ id }: { id: ServerNumber }) => router.push({ path: '/pages/goods/detail', query: { id } })
