/*
 * Answers the chat list from the Chats of the world and tells the app where the gateway is.
 */
import { ok, signedIn, type Answers } from '../../answer.ts'
import { chatsOf } from '../chats.ts'
import { emoji } from '../data/emoji.ts'

export const chatAnswers: Answers = {
  'imchat.chatListV2': signedIn(({ user, world }) => ok(chatsOf(world).listOf(user.id))),
  'imchat.user_join_official': signedIn(() => ok(null)),

  // The gateway listens on the very port that serves the app.
  'common.chat': ({ origin }) => {
    const { hostname, port } = new URL(origin || 'http://localhost')
    return ok({
      emoji,
      config: { basic: { host_url: hostname }, system: { is_ssl: 0, gateway_port: Number(port) || 80, ssl_type: '' } },
    })
  },
}
