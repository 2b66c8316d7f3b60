/*
 * Feeds deliveredLines pairs of type and content and compares the lines that come back. Rows whose
 * content can't be read as name and value pairs expect that content back unchanged, as a single
 * line.
 */
import { expect, test } from 'vitest'
import { deliveredLines } from './delivered-lines'

test.each([
  ['params', '[{"name":"卡号","value":"88"},{"name":"密码","value":7}]', ['卡号：88', '密码：7']],
  ['params', '卡号 88', ['卡号 88']],
  ['params', '{"name":"卡号"}', ['{"name":"卡号"}']],
  ['params', '[null]', ['[null]']],
  ['text', '[{"name":"a","value":"b"}]', ['[{"name":"a","value":"b"}]']],
  [undefined, '卡号 88', []],
])('a buyer reads what was delivered as %s: %s', (autosend_type, autosend_content, lines) => {
  expect(deliveredLines({ autosend_type, autosend_content })).toEqual(lines)
})
