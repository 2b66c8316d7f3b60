import { ok, refuse, signedIn, type Answers } from '../../answer.ts'
import { welcome } from '../data/news.ts'
import { readNewsOf, unreadNews } from '../news.ts'

export const newsAnswers: Answers = {
  // What a pop-up on the home tab tells, until it was read.
  'common.pop_list': signedIn(({ world, user }) => ok({ list: unreadNews(world, user) })),
  'common.pop_detail': signedIn(({ fields, world, user }) => {
    const news = welcome.find(({ id }) => id === fields.number('id'))
    if (!news) return refuse('消息不存在')
    readNewsOf(world).add(`${user.id}-${news.id}`)
    return ok(news)
  }),
}
