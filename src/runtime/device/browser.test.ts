/*
 * Checks `browserFacts` with three user agents; iPhones and Macs both say "Mac OS X", so the last
 * row proves that this alone doesn't make an iOS phone.
 */
import { expect, test } from 'vitest'
import { browserFacts } from './browser'

test.each([
  ['Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) MicroMessenger/8.0', { isIos: true, isAndroid: false, isWechat: true }],
  ['Mozilla/5.0 (Linux; Android 14) Mobile', { isIos: false, isAndroid: true, isWechat: false }],
  ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)', { isIos: false, isAndroid: false, isWechat: false }],
])('each phone is offered its own download: %s', (agent, facts) => {
  expect(browserFacts(agent)).toEqual(facts)
})
