/*
 * Keeps each world's comments, seeded from the goods in its shop.
 */
import { defineState } from '../world.ts'
import { seedComments } from './data/comments.ts'
import { shopOf } from './state.ts'

export const commentsOf = defineState(world => seedComments(shopOf(world).goods))
