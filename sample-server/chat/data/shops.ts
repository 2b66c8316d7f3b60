import type { ShopContent } from '../../../src/records/message.ts'

/** The shops nearby that people have looked at. */
export const viewedShops: ShopContent[] = [
  { id: 1, shop_id: 1, shop_type: 1, name: '老街坊家常菜', describe: '二十年老店，招牌红烧肉', one_consumption: '58', logo: '/imgs/logo/laojie.png' },
  { id: 2, shop_id: 9, shop_type: 2, name: '一碗好面', describe: '手擀面，30分钟送达', one_consumption: '22', logo: '/imgs/restaurant/9/logo.png' },
]
