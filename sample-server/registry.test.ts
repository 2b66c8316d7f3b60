/*
 * Checks how the tables of several domains are combined, using small made-up domains in place of
 * the real list. Each test starts a server of its own, because the list is read while the modules
 * load.
 */
import { expect, test, vi } from 'vitest'
import { ok, refuse } from './answer.ts'
import type { Domain } from './domain.ts'

async function serverOf(domains: Record<string, Domain>) {
  // The order matters: cached modules are dropped, the list is replaced, and the import that
  // follows then reads the replacement.
  vi.resetModules()
  vi.doMock('./domains.ts', () => domains)
  return (await import('./testing.ts')).testWorld()
}

test('a key that two domains answer stops the start, and names both', async () => {
  // Each call makes a new handler. One shared function would pass, since `gather` accepts the same
  // entry twice.
  const domain = (): Domain => ({ answers: [{ 'user.logout': () => ok(null) }] })
  await expect(serverOf({ one: domain(), other: domain() })).rejects.toThrow(/answered twice.* of one .* of other/)
})

test('a domain claims what is its own of another’s key, and adds its fields to what succeeds', async () => {
  const { as } = await serverOf({
    owner: { answers: [{ 'user.userData': ({ fields }) => (fields.has('bad') ? refuse('不行') : ok({ chat_num: 1 })) }] },
    claimer: { claims: { 'user.userData': ({ fields }) => (fields.has('mine') ? ok({ chat_num: 2 }) : undefined) } },
    adder: { additions: { 'user.userData': ({ user }) => ({ friends_num: user.id }) } },
  })
  // In turn: the owner answers, the claimer takes over, the owner refuses. The refusal keeps its
  // null data and gets no added field.
  const replies = await Promise.all([{}, { mine: 1 }, { bad: 1 }].map(fields => as().ask('user.userData', fields)))
  expect(replies.map(({ data }) => data)).toEqual([{ chat_num: 1, friends_num: 7 }, { chat_num: 2, friends_num: 7 }, null])
})
