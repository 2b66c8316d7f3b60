/*
 * Checks the pure rules of a conversation without mounting a component: the order and merging of
 * the timeline, its blocks, uuids and time labels, the long-press menu, the wording of money
 * notices and the path of a forwarded message. The timeline tests send entries through several
 * arrivals and compare only the final list of texts. The tables hold one situation a row, with the
 * expected result last. No test waits for a timer or reaches the server.
 */
import { expect, test } from 'vitest'
import type { SystemV2Content } from '@/records/message'
import { inBlocks } from './blocks'
import { isOldEnough, newUuid, type ChatEntry, type Content } from './entries'
import { forwardedContent, forwardProblem, forwardRecordOf, readForwards } from './forwarding'
import { menuOf } from './menu'
import { noticeLines } from './notices'
import { createTimeline } from './timeline'

/**
 * Without an order the entry counts as not yet placed by the server. Since msg defaults to the
 * uuid, the expected lists below can name entries by their uuid.
 */
const entry = (uuid: string, order?: number, more: object = {}): ChatEntry =>
  ({ type: 'text', msg: uuid, uuid, order, isMine: false, isDeleted: false, senderId: '8', face: '', name: '', ...more }) as ChatEntry

// The orders end as old 1, picture 2, missed 3, mine 4 and later 6. The unsent entry has none, so
// it borrows rank 4 from mine, which it follows. The last merge brings later as text again, and it
// must stay recalled. The closing merge also draws at once, whereas an add may wait for the
// drawing pause.
test('messages stand once and where the history has them, however they arrive', () => {
  const timeline = createTimeline()
  timeline.add(entry('mine'))
  timeline.add(entry('unsent'))
  timeline.merge([entry('old', 1), entry('picture', 2, { type: 'image', msg: '' })])
  timeline.add(entry('later', 6))
  timeline.add(entry('mine', 4))
  timeline.add(entry('picture', 2, { type: 'image', msg: 'filled' }))
  timeline.merge([entry('missed', 3), entry('mine', 4), entry('later', 6, { type: 'system', msg: 'recalled' })])
  timeline.merge([entry('later', 6)])
  expect(timeline.entries.value.map(({ msg }) => msg)).toEqual(['old', 'filled', 'missed', 'mine', 'unsent', 'recalled'])
})

// Clearing must empty the timeline's working list as well as the drawn one, or the next add would
// draw the old entry again.
test('a cleared history does not come back with the next message', () => {
  const timeline = createTimeline()
  timeline.merge([entry('old', 1)])
  timeline.clear()
  timeline.add(entry('new', 2))
  expect(timeline.entries.value.map(({ msg }) => msg)).toEqual(['new'])
})

test('an older page and a new message leave the blocks between them untouched', () => {
  // The upper end is left out: range(50, 100) ends with 99.
  const range = (from: number, to: number): number[] => Array.from({ length: to - from }, (_, place) => from + place)
  const before = inBlocks(range(50, 100))
  const after = inBlocks(range(0, 101), before)
  // A row minus its block's start minus its place in the block is 0 only if start is the index of
  // the block's first row, here for all 101 rows.
  expect(after.flatMap(({ rows, start }) => rows.map((row, place) => row - start - place))).toEqual(Array(101).fill(0))
  // Blocks are compared by the identity of their rows array. Fifty older rows come in front and
  // row 100 at the end, so only the last former block may be replaced.
  expect(before.filter(({ rows }) => !after.some(block => block.rows === rows))).toEqual([before.at(-1)])
})

test('messages of one millisecond never share a uuid', () => {
  // A set drops duplicates, so its size falls below 2000 as soon as two calls in a row give the
  // same uuid.
  expect(new Set(Array.from({ length: 2000 }, () => newUuid(31, 8))).size).toBe(2000)
})

// The clock stands exactly 300 seconds after the first two dates, one in seconds and one in
// milliseconds, and that gap is just enough. One second less isn't, and neither is a missing date.
test.each([
  [1_700_000_000, true],
  [1_700_000_000_000, true],
  [1_700_000_001, false],
  [undefined, false],
])('a time label is due for the date %s: %s', (date, isDue) => {
  expect(isOldEnough(date, 1_700_000_300_000)).toBe(isDue)
})

test.each([
  ['voice', false, { isGroup: false }, 'share many'],
  ['voice', false, { isGroup: true }, ''],
  ['voice', false, { isGroup: true, isInCharge: true }, 'che share many'],
  ['image', true, {}, 'che share many'],
  ['image', true, { progress: 'sending' }, ''],
  ['voice', true, { progress: 'sending' }, ''],
  ['voice', true, { isGroup: true, progress: 'sending' }, 'che share many'],
  ['text', true, { progress: 'sending' }, 'copy che share many'],
  ['image', true, { progress: 'failed' }, 'many'],
  ['text', true, { progress: 'failed' }, 'copy share many'],
  ['envelope', true, {}, ''],
  ['position', false, {}, ''],
] as const)('a long press on a %s (own: %s, %o) offers "%s"', (type, isMine, situation, offered) => {
  // The joined string also fixes the order of the actions, and an empty one means that no menu
  // opens.
  expect(menuOf({ type, isMine }, { isGroup: false, isInCharge: false, ...situation }).join(' ')).toBe(offered)
})

// The status is 1 in all rows, yet the words about an emptied packet appear only where user 7 is
// the sender and the chat is a group. The fifth row concerns two others, so it reads as nothing.
test.each([
  ['envelope', 7, 8, false, '乙领取了你的红包'],
  ['envelope', 8, 7, true, '你领取了甲的红包'],
  ['envelope', 7, 8, true, '乙领取了你的红包,你的红包已被领完'],
  ['envelope', 7, 7, true, '你领取了自己的红包,你的红包已被领完'],
  ['envelope', 8, 9, true, ''],
  ['transfer', 8, 7, false, '您有一笔待接收的转账'],
  ['transfer', 7, 8, false, ''],
] as const)('user 7 reads the %s notice from %i to %i (group: %s) as "%s"', (type, send_user, get_user, isGroup, text) => {
  const notice: SystemV2Content = { type, send_user, get_user, send_user_name: '甲', get_user_name: '乙', status: 1 }
  expect(noticeLines(notice, '7', isGroup).map(({ before, link, after }) => before + link + after).join()).toBe(text)
})

const video = { content: 'v.mp4', width: 4, height: 3 }
const goods = { id: 1, title: '苹果', price: '1.00', image: 'a.png' }

// A single record travels as itself, several under numbered keys, and both pass through JSON as in
// a page query. The form decides the content: a lone video shrinks to its address, while one in a
// bundle keeps its width and height.
test.each([
  ['video', video, true, 'v.mp4'],
  ['video', video, false, video],
  ['voice', { url: 'a.mp3', length: 3 }, true, '语音消息'],
  ['goods', { ...goods, goods_type: 2 }, false, goods],
  ['card', { id: 9, nickname: '王五' }, true, 9],
  ['file', { content: 'f.pdf', title: 'f', size: 1 }, true, 'f.pdf'],
])('a forwarded %s carries what the server needs', (type, msg, isSingle, content) => {
  const record = forwardRecordOf({ type, msg } as Content, '31')
  const read = readForwards({ query: JSON.stringify(isSingle ? record : { 0: record }) })
  expect(read.records.map(each => forwardedContent(each, read.isSingle))).toEqual([content])
})

test('money is never forwarded, not even by a link to the forwarding page', () => {
  expect(forwardProblem({ type: 'envelope', msg: {} } as Content)).not.toBe('')
  // This query never went through forwardProblem, so readForwards has to drop the transfer by
  // itself.
  expect(readForwards({ type: 'transfer', content: {}, list_id: 31 }).records).toEqual([])
})
