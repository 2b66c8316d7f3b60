import type { ApiReply } from '../src/records/reply.ts'
import { Fields, ok, refuse } from './answer.ts'
import { announce } from './notices.ts'
import type { Frame } from './gateway.ts'
import { forgetWorld, worldNamed } from './world.ts'

/**
 * Paths below /sample/, all POSTed with the cookie "world" of the visitor: tests set the scene with them, and the apps
 * that the phone lacks reach their own companies.
 */
export function control(method: string, path: string, values: Record<string, unknown>, name?: string): ApiReply {
  const fields = new Fields(values)
  const world = worldNamed(name)
  switch (`${method} ${path}`) {
    case 'POST reset':
      forgetWorld(name)
      return ok(null)
    case 'POST gateway':
      if (fields.has('away')) world.gateway.isAway = fields.value('away') === true
      return ok({ connected: world.gateway.connectedUsers(), opened: world.gateway.opened })
    case 'POST push': {
      const user = world.users.find(({ username }) => username === fields.text('username'))
      if (!user) return refuse('用户不存在')
      world.push(user.id, fields.value('frame') as Frame)
      return ok(null)
    }
    case 'POST clock':
      world.advance(fields.number('seconds'))
      return ok({ now: world.now() })
    case 'POST session': {
      const user = world.users.find(({ username }) => username === fields.text('username'))
      return user ? ok({ token: world.openSession(user) }) : refuse('用户不存在')
    }
    case 'POST payment':
    case 'POST order':
    case 'POST collection': {
      const user = world.users.find(({ username }) => username === fields.text('username'))
      if (!user) return refuse('用户不存在')
      const kind = path as 'payment' | 'order' | 'collection'
      announce(world, { userId: user.id, kind, amount: fields.text('amount'), coin: fields.text('coin') || 'VT' })
      return ok(null)
    }
    case 'POST sms':
      return ok({ code: world.sms.lastCode(fields.text('mobile')) ?? '' })
    case 'POST payment/open': {
      const payment = world.payments.find(fields.text('order_info'))
      return payment ? ok({ amount: payment.amount, subject: payment.subject }) : refuse('订单不存在')
    }
    case 'POST payment/pay':
      return world.payments.notice(fields.text('order_info'))
    case 'POST wechat/person':
      return ok(world.wechat.person)
    case 'POST wechat/allow':
      return ok({ code: world.wechat.allow() })
    default:
      return refuse('接口不存在')
  }
}
