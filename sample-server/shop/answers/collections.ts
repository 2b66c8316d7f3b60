/*
 * Answers the lists of favourites and viewed goods, and deletes views. Both lists come from sets
 * of keys that `collected` filters by user and turns into rows, leaning on the sets keeping
 * insertion order.
 */
import { ok, pageOf, signedIn, type Answers } from '../../answer.ts'
import type { User } from '../../people/users.ts'
import type { World } from '../../world.ts'
import { goodsRow } from '../goods-records.ts'
import { shopOf } from '../state.ts'

/** The user's goods out of a set of "user id-goods id", the latest first. */
export function collected(entries: Set<string>, user: User, world: World) {
  // `7-3` becomes [7, 3]. The array is a copy, so reversing it in place leaves the set's order
  // alone.
  const ids = [...entries].map(entry => entry.split('-').map(Number)).filter(([owner]) => owner === user.id)
  return ids.reverse().flatMap(([, goodsId]) => {
    const goods = shopOf(world).goods.find(({ id }) => id === goodsId)
    return goods ? [{ id: goods.id, goods_id: goods.id, goods: goodsRow(goods, world) }] : []
  })
}

export const collectionAnswers: Answers = {
  'user.favoriteList': signedIn(({ fields, world, user }) => ok(pageOf(collected(shopOf(world).favorites, user, world), fields))),
  'user.viewList': signedIn(({ fields, world, user }) => {
    const search = fields.text('search')
    const viewed = collected(shopOf(world).views, user, world).filter(({ goods }) => goods.title.includes(search))
    // Tells by which page the goods were last opened, as `noteView` in the goods answers records
    // it.
    const typeOf = (goodsId: number) => (shopOf(world).viewedForPoints.has(`${user.id}-${goodsId}`) ? 'score' : 'goods')
    return ok(pageOf(viewed.map(row => ({ ...row, goods_type: typeOf(row.goods_id) })), fields))
  }),
  'user.viewDelete': signedIn(({ fields, world, user }) => {
    for (const goodsId of fields.ids('goods_ids')) shopOf(world).views.delete(`${user.id}-${goodsId}`)
    return ok(null, '删除成功')
  }),
}

/** Two weeks of zhangsan1's browsing, a goods a day, before what every world has. He kept every third. */
export function addPastViews(world: World): void {
  const shop = shopOf(world)
  const entries = [3, 8, 11, 15, 18, 21, 27, 31, 36, 41, 44, 47, 50, 55].map(goodsId => `7-${goodsId}`)
  // Past entries go in front because a later place means a more recent view. The favorites kept
  // are places 0, 3, 6, 9 and 12: goods 3, 15, 27, 41 and 50.
  shop.views = new Set([...entries, ...shop.views])
  shop.favorites = new Set([...entries.filter((_, place) => place % 3 === 0), ...shop.favorites])
}
