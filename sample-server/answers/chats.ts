/*
 * Answers the chat list of the signed-in user straight from the world's chats.
 */
import { ok, signedIn, type Answers } from '../answer.ts'

export const chatAnswers: Answers = {
  'imchat.chatListV2': signedIn(({ user, world }) => ok(world.chats.listOf(user.id))),
}
