/*
 * Fills a new world with past complaints so that the lists show requests at various stages. For
 * each entry it buys the goods, files the request at its age and, where an ending is given,
 * schedules that ending.
 */
import type { Domain } from '../domain.ts'
import { buy } from '../orders/paid-order.ts'
import { userNamed } from '../people/users.ts'
import { day, hour, minute } from '../time.ts'
import type { World } from '../world.ts'
import { afterSaleAnswers } from './answers.ts'
import { fileRequest, moveOn } from './requests.ts'

/** What zhangsan1 has complained about, the oldest first. The clock takes those without an ending as far as they have come. */
const complaints = [
  { age: 20 * day, goods: 27, kind: 'refund', reason: '少件或破损', content: '包装被压扁了，灯罩有一道裂痕。' },
  { age: 15 * day, goods: 23, kind: 'return', reason: '不想要了', content: '戴了几次，觉得颜色不太合适。', ending: 'rejected' },
  { age: 6 * day, goods: 11, kind: 'refund', reason: '拍错或多拍', content: '好像多拍了一份。', ending: 'cancelled' },
  { age: 5 * hour, goods: 38, kind: 'return', reason: '质量问题', content: '保温档位不起作用，半小时水就凉了。' },
  { age: 1 * minute, goods: 46, kind: 'return', reason: '商品与描述不符', content: '收到的是400ml装。' },
] as const

function addPastRequests(world: World): void {
  for (const { age, goods, ...complaint } of complaints) {
    // The purchase lies three days before the complaint, since fileRequest refuses an order that
    // isn't paid. The complaint of 20 days ago belongs to an order of 23 days ago.
    const order = world.ago(age + 3 * day, () => buy(world, userNamed(world, 'zhangsan1')!, { goods: [goods] }))
    world.ago(age, () => {
      const { kind, reason, content } = complaint
      const request = fileRequest(world, order, order.lines[0]!, { kind, reason, content })
      // Thirty minutes falls between the acceptance after 10 minutes and the earliest completion
      // after 60. The request is therefore still open when the ending comes, and the later
      // completion finds it closed and pays nothing.
      if ('ending' in complaint) world.after(30 * minute, () => moveOn(world, request, complaint.ending))
    })
  }
}

export const afterSales: Domain = { answers: [afterSaleAnswers], seed: addPastRequests }
