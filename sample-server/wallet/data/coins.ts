export type CoinName = 'VT' | 'VQC' | 'SCORE'

export interface Coin {
  id: number
  shortname: CoinName
  name: string
  icon: string
  /** Of one coin, in yuan. */
  price: string
  decimals: number
  /** It can pay, be sent and be traded. The shop's points only buy points goods. */
  isMoney: boolean
}

export const coins: Coin[] = [
  { id: 1, shortname: 'VT', name: '消费积分', icon: '/imgs/coin/VT.png', price: '1', decimals: 2, isMoney: true },
  { id: 3, shortname: 'VQC', name: '生态积分', icon: '/imgs/coin/VQC.png', price: '3', decimals: 4, isMoney: true },
  { id: 9, shortname: 'SCORE', name: '积分', icon: '/imgs/coin/SCORE.png', price: '0', decimals: 0, isMoney: false },
]
