/*
 * Keeps, for each user, the uses left with the assistant and the exchanges so far. spendUse checks
 * and charges a prompt, answerQuestion produces and records the answer, and a paid card adds uses.
 * All of them go through accountOf, which opens an account on first contact.
 */
import type { AiExchange } from '../../src/records/assistant.ts'
import { Refused } from '../answer.ts'
import { defineState, type World } from '../world.ts'
import { cardPaid } from './card-orders.ts'
import { answerTo, prohibitedWords } from './data/answers.ts'
import { freeQuestions } from './data/offers.ts'

interface Account {
  usesLeft: number
  /** The newest first. */
  exchanges: AiExchange[]
}

const accountsOf = defineState(() => new Map<number, Account>())

/**
 * Returns the stored object, so callers change the account by changing the result. A new account
 * starts with the free questions, also when a purchase is what opens it.
 */
export function accountOf(world: World, userId: number): Account {
  const accounts = accountsOf(world)
  if (!accounts.has(userId)) accounts.set(userId, { usesLeft: freeQuestions, exchanges: [] })
  return accounts.get(userId)!
}

export function checkWords(prompt: string): void {
  if (prohibitedWords.some(word => prompt.includes(word))) throw new Refused('内容包含违禁词，请修改后再试')
}

/** A question or a drawing costs one use. */
export function spendUse(world: World, userId: number, prompt: string): void {
  // The words come first: a prompt with a prohibited word is refused without costing a use.
  checkWords(prompt)
  const account = accountOf(world, userId)
  if (account.usesLeft < 1) throw new Refused('次数已用完，请先购买')
  account.usesLeft--
}

/**
 * Neither checks the words nor charges a use; that is left to spendUse, which has to be called
 * before.
 */
export function answerQuestion(world: World, userId: number, ask: string): string {
  const answer = answerTo(ask)
  accountOf(world, userId).exchanges.unshift({ id: world.newId(), ask, answer })
  return answer
}

// The listener is added when this module loads, so paid cards count only if something imports it.
// The uses are added to those left, never set anew.
cardPaid.on((world, { userId, questions }) => void (accountOf(world, userId).usesLeft += questions))
