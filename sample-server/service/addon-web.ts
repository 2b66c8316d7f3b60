/*
 * Serves the chat add-on over HTTP: its settings at the start, cards to send for orders and viewed
 * goods, and uploads. A shared wrapper reads the fields, finds the user by the token among them,
 * and sends what the answer returns as JSON. Only the redirect for the sound goes without it.
 */
import { randomUUID } from 'node:crypto'
import type { KefuCard, KefuStart } from '../../src/records/service.ts'
import { Fields, ok, refuse, signedIn, type Answer } from '../answer.ts'
import type { Route } from '../domain.ts'
import { ordersOf } from '../orders/orders.ts'
import { userOfSession } from '../people/users.ts'
import { readFields } from '../request.ts'
import { sendJson } from '../response.ts'
import { collected } from '../shop/answers/collections.ts'
import { shopOf } from '../shop/state.ts'
import { uploadsOf } from '../uploads/uploads.ts'
import { notice, serviceOrder } from './agent.ts'

/** The add-on's requests carry the session's token as a field. */
const route =
  (answer: Answer): Route =>
  async ({ request, response, url, world }) => {
    const fields = new Fields(await readFields(request, url))
    const token = fields.text('token')
    // The origin is built from the Host header, so links and port follow the address that the
    // client used.
    sendJson(response, await answer({ fields, world, token, user: userOfSession(world, token), origin: `http://${request.headers.host}` }))
  }

/**
 * Each `data_api` must match a path among the routes below, from which the cards are fetched.
 */
const toolbar = {
  expression: { icon_image: '/assets/addons/kefu/img/emoji/face-1.png' },
  order: { icon_image: '/imgs/chat/order_icon.png', title: '订单', data_api: '/addons/kefu/cards/order' },
  goods: { icon_image: '/imgs/chat/goods_icon.png', title: '商品', data_api: '/addons/kefu/cards/goods' },
  file: { icon_image: '/imgs/chat/imgs_icon.png', title: '图片' },
}

/**
 * Keyed by path. At the start a visitor's token is handed back if sent, and made anew otherwise.
 * The port falls back to 80 because a URL leaves out the default port of its scheme.
 */
export const addonRoutes: Record<string, Route> = {
  '/addons/kefu/index/initialize': route(({ fields, user, token, origin }) =>
    ok<KefuStart>({
      token_list: { kefu_token: user ? `user|${token}` : '', kefu_tourists_token: fields.text('kefu_tourists_token') || randomUUID() },
      config: { announcement: notice, toolbar, wss_switch: 0, websocket_port: Number(new URL(origin).port) || 80, __CDN__: '' },
    }),
  ),
  '/addons/kefu/cards/order': route(
    signedIn(({ world, user }) => {
      const orders = ordersOf(world, user).map(order => serviceOrder(order, world.now()))
      // A card shows only the first goods of an order. For an order without lines those fields are
      // undefined, and JSON leaves them out.
      const data = orders.map(({ id, order_sn, item: [first], status_name }): KefuCard => {
        const note = `${status_name} · ${order_sn}`
        return { id, logo: first?.goods_image, subject: first?.goods_title, note, price: first?.goods_price, number: order_sn }
      })
      return ok({ data })
    }),
  ),
  '/addons/kefu/cards/goods': route(
    signedIn(({ world, user }) => {
      const viewed = collected(shopOf(world).views, user, world).map(({ goods }) => goods)
      return ok({ data: viewed.map(({ id, image, title, subtitle, price }) => ({ id, logo: image, subject: title, note: subtitle, price })) })
    }),
  ),
  '/addons/kavero/index/upload': route(async ({ fields, world, user, origin }) => {
    const file = fields.file('file')
    // One test for two refusals: a missing user is told first, even if the file is missing too.
    if (!user || !file) return refuse(user ? '请选择文件' : '请先登录')
    const url = await uploadsOf(world).keepForm(file)
    // `url` is the path as stored, `fullurl` the same with the origin in front.
    return ok({ url, fullurl: origin + url })
  }),
  '/assets/addons/kefu/audio/': ({ response }) => void response.writeHead(302, { location: '/imgs/voice/chat.mp3' }).end(),
}
