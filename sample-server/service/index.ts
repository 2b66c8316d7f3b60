import { ok, pageOf, signedIn, type Answers } from '../answer.ts'
import { guestConnected } from '../chat/socket.ts'
import type { Domain } from '../domain.ts'
import { ordersOf } from '../orders/orders.ts'
import { serveAddonChat } from './addon-chat.ts'
import { addonRoutes } from './addon-web.ts'
import { agent, serviceOrder } from './agent.ts'
import { deskOf, tell } from './desk.ts'
import { agentState, serveTemplateChat } from './template-chat.ts'

guestConnected.on((world, { socket, query }) => (query.has('modulename') ? serveAddonChat : serveTemplateChat)(world, socket, query))

const answers: Answers = {
  'order.index': signedIn(({ fields, world, user }) => {
    const page = pageOf(ordersOf(world, user), fields)
    return ok({ ...page, data: page.data.map(order => serviceOrder(order, world.now())) })
  }),
}

/** Customer service: one agent, who answers on the server's own chat and on the add-on. */
export const service: Domain = {
  answers: [answers],
  routes: addonRoutes,
  controls: {
    /** The agent comes (`online` true) or goes. */
    'service/agent'({ fields, world }) {
      const isStaffed = (deskOf(world).isStaffed = fields.value('online') === true)
      tell(world, 'template', { code: 1, type: 'agent', data: agentState(world) })
      tell(world, 'addon', { msgtype: isStaffed ? 'online' : 'offline', user_id: agent.id, modulename: 'admin' })
      return ok(null)
    },
    /** Sends `frame` to every open screen of the add-on. */
    'service/push'({ fields, world }) {
      tell(world, 'addon', fields.value('frame') as object)
      return ok(null)
    },
    /** Answers with the number of open connections; `drop` breaks them. */
    'service/lines'({ fields, world }) {
      const sockets = [...deskOf(world).lines.keys()]
      if (fields.has('drop')) for (const socket of sockets) socket.terminate()
      return ok(sockets.length)
    },
  },
  seed: world => void deskOf(world).regulars.add(7),
}
