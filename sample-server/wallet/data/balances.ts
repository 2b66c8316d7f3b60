import { cast } from '../../people/data/cast.ts'
import type { CoinName } from './coins.ts'

/** What people own when a world begins, by their id. */
export const openingBalances: Record<number, Partial<Record<CoinName, string>>> = {
  7: { VT: '100', VQC: '100', GOLD: '80', SCORE: '600' },
  8: { VT: '500', VQC: '200', SCORE: '200' },
  ...Object.fromEntries(cast.map(({ id }) => [id, { VT: '1000', VQC: '100' }])),
}
