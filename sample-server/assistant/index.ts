/*
 * Joins the parts of the assistant into one Domain: answers, an addition to the user data, the
 * artwork pictures, controls and a seed. The history control and the seed call answerQuestion
 * without the spendUse that a question from the app goes through first.
 */
import { ok } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { forUser } from '../people/for-user.ts'
import { accountOf, answerQuestion } from './accounts.ts'
import { chatAnswers } from './answers/chat.ts'
import { drawingAnswers } from './answers/drawings.ts'
import { paymentAnswers } from './answers/payment.ts'
import { drawArtwork } from './artwork.ts'
import { orderCard } from './card-orders.ts'

/**
 * Repeats the 50-question card of data/offers.ts by hand, so a new price there does not reach this
 * one.
 */
const card = { questions: 50, price: '9.90' }

/** The AI assistant: its answers, its drawings, and the cards that pay for them. */
export const assistant: Domain = {
  answers: [chatAnswers, drawingAnswers, paymentAnswers],
  additions: {
    'user.userData'({ world, user }) {
      const chatai = accountOf(world, user.id).usesLeft
      return { chatai, chatai_name: 'AI 助手', chatai_image: '/imgs/chat/ai.png', chatzi: '购买次卡', chattitle: `剩余 ${chatai} 次` }
    },
  },
  pictures: { artwork: drawArtwork },
  controls: {
    'assistant/unpaid': forUser(({ world, user }) => ok(orderCard(world, user.id, card))),
    /** The user has asked these `questions` earlier, at no cost. */
    'assistant/history': forUser(({ fields, world, user }) =>
      ok(fields.list('questions').map(question => answerQuestion(world, user.id, String(question)))),
    ),
  },
  seed(world) {
    // Ordered but not paid, so user 7 starts with an order that can still be charged.
    orderCard(world, 7, card)
    for (const question of ['你是谁？', '今晚吃什么好？']) answerQuestion(world, 7, question)
  },
}
