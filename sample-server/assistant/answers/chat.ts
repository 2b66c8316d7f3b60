/*
 * Runs the question part of the assistant: it lists past exchanges and uses left, checks words,
 * answers questions and sells cards. A question passes through spendUse before answerQuestion,
 * while choosing a card just creates an unpaid order whose number the payment answers then take.
 */
import { ok, pageOf, refuse, signedIn, type Answers } from '../../answer.ts'
import { accountOf, answerQuestion, checkWords, spendUse } from '../accounts.ts'
import { orderCard } from '../card-orders.ts'
import { cards, singleCard } from '../data/offers.ts'

export const chatAnswers: Answers = {
  'user.chat_list': signedIn(({ fields, world, user }) => ok({ list: pageOf(accountOf(world, user.id).exchanges, fields) })),
  'user.surplus_num': signedIn(({ world, user }) => ok(accountOf(world, user.id).usesLeft)),
  'user.prohibited_words': signedIn(({ fields }) => {
    checkWords(fields.text('prompt'))
    return ok(null)
  }),
  'user.chat_pelio': signedIn(({ fields, world, user }) => {
    const prompt = fields.text('prompt')
    if (!prompt) return refuse('请输入内容')
    // Spent before the answer is made, so a throw here leaves the question unanswered.
    spendUse(world, user.id, prompt)
    return ok({ data: answerQuestion(world, user.id, prompt) })
  }),

  'user.chat_card': () => ok({ lista: singleCard, listb: cards }),
  'user.chat_card_order': signedIn(({ fields, world, user }) => {
    const card = [singleCard, ...cards].find(({ id }) => id === fields.number('id'))
    // Price and number of questions come from the offer on the server; the client chooses no more
    // than the id. Id 2 orders 50 questions for 9.90.
    return card ? ok({ order_sn: orderCard(world, user.id, { questions: card.num, price: card.price }).sn }) : refuse('请选择要购买的次卡')
  }),
}
