/*
 * Keeps the polls, their counts and the votes cast by users. Polls are made from the plans when
 * the state is first used, and their phase is then read from the clock. A vote is paid for,
 * counted and recorded at once, while its reward is decided by a callback at the poll's end.
 * Candidates are shared objects, so a new vote shows wherever the poll is read.
 */
import { sumBy } from '../amounts.ts'
import { Refused } from '../answer.ts'
import { day, startOfDay } from '../time.ts'
import { credit, debit } from '../wallet/ledger.ts'
import { defineState, type World } from '../world.ts'

export interface Poll {
  id: number
  name: string
  /** Points that one vote costs. */
  cost: number
  /**
   * The poll runs from `start` on and up to, but not including, `end`.
   */
  start: number
  end: number
  candidates: Candidate[]
}

/**
 * `votes` starts with those of strangers and grows with each vote cast here.
 */
export interface Candidate {
  id: number
  goodsId: number
  votes: number
}

/**
 * `poll` and `candidate` are the live objects, not copies, so they show the current count.
 * `reward` stays 0 unless the candidate has won at the end.
 */
interface CastVote {
  userId: number
  poll: Poll
  candidate: Candidate
  time: number
  reward: number
}

export const pollRules = '每次投票消耗签到积分，积分全部进入投票池。活动结束后得票最多的商品获胜，投给它的每一票都获得双倍积分奖励。'

/** Days count from the world's first day. `votes` are those of strangers, by goods id. */
const plans: { name: string; cost: number; days: [number, number]; votes: Record<number, number> }[] = [
  { name: '本周最想回购的零食', cost: 10, days: [-3, 4], votes: { 13: 186, 16: 142, 11: 97, 15: 75 } },
  { name: '通勤好物，你选哪件', cost: 20, days: [-1, 6], votes: { 20: 64, 36: 81, 60: 39 } },
  { name: '春日出游装备评选', cost: 10, days: [3, 10], votes: { 19: 0, 22: 0, 57: 0 } },
  { name: '居家幸福感小物评选', cost: 10, days: [-14, -7], votes: { 27: 412, 29: 268, 28: 351, 26: 120 } },
]

/**
 * The sort is stable, so on a tie the candidate listed first wins. A poll must have at least one
 * candidate.
 */
export const winnerOf = ({ candidates }: Poll): Candidate => candidates.toSorted((one, other) => other.votes - one.votes)[0]!
export const votesIn = ({ candidates }: Poll): number => sumBy(candidates, ({ votes }) => votes)

/** 1 running, 2 announced, 3 past. */
export const typeOf = ({ start, end }: Poll, now: number): number => (now < start ? 2 : now < end ? 1 : 3)

export const votesOf = defineState(world => {
  // The clock at the first use fixes all periods, which begin and end with a day. Days [-3, 4] run
  // from three days before until the start of the fourth day after.
  const today = startOfDay(world.now())
  const polls = plans.map(({ name, cost, days, votes }, place): Poll => {
    const id = place + 1
    // Whole-number keys are listed in ascending order, however the plan writes them, so poll 1 has
    // goods 11, 13, 15, 16. Goods 13 there becomes candidate 113. Goods ids have to stay below
    // 100, or the ids of two polls could meet.
    const candidates = Object.entries(votes).map(([goodsId, count]) => ({
      id: id * 100 + Number(goodsId),
      goodsId: Number(goodsId),
      votes: count,
    }))
    return { id, name, cost, start: today + days[0] * day, end: today + days[1] * day, candidates }
  })
  /** The latest first. */
  const cast: CastVote[] = []
  return { polls, cast }
})

export function findCandidate(world: World, id: number): { poll: Poll; candidate: Candidate } {
  for (const poll of votesOf(world).polls) {
    const candidate = poll.candidates.find(one => one.id === id)
    if (candidate) return { poll, candidate }
  }
  // Callers get a pair or an exception and need no check for a missing one.
  throw new Refused('投票商品不存在')
}

export function castVote(world: World, userId: number, candidateId: number): void {
  const { poll, candidate } = findCandidate(world, candidateId)
  if (typeOf(poll, world.now()) !== 1) throw new Refused(world.now() < poll.start ? '投票还未开始' : '投票已结束')
  // Paying comes before counting, so a debit that throws leaves neither a vote nor a record.
  debit(world, { userId, coin: 'SCORE', amount: String(poll.cost), note: '商品投票', kind: 'payment' })
  candidate.votes++
  const vote = { userId, poll, candidate, time: world.now(), reward: 0 }
  votesOf(world).cast.unshift(vote)
  // From `end` on `castVote` refuses, so the counts are final when this runs. Each vote has its
  // own callback: two votes for the winner at 10 points bring 20 points each.
  world.after(poll.end - world.now(), () => {
    if (winnerOf(poll) !== candidate) return
    vote.reward = 2 * poll.cost
    credit(world, { userId, coin: 'SCORE', amount: String(vote.reward), note: '投票奖励' })
  })
}
