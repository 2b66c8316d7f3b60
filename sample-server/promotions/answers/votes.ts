/*
 * Builds the replies about polls from the state in `../votes.ts` and the shop's goods. Candidates
 * hold no more than a goods id and a count, so titles and pictures are looked up on each call.
 * Whether a poll runs, is announced or is past is never stored; it follows from the world's clock.
 * Voting and the list of own votes need a signed-in user.
 */
import { ok, pageOf, refuse, signedIn, type Answers } from '../../answer.ts'
import { goodsPicture, goodsRecord } from '../../shop/goods-records.ts'
import { anyGoods } from '../../shop/state.ts'
import { timeText } from '../../time.ts'
import type { World } from '../../world.ts'
import { castVote, findCandidate, pollRules, typeOf, votesIn, votesOf, winnerOf, type Candidate, type Poll } from '../votes.ts'

/**
 * Both times stop at 0 instead of turning negative. `num` is the pool of points: 186 + 142 + 97 +
 * 75 votes at 10 points each make 5000.
 */
const standing = (poll: Poll, now: number) => ({
  havebetwn: Math.max(poll.end - now, 0),
  startedbetwn: Math.max(poll.start - now, 0),
  num: votesIn(poll) * poll.cost,
})

/**
 * `activities` is the candidate's own count here, while 'goods.goodlist' uses the same name for
 * the votes of the whole poll.
 */
function candidateRecord(world: World, poll: Poll, { id, goodsId, votes }: Candidate) {
  const goods = anyGoods(world, goodsId)
  return { id, image: goodsPicture(goods), title: goods.title, subtitle: goods.subtitle, gvoteint: poll.cost, activities: votes }
}

export const voteAnswers: Answers = {
  'goods.gvote_lists': ({ fields, world }) => {
    const polls = votesOf(world).polls.filter(poll => typeOf(poll, world.now()) === fields.number('type'))
    const rows = polls.map(poll => ({
      id: poll.id,
      name: poll.name,
      image: `/imgs/promotion/vote${poll.id}.png`,
      views: 3 * votesIn(poll),
      rewar: winnerOf(poll).votes,
      ...standing(poll, world.now()),
    }))
    return ok(pageOf(rows, fields))
  },

  'goods.goodlist': ({ fields, world }) => {
    const poll = votesOf(world).polls.find(({ id }) => id === fields.number('act_id'))
    if (!poll) return refuse('活动不存在')
    // Once a poll is over its candidates are ranked by votes; before that they keep the poll's
    // order. `toSorted` copies, so the shared list stays as it was.
    const isPast = typeOf(poll, world.now()) === 3
    const candidates = isPast ? poll.candidates.toSorted((one, other) => other.votes - one.votes) : poll.candidates
    return ok({
      goods: candidates.map(candidate => candidateRecord(world, poll, candidate)),
      description: pollRules,
      activities: votesIn(poll),
      activetime_text: timeText(poll.start),
      endtime_text: timeText(poll.end),
      ...standing(poll, world.now()),
    })
  },

  'goods.vote_info': ({ fields, world }) => {
    // An id that no poll knows throws `Refused` in `findCandidate`, so both values are present
    // from here on.
    const { poll, candidate } = findCandidate(world, fields.number('id'))
    const { images, content } = goodsRecord(anyGoods(world, candidate.goodsId), world, null)
    return ok({ ...candidateRecord(world, poll, candidate), images_img: images.map(image => ({ image })), content })
  },

  'goods.vote': signedIn(({ fields, world, user }) => {
    // The candidate's id is enough, because it belongs to one poll.
    castVote(world, user.id, fields.number('id'))
    return ok(null, '投票成功')
  }),

  'goods.mylist': signedIn(({ fields, world, user }) => {
    // `cast` is kept with the newest vote first, so the rows need no sorting.
    const own = votesOf(world).cast.filter(({ userId }) => userId === user.id)
    const rows = own.map(({ poll, candidate, time, reward }) => {
      const isRunning = typeOf(poll, world.now()) === 1
      return {
        ...candidateRecord(world, poll, candidate),
        act_id: poll.id,
        goods_id: candidate.id,
        status: isRunning ? 1 : 0,
        rewar_status: isRunning ? 0 : 1,
        is_reward: reward ? 1 : 0,
        reward,
        num: poll.cost,
        createtime: timeText(time),
      }
    })
    return ok(pageOf(rows, fields))
  }),
}
