/**
 * Holds the quota pools and the tiers in which quota is sold.
 */
export interface Pool {
  id: number
  /** 0 credit, 1 dividend. */
  type: 0 | 1
  pool_name: string
  logo: string
  describe: string
}

export const pools: Pool[] = [
  { id: 1, type: 0, pool_name: '消费授信池', logo: '/imgs/coin/VT.png', describe: '商城与本地生活消费产生的收益' },
  { id: 2, type: 0, pool_name: '推广授信池', logo: '', describe: '邀请好友与团队推广产生的收益' },
  { id: 3, type: 1, pool_name: '商家分红池', logo: '/imgs/coin/GOLD.png', describe: '按平台商家的营业额每日分红' },
  { id: 4, type: 1, pool_name: '联盟分红池', logo: '', describe: '' },
]

/**
 * Three times the price is granted: tier 1 costs 10 and brings 30.00. Buyers must send a matching
 * id and `quota`.
 */
export const quotaTiers = [10, 50, 100, 300, 500, 1000].map((price, place) => ({
  id: place + 1,
  quota: String(price),
  react_num: (price * 3).toFixed(2),
}))
