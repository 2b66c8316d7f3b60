import type { ShopContent } from '../../../src/records/message.ts'

/** The shops nearby that people have looked at. */
export const viewedShops: ShopContent[] = [
  {
    id: 1, shop_id: 21, shop_type: 1, name: '李记茶楼', describe: '三十年老手艺，早茶晚饭都有',
    one_consumption: '68', logo: '/imgs/storefront/dumplings/21-logo.png',
  },
  {
    id: 2, shop_id: 9, shop_type: 2, name: '一碗好面', describe: '手擀面，30分钟送达',
    one_consumption: '22', logo: '/imgs/restaurant/9/logo.png',
  },
]
