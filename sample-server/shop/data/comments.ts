/*
 * Makes sample comments for goods by calculation alone, without chance, so the same goods get the
 * same comments each time. Writers, texts and times all follow from the goods id and the comment's
 * place.
 */
import { avatarOf } from '../../people/users.ts'
import { goodsPicture } from '../goods-records.ts'
import type { Goods } from './goods.ts'

interface Comment {
  /**
   * Goods id times 100 plus place, unique while goods have at most 100 comments.
   */
  id: number
  goodsId: number
  user: { nickname: string; avatar: string }
  level: number
  content: string
  /** Unix seconds. */
  createtime: number
  images: string[]
}

const writers = ['小橘子', '江南雨', '阿木', '晚风', '七月', '大可爱妈妈', '老周', '一只猫']
const texts = [
  { level: 5, content: '包装很用心，收到完好无损，比图片上还好看。', views: ['-2', '-3'] },
  { level: 5, content: '第二次回购了，家里人都喜欢，会一直买下去。' },
  { level: 4, content: '整体不错，快递晚了一天，客服态度很好。' },
  { level: 5, content: '性价比高，已经推荐给同事了。', views: ['-4'] },
  { level: 3, content: '东西还可以，和想象的有一点点差别。' },
  { level: 2, content: '有一处小瑕疵，联系商家后补发了。' },
  { level: 5, content: '发货快，第二天就到了，质量在线！' },
]

/** Up to six for each goods, the newest first; some have none. One goods is talked about a lot. */
export const seedComments = (allGoods: Goods[]): Comment[] =>
  allGoods.flatMap(goods =>
    Array.from({ length: goods.id === 12 ? 36 : goods.id % 7 }, (_, place) => {
      // Goods 9 has 9 % 7 = 2 comments: writers 1 and 4, texts 2 and 3. Step 3 and the 8 writers
      // share no factor, so a writer returns only after eight comments.
      const writer = (goods.id + place * 3) % writers.length
      const { level, content, views = [] } = texts[(goods.id + place) % texts.length]!
      return {
        id: goods.id * 100 + place,
        goodsId: goods.id,
        user: { nickname: writers[writer]!, avatar: avatarOf(`writer-${writer}`) },
        level,
        content,
        createtime: 1750000000 + goods.id * 70_000 - place * 900_000,
        images: views.map(view => goodsPicture(goods, view)),
      }
    }),
  )
