/** Goods that are also exchanged for points: the price in points by goods id. */
export const pointsPrices: Record<number, number> = { 9: 880, 13: 369, 25: 100, 30: 299, 47: 450, 60: 490 }

/** What some of them cost in money besides. */
export const pointsExtras: Record<number, string> = { 60: '5.00' }
