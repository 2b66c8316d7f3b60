/*
 * Runs one edit per row through withinLimits and compares text and caret together. A row gives the
 * limits, the text before the edit, the field as the edit left it before any limit, and the
 * expected outcome. The edit itself isn't passed: withinLimits works it out from the two texts and
 * the caret, so the caret's place in a row helps decide what counts as new.
 */
import { expect, test } from 'vitest'
import { $oninput } from '@/kavero/utils/filter'
import { digitsOf, numberOf, withinLimits, type Limits } from './typing'

/**
 * Without a filter only the length counts, in code points: 好吃😀😀 is full at 4, although its string
 * length is 6.
 */
const short = { maxlength: 4 }
/**
 * Lets two decimals through, so a stored 2.3456 has 2 characters too many. A 7 typed behind it
 * makes that 3, and the edit is refused; a 1 typed in front leaves it at 2, and 12.3456 stands.
 */
const price = { filter: (text: string) => $oninput(text, 2) }

/** "|" is the caret. */
test.each<[string, Limits, string, string, string]>([
  ['a full field takes no more', short, '招牌必点', '招牌新|必点', '招牌|必点'],
  ['a paste is cut, and not what stood behind it', short, '必点', '店长推荐|必点', '店长|必点'],
  ['a paste replaces a full field', short, '招牌必点', '店长推荐菜|', '店长推荐|'],
  ['an emoji is one character', short, '好吃', '好吃😀😀😀|', '好吃😀😀|'],
  ['deleting from an over-long text cuts nothing else', short, '店长推荐必点菜', '店长|荐必点菜', '店长|荐必点菜'],
  ['an over-long text takes no more, and loses nothing', short, '店长推荐必点', '店长新|推荐必点', '店长|推荐必点'],
  ['what replaces an over-long text is limited', short, '店长推荐必点', '招牌菜和汤|', '招牌菜和|'],
  ['a drop with the caret in front of it is limited', short, '招牌', '招牌|必点菜', '招牌|必点'],
  ['gaps in a pasted number take no room', { maxlength: 4, filter: digitsOf }, '', '12 34 5|', '1234|'],
  ['a number has a sign and one point', { filter: numberOf }, '-1.5', '-1.5.-|', '-1.5|'],
  ['a comma of the number pad is the point', { filter: numberOf }, '-1', '-1,|', '-1.|'],
  ['a comma typed into an amount is its point, too', price, '15', '1,|5', '1.|5'],
  ['a refused key leaves the caret', { filter: digitsOf }, '123', '1.|23', '1|23'],
  ['a third decimal stays out', price, '1.25', '1.256|', '1.25|'],
  ['a digit typed among the decimals stays in front of the caret', price, '12.00', '12.8|00', '12.8|0'],
  ['also one that was there already', price, '12.00', '12.0|00', '12.0|0'],
  ['a point typed into a whole number stays in front of the caret', price, '12000', '12.|000', '12.|00'],
  ['a zero in front of a digit leaves the caret', price, '5', '0|5', '|5'],
  ['deleting from a stored price rounds nothing', price, '12.3456', '1|.3456', '1|.3456'],
  ['a stored price takes a digit in front', price, '2.3456', '1|2.3456', '1|2.3456'],
  ['a stored price takes no further decimal', price, '2.3456', '2.34567|', '2.3456|'],
  ['a stored price that has lost digits behind its comma takes others', price, '1,29', '1,295|', '1,295|'],
  ['also a price of millions', price, '1,234,56', '1,234,567|', '1,234,567|'],
  ['a stored price takes no further comma', price, '1,234', '1,234,|', '1,234|'],
  ['nor one of a Chinese keyboard', price, '1,234', '1,234，|', '1,234|'],
  ['a stored range takes no letter', { filter: digitsOf }, '30-50', '30-50a|', '30-50|'],
  ['what replaces a stored range is filtered', { filter: digitsOf }, '30-50', 'a|', '|'],
])('%s', (_, limits, before, typed, expected) => {
  // A marked text needs exactly one "|": without it indexOf gives -1, and replace takes out just
  // the first.
  const { text, caret } = withinLimits(before, { text: typed.replace('|', ''), caret: typed.indexOf('|') }, limits)
  expect(`${text.slice(0, caret)}|${text.slice(caret)}`).toBe(expected)
})
