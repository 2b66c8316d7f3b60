import { ok, pageOf, signedIn, type Answers } from '../../answer.ts'
import type { User } from '../../people/users.ts'
import type { World } from '../../world.ts'
import { goodsRow } from '../goods-records.ts'
import { shopOf } from '../state.ts'

/** The user's goods out of a set of "user id-goods id", the latest first. */
export function collected(entries: Set<string>, user: User, world: World) {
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
    return ok(pageOf(collected(shopOf(world).views, user, world).filter(({ goods }) => goods.title.includes(search)), fields))
  }),
}
