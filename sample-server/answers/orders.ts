/*
 * Shows one line of an order and takes the buyer's review of it. Both answers find the line
 * through findLine, and both rely on the status that itemDetail works out for the present moment.
 */
import { ok, refuse, signedIn, type Answers, type Fields } from '../answer.ts'
import { avatarOf } from '../goods-records.ts'
import { findOrder, itemDetail } from '../orders.ts'
import type { User, World } from '../world.ts'

/**
 * The same id goes to findOrder and to the search among the lines, so findOrder has to accept the
 * id of a line. The result is undefined unless both are found.
 */
function findLine(fields: Fields, world: World, user: User) {
  const id = fields.number('order_item_id')
  const order = findOrder(world, user, id)
  const line = order?.lines.find(line => line.id === id)
  return order && line && { order, line }
}

export const orderAnswers: Answers = {
  'order.itemDetail': signedIn(({ fields, world, user }) => {
    const found = findLine(fields, world, user)
    return found ? ok(itemDetail(found.order, found.line, world.now())) : refuse('订单不存在')
  }),

  'order.comment': signedIn(({ fields, world, user }) => {
    const found = findLine(fields, world, user)
    if (!found) return refuse('订单不存在')
    const { order, line } = found
    const { status_code } = itemDetail(order, line, world.now())
    // Only a line in the state nocomment can be reviewed. Here done means that a review exists,
    // and every other state is answered as not yet received.
    if (status_code !== 'nocomment') return refuse(status_code === 'done' ? '您已经评价过了' : '收货后才能评价')
    const content = fields.text('content')
    if (!content) return refuse('请填写评价内容')
    line.commentedAt = world.now()
    // New reviews go to the front. The name and picture are stored as they are now, and the level
    // is held between 1 and 5: a missing level reads as 0 and becomes 1, while 9 becomes 5.
    world.comments.unshift({
      id: world.newId(),
      goodsId: line.goodsId,
      user: { nickname: user.nickname, avatar: user.avatar || avatarOf(user.id) },
      level: Math.min(Math.max(fields.number('level'), 1), 5),
      content,
      createtime: world.now(),
      images: fields.list('images').map(String),
    })
    return ok(null, '评价成功')
  }),
}
