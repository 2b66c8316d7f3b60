import type { User } from '../people/users.ts'
import { defineState, type World } from '../world.ts'
import { welcome, type News } from './data/news.ts'

/** "user id-news id". Who has been here longer knows the welcome. */
export const readNewsOf = defineState(() => new Set(['7-1', '8-1']))

export const unreadNews = (world: World, user: User): News[] => welcome.filter(({ id }) => !readNewsOf(world).has(`${user.id}-${id}`))
