/*
 * Fixed texts for the chat: replies by message kind, by pattern or for anything else, and the
 * small talk that `chatAtLength` repeats.
 */
import type { ContentKind } from '../../../src/records/message.ts'

export const answersByKind: Partial<Record<ContentKind, string>> = {
  image: '拍得真好看[喜欢]',
  voice: '听到啦，我在外面，晚点回你语音',
  video: '哈哈，这个视频我存下了[大笑]',
  file: '文件收到，我看完告诉你',
  card: '好的，我去加一下',
  goods: '这个我也在看，价格挺合适的',
  shop: '这家店不错，改天一起去',
  position: '知道位置了，我这就过去',
}

/**
 * Patterns overlap: '在吗' fits the first and the last, so order matters to whoever takes the first
 * match.
 */
export const answersByWord: [RegExp, string][] = [
  [/你好|在吗|hi|hello/i, '在呢[微笑]'],
  [/谢/, '客气什么[害羞]'],
  [/吃|饭/, '好呀，楼下新开的那家怎么样？'],
  [/[?？吗]$/, '我觉得可以，你定就好'],
]

export const otherAnswers = ['收到[微笑]', '哈哈，有道理[大笑]', '好的，就这么说定了', '真的吗？[惊讶]', '嗯嗯，我记下了']

/** What two old friends have said, again and again. */
export const chatter = [
  '早呀，今天天气真好',
  '是啊，适合出去走走[微笑]',
  '昨天买的橙子到了吗？',
  '到了，特别甜，给你留了几个',
  '晚上一起吃饭？',
  '好，七点老地方见',
  '我在看一本讲城市散步的书，里面说每条街都有自己的脾气。<br/>下次带给你，看完我们照着走一遍。',
  '哈哈哈[大笑][大笑]',
  '快递帮你拿上来了',
  '太感谢啦[喜欢]',
  '周六有空吗',
  '上午要加班，下午都可以',
  '好',
]
