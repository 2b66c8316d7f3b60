export type CoinName = 'VT' | 'VQC' | 'GOLD' | 'SCORE'

export interface Coin {
  id: number
  shortname: CoinName
  name: string
  icon: string
  /** Of one coin, in yuan. */
  price: string
  decimals: number
  /** Cashiers and red packets take it. Gold points are only held and traded, the shop's points only buy points goods. */
  isMoney: boolean
}

export const coins: Coin[] = [
  { id: 1, shortname: 'VT', name: '消费积分', icon: '/imgs/coin/VT.png', price: '1', decimals: 2, isMoney: true },
  { id: 3, shortname: 'VQC', name: '生态积分', icon: '/imgs/coin/VQC.png', price: '3', decimals: 4, isMoney: true },
  { id: 4, shortname: 'GOLD', name: '金积分', icon: '/imgs/coin/GOLD.png', price: '0.5', decimals: 4, isMoney: false },
  { id: 9, shortname: 'SCORE', name: '积分', icon: '/imgs/coin/SCORE.png', price: '0', decimals: 0, isMoney: false },
]
