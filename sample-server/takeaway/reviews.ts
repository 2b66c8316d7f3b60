/*
 * Turns stored reviews into the figures and records that guests see. Grades are averages written
 * with one decimal, and they all go through one mean, which decides what a shop without reviews
 * shows. Records for single reviews are built apart from that, with the writer's name kept out
 * when the review is anonymous.
 */
import type { TakeReview, TakeReviewSummary } from '../../src/records/takeaway.ts'
import { faceOf, findUser } from '../people/users.ts'
import { minuteText } from '../time.ts'
import type { World } from '../world.ts'
import type { Level, Restaurant, Review } from './model.ts'
import { takeawayOf } from './state.ts'

/** The latest first. */
export const reviewsOf = (world: World, shop: Restaurant): Review[] =>
  takeawayOf(world)
    .reviews.filter(({ shopId }) => shopId === shop.id)
    .sort((one, other) => other.time - one.time)

/**
 * No values give 5, the full grade, which also avoids dividing by zero.
 */
const mean = (values: number[]): number => (values.length ? values.reduce((sum, value) => sum + value) / values.length : 5)

/**
 * Each review is averaged first, then the reviews, so one with more levels weighs no more than
 * another: levels 4, 5, 4, 5 make 4.5 and count once.
 */
export const gradeOf = (reviews: Review[]): string => mean(reviews.map(({ levels }) => mean(Object.values(levels)))).toFixed(1)

export function summaryOf(reviews: Review[]): TakeReviewSummary {
  // A review that lacks this level adds an empty array, which flatMap drops, so it does not pull
  // the mean down.
  const level = (name: Level): string => mean(reviews.flatMap(({ levels }) => levels[name] ?? [])).toFixed(1)
  const pickups = gradeOf(reviews.filter(({ way }) => way === 'selfetch'))
  // Only an explicit false counts; undefined, as for a pickup, does not. One of 14 displeased
  // gives 100 - 7 = 93.
  const displeased = reviews.filter(({ likesCourier }) => likesCourier === false).length
  return {
    whole: gradeOf(reviews),
    selfetch_stars: pickups,
    selfetch_star: Number(pickups),
    flavor_level: level('flavor'),
    pack_level: level('pack'),
    service_level: level('service'),
    environment_level: level('environment'),
    performance_level: level('performance'),
    delivery: 100 - Math.round((100 * displeased) / Math.max(reviews.length, 1)),
  }
}

export function reviewRecord(world: World, { id, userId, isAnonymous, time, content, images, reply }: Review): TakeReview {
  const writer = isAnonymous ? undefined : findUser(world, userId)
  const user = writer ? { avatar: faceOf(writer), nickname: writer.nickname } : { avatar: '/imgs/base_avatar.png', nickname: '匿名用户' }
  const named = { is_anonymous: Number(isAnonymous), user: [{ ...user, nickname_hide: '匿名用户' }] }
  return { id, ...named, createtime: minuteText(time), content, images, reply_content: reply }
}
