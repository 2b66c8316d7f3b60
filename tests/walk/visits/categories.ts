/*
 * Opens the category page for ids 1 to 4, and the view page for id 1.
 */
import type { Visits } from '../visit'

export const visits: Visits = {
  '/pages/index/category': [1, 2, 3, 4].map(id => ({ query: `id=${id}` })),
  '/pages/index/view': { query: 'id=1' },
}
