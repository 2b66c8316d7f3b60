import type { ApiKey } from '@/kavero/request/catalogue'
import type { ApiReply } from '@/records/reply'
import type { OrderDetail } from '@/records/order'
import { person, type App } from '../app'
import { tapPassword } from './wallet'

const mug = { goods_id: 25, sku_price_id: 9, goods_num: 1 }

/** Address of a checkout with these goods: "confirm_cart" for those from the cart, "confirm" for what is bought at once. */
export const checkoutPage = (path: 'confirm_cart' | 'confirm', ...goodsList: object[]): string =>
  `/pages/order/${path}?from=${path === 'confirm' ? 'goods' : 'cart'}&goodsList=${encodeURIComponent(`~${JSON.stringify(goodsList)}`)}`

/** zhangsan1 on another phone: what happened before the test begins, or happens beside it. */
export async function otherPhone(world?: string) {
  const buyer = await person('zhangsan1', world)
  const call = <T>(key: ApiKey, fields: object) => buyer.ask(key, fields) as Promise<ApiReply<T>>
  return {
    world: buyer.world,
    call,
    /** A mug for 10 yuan, unless something else is ordered. */
    async order(goods_list: object[] = [mug], address_id = 1): Promise<OrderDetail & { itemId: unknown }> {
      const order = (await call<OrderDetail>('order.createOrderV4', { goods_list, address_id })).data
      return { ...order, itemId: order.item![0]!.id }
    },
    pay: ({ order_sn }: OrderDetail) => call('money.prepay_v5', { order_sn, payment: 'wallet', paypass: '246810' }),
  }
}

/** On the cashier: chooses the wallet and types its password. */
export async function payFromWallet(app: App, password: string, wallet = 'Tovami钱包'): Promise<void> {
  await app.tap(wallet)
  await app.tap('确认支付')
  await app.tap('继续支付')
  await tapPassword(app, password)
}
