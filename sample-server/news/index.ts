/*
 * Answers requests for news categories, article lists, single articles, common questions and
 * adverts. newsOf gives a world its own copies of the articles with view counts and times, and
 * both the list and the detail answer read them. Opening an article raises its count there, so a
 * later list shows the new number and may label the article as popular.
 */
import { ok, pageOf, refuse, type Answers } from '../answer.ts'
import type { Domain } from '../domain.ts'
import { hash } from '../pictures/paper.ts'
import { hour } from '../time.ts'
import { defineState } from '../world.ts'
import { articles, categories } from './data/articles.ts'
import { questions } from './data/questions.ts'

/**
 * Ages grow with the square of the id: article 1 is 2 hours old, article 3 is 18. The spread makes
 * copies, so counting views leaves the imported articles as they are.
 */
const newsOf = defineState(world =>
  articles.map(article => ({ ...article, views: 120 + (hash(article.title) % 4000), time: world.now() - article.id ** 2 * 2 * hour })),
)

const popularFrom = 3000

const adverts = [
  { image: '/imgs/banner/fresh.png', title: '果园直达 鲜甜到家', path: '/pages/goods/list?keywords=果' },
  { image: '/imgs/banner/digital.png', title: '好声音 值得静下来听', path: '/pages/goods/list?keywords=耳机' },
  { image: '/imgs/banner/home.png', title: '给家一点新鲜感', path: '/pages/goods/list?keywords=杯' },
]

const answers: Answers = {
  'wallet.community_cate': () => ok({ list: categories }),
  'wallet.community_article': ({ fields, world }) => {
    const { data, last_page } = pageOf(newsOf(world).filter(({ categoryId }) => categoryId === fields.number('cate_id')), fields)
    const list = data.map(({ id, title, picture, views, time }) => ({
      id,
      title,
      thumb: picture,
      is_top: Number(id === 1),
      label: Number(views >= popularFrom),
      views,
      add_time: time,
    }))
    return ok({ list, last_page })
  },
  'wallet.article_detail': ({ fields, world }) => {
    const article = newsOf(world).find(({ id }) => id === fields.number('article_id'))
    if (!article) return refuse('资讯不存在')
    // An empty picture path stays an empty string, which leaves the image paragraph out of the
    // content.
    const picture = article.picture && `<p><img src="${article.picture}" width="800" height="800"></p>`
    const content = `<p>${article.lead}</p>${picture}<p>有想法或建议？欢迎在<a href="/pages/public/feedback">意见反馈</a>里告诉我们。</p>`
    // The count goes up before it is sent, so readers find their own visit in it.
    return ok({ title: article.title, views: ++article.views, content })
  },
  'other.faqList': ({ fields }) => ok(pageOf(questions, fields)),
}

/** Articles, the adverts between them, and the questions that people often ask. */
export const news: Domain = {
  answers: [answers],
  controls: { 'news/advert': ({ fields }) => ok(adverts[fields.number('place') % adverts.length]) },
}
