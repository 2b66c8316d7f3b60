import type { ServerNumber } from '@/records/reply'
import type { Query, Target } from '@/runtime/stack/address'

/** A page of the restaurant's back office. */
export const officePage = (name: string, query: Query): Target => ({ path: `/pages/user/store/${name}`, query })

export const hubOf = (id: ServerNumber): Target => officePage('parlour', { id })
