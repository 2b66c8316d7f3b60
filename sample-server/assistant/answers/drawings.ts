/*
 * Serves drawings: the sizes and styles on offer, lists of works, new orders and single works. The
 * works of a world sit in one list that starts with the showpieces and takes new orders at the
 * front. Records are built afresh on each read, and the image address carries style, size and a
 * hash of the prompt.
 */
import type { Drawing } from '../../../src/records/assistant.ts'
import { ok, pageOf, refuse, signedIn, type Answers } from '../../answer.ts'
import { faceOf, findUser } from '../../people/users.ts'
import { hash } from '../../pictures/paper.ts'
import { day, timeText } from '../../time.ts'
import { defineState, type World } from '../../world.ts'
import { spendUse } from '../accounts.ts'
import { drawSizes, drawStyles } from '../data/offers.ts'

/**
 * In seconds, like world.now(). A work ordered at 1000 is unfinished at 1005 and finished at 1006.
 */
const drawingTime = 6

interface Work {
  id: number
  userId: number
  prompt: string
  style: (typeof drawStyles)[number]
  size: (typeof drawSizes)[number]
  orderedAt: number
  isRecommended?: boolean
}

/**
 * The place in this list decides id, author and style: the third prompt gets id 3, user 103 and
 * the third style. Styles do not wrap around, so there must be no more prompts than drawStyles;
 * the sizes do repeat.
 */
const showpieces = ['雨后的青山', '远山与红日', '黄昏的山谷', '月亮照着的小村', '未来城市的郊外', '糖果色的早晨']

/** The newest first. */
const worksOf = defineState((world): Work[] =>
  showpieces.map((prompt, place) => ({
    id: place + 1,
    userId: 101 + place,
    prompt,
    style: drawStyles[place]!,
    size: drawSizes[place % drawSizes.length]!,
    orderedAt: world.now() - (place + 1) * day,
    isRecommended: true,
  })),
)

function drawingRecord(world: World, { id, userId, prompt, style, size, orderedAt }: Work): Drawing {
  const author = findUser(world, userId)
  // Nothing ever marks a work as finished: it follows from the age at the moment of reading.
  const isFinished = world.now() - orderedAt >= drawingTime
  return {
    id,
    aiimage: isFinished ? `/imgs/artwork/${style.id}-${size.id}/${hash(prompt)}.png` : '',
    title: prompt || '无题',
    avatar: author ? faceOf(author) : '',
    nickname: author?.nickname ?? '',
    style: style.title,
    size: size.title,
    send_time_text: timeText(orderedAt),
    status: Number(isFinished),
  }
}

export const drawingAnswers: Answers = {
  'user.draw_size': () => ok(drawSizes.map(({ id, title }) => ({ id, title }))),
  'user.draw_type': () => ok(drawStyles.map(({ id, title, memo }) => ({ id, title, memo, image: `/imgs/artwork/${id}-1/style${id}.png` }))),
  'user.draw_log': signedIn(({ fields, world, user }) => {
    // Type 2 asks for the caller's own works, any other value for the recommended ones. Ordered
    // works carry no isRecommended, so they are listed for their owner alone.
    const works = worksOf(world).filter(work => (fields.number('type') === 2 ? work.userId === user.id : work.isRecommended))
    return ok([pageOf(works.map(work => drawingRecord(world, work)), fields)])
  }),
  'user.pelio_draw': signedIn(({ fields, world, user }) => {
    const style = drawStyles.find(({ id }) => id === fields.number('style'))
    const size = drawSizes.find(({ id }) => id === fields.number('size'))
    if (!style || !size) return refuse('请选择风格和尺寸')
    const work = { id: world.newId(), userId: user.id, prompt: fields.text('prompt'), style, size, orderedAt: world.now() }
    // After the check of style and size, so a refused form spends nothing, and before the unshift,
    // so a throw leaves no work behind.
    spendUse(world, user.id, work.prompt)
    worksOf(world).unshift(work)
    return ok(work.id)
  }),
  'user.draw_info': signedIn(({ fields, world, user }) => {
    // Another user's ordered work gets the same refusal as an id that does not exist.
    const work = worksOf(world).find(({ id, userId, isRecommended }) => id === fields.number('id') && (isRecommended || userId === user.id))
    return work ? ok(drawingRecord(world, work)) : refuse('作品不存在')
  }),
}
