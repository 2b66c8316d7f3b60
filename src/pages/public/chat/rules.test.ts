/*
 * Checks the chat's pure helpers against literal results, without a page or a server. The cases
 * follow a text from typing to its escaped and linked form, then the add-on's addresses, emoji and
 * cards, and last the merging of history pages, for the add-on and for the assistant. They share
 * no state; `link` only builds the anchor that is expected.
 */
import { expect, it } from 'vitest'
import type { KefuRecordGroup } from '@/records/service'
import { addedRows, msgList } from './assistant/entries'
import { addonAddress, typedAsHtml } from './chat-html'
import { addonAddresses, emojiTable } from './wm/addresses'
import { cardText, readCard, withHistory } from './wm/records'

/**
 * The address has to be given escaped already, since it lands unchanged in both attributes and in
 * the text.
 */
const link = (address: string) => `<a target="_blank" class="link" title="${address}" href="${address}">${address}</a>`

// Markup is escaped before breaks are made: a typed br tag stays text, while a newline becomes a
// real break. A code without a picture, such as [不是], is left as typed. A link ends before a full
// stop or comma of the sentence and before a quote, so the typed onclick can't become an
// attribute.
it.each([
  ['1 < 2 <img src=x onerror="go()">', '1 &lt; 2 &lt;img src=x onerror=&quot;go()&quot;&gt;'],
  ['a<br/>b\nc', 'a&lt;br/&gt;b<br/>c'],
  ['[酷][不是][酷]', '<img class="emoji" src="/c.png" alt="[酷]">[不是]<img class="emoji" src="/c.png" alt="[酷]">'],
  ['见https://a.cn?x=1&y=2#top。', `见${link('https://a.cn?x=1&amp;y=2#top')}。`],
  ['看 https://a.cn/Goods/7?x=1, 好吗', `看 ${link('https://a.cn/Goods/7?x=1')}, 好吗`],
  ['http://a.cn"onclick="go()', `${link('http://a.cn')}&quot;onclick=&quot;go()`],
])('what is typed reaches the agent as it was meant: %s', (typed, html) => {
  expect(typedAsHtml(typed, [{ name: '[酷]', picture: '/c.png' }])).toBe(html)
})

it("a link for the add-on ends where its other clients end it", () => {
  // The third argument replaces the usual pattern for addresses, which would have kept the path,
  // as in the /Goods/7 row above.
  expect(typedAsHtml('https://a.cn/goods', [], addonAddress)).toBe(`${link('https://a.cn')}/goods`)
})

it('the add-on is found with a port, behind TLS, and with a bar in a token', () => {
  const addon = addonAddresses('https://kefu.example.com:8443')
  // The page's port 8443 gives way to `websocket_port`, the switch may be the text '1', and a
  // missing visitor token leaves its parameter empty.
  expect(addon.socket({ wss_switch: '1', websocket_port: 1818 }, { kefu_token: 'a|b' })).toBe(
    'wss://kefu.example.com:1818/?modulename=index&token=a~b&kefu_tourists_token=',
  )
  // A path gets the server in front with a single slash between them; a whole address stays as it
  // is, whatever the case of its scheme.
  expect(['/cards', 'HTTP://other.example.com/cards'].map(addon.whole)).toEqual([
    'https://kefu.example.com:8443/cards',
    'HTTP://other.example.com/cards',
  ])
  expect(addon.resource({ __CDN__: 'https://cdn.example.com' }, '/img/more.png')).toMatch(/^https:\/\/cdn\.example\.com\/assets/)
})

it('a real add-on is offered its own emoji, and never the sample server’s', () => {
  const offered = (setting: string) => addonAddresses('https://kefu.example.com', emojiTable(setting, false)).expressionData
  expect(offered('')).toEqual([])
  // A piece without a bracketed code and an equals sign is skipped, spaces round the sign are
  // allowed, and a path without a leading slash is given one.
  expect(offered('[微笑]=/emoji/1.png, no emoji, [OK] = faces/ok.gif')).toEqual([
    { name: '[微笑]', picture: 'https://kefu.example.com/assets/addons/kefu/img/emoji/1.png' },
    { name: '[OK]', picture: 'https://kefu.example.com/assets/addons/kefu/img/faces/ok.gif' },
  ])
})

it('cards are written and read as the add-on does', () => {
  expect(cardText({ id: 7, subject: '杯子', price: '10.00', number: null! })).toBe('id=7#subject=杯子#price=10.00#number=#')
  // A value ends at the next # or at a second equals sign, so "a.png?w=1" comes back as "a.png?w".
  // A piece without an equals sign, here 电池, is dropped, and the id returns as text.
  expect(readCard('id=7#logo=a.png?w=1#subject=5号#电池#')).toEqual({ id: '7', logo: 'a.png?w', subject: '5号' })
})

it('older pages of the add-on go on top and read downwards', () => {
  const group = (datetime: string, ...ids: number[]): KefuRecordGroup => ({
    datetime,
    data: ids.map(id => ({ id, sender: 'me', message: '', message_type: 0 })),
  })
  const shown = [group('今天', 5, 6)]
  // Records are turned round inside each group, 2, 1 becoming 1, 2, while the groups keep their
  // order. A group whose data is null disappears.
  expect(withHistory(shown, 2, [group('前天', 2, 1), { datetime: '空', data: null! }, group('昨天', 4, 3)])).toEqual([group('前天', 1, 2), group('昨天', 3, 4), ...shown])
  // Page 1 may come as text. It replaces what is shown, and its records aren't turned round.
  expect(withHistory(shown, '1', [group('昨天', 3, 4)])).toEqual([group('昨天', 3, 4)])
  // Two new messages have pushed 5 and 6 on to this page.
  expect(withHistory(shown, 2, [group('昨天', 4, 3), group('今天', 6, 5)])).toEqual([group('昨天', 3, 4), ...shown])
})

// Each letter is one exchange, newest first. What counts is where the end of the known row meets
// the start of the page: "fedc" and "cb" share the c, so only b is added. In the last row b is
// known, yet the whole page is new, because the known row ends in a.
it.each([
  ['nothing new', 'edc', 'ba', 'ba'],
  ['a new question here', 'fedc', 'cb', 'b'],
  ['a new question on another phone', 'edc', 'cba', 'ba'],
  ['more new questions than a page holds', 'hgfedc', 'fe', ''],
  ['a question that was asked before', 'aba', 'cb', 'cb'],
])('an older page of the assistant’s history adds what isn’t known yet: %s', (_name, known, page, added) => {
  const exchanges = (letters: string) => [...letters].map(ask => ({ ask, answer: ask }))
  expect(addedRows(exchanges(known), exchanges(page))).toEqual(exchanges(added))
})

it('an exchange with the assistant shows once, though pages overlap and the history holds it already', () => {
  // The older exchange is listed twice below, as when two pages overlap. History comes newest
  // first, but the list reads oldest first.
  const [second, first] = [{ id: 2, ask: '二', answer: '2' }, { id: 1, ask: '一', answer: '1' }]
  const texts = (mayBeListed: boolean) =>
    msgList([second, first, first], [{ ...second, key: 1, isWaiting: false, mayBeListed }]).slice(1).map(({ data }) => data)
  expect(texts(true)).toEqual(['一', '1', '二', '2'])
  // The same question, asked again.
  expect(texts(false)).toEqual(['一', '1', '二', '2', '二', '2'])
})
