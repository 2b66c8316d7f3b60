/*
 * Builds the sample comments by arithmetic from the goods' ids alone, so they are the same on
 * every start.
 */
import { avatarOf } from '../goods-records.ts'

const writers = ['小橘子', '江南雨', '阿木', '晚风', '七月', '大可爱妈妈', '老周', '一只猫']
const texts = [
  { level: 5, content: '包装很用心，收到完好无损，比图片上还好看。' },
  { level: 5, content: '第二次回购了，家里人都喜欢，会一直买下去。' },
  { level: 4, content: '整体不错，快递晚了一天，客服态度很好。' },
  { level: 5, content: '性价比高，已经推荐给同事了。' },
  { level: 3, content: '东西还可以，和想象的有一点点差别。' },
  { level: 2, content: '有一处小瑕疵，联系商家后补发了。' },
  { level: 5, content: '发货快，第二天就到了，质量在线！' },
]

/** Up to six for each goods; some have none. */
export const comments = Array.from({ length: 60 }, (_, index) => index + 1).flatMap(goodsId =>
  Array.from({ length: goodsId % 7 }, (_, place) => {
    // Goods 9 gets 9 % 7 = 2 comments, 90 and 91, by writers 1 and 4 with texts 2 and 3. Steps of
    // 3 through 8 writers don't repeat one within six places.
    const writer = (goodsId + place * 3) % writers.length
    return {
      id: goodsId * 10 + place,
      goodsId,
      user: { nickname: writers[writer]!, avatar: avatarOf(`writer-${writer}`) },
      ...texts[(goodsId + place) % texts.length]!,
      createtime: 1750000000 + goodsId * 70_000 - place * 900_000,
      images: [] as string[],
    }
  }),
)
