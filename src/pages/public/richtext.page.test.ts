/*
 * Feeds rich text from faked `common.richText` replies to the page and measures the outcome in a
 * browser, mostly at widths of 390 and 320. The markup constants hold layouts too wide for a
 * phone, decorations that fit already, and rows whose parts compete for room. A style that repairs
 * one kind can spoil another, so a change to the page's styles has to satisfy these tests
 * together. The pictures are inline SVGs of known size that need no network, except for the one
 * that is missing on purpose.
 */
import { expect, test } from 'vitest'
import { openApp, type App } from '../../../tests/app'

test('an agreement that didn’t arrive can be asked for again', async () => {
  const app = await openApp('/pages/public/richtext?id=1', { replies: { 'common.richText': { code: 0, msg: '系统繁忙' } } })
  await app.sees('重新加载')
  // Withdraws the refusal, so that the retry gets the standard reply.
  await app.reply('common.richText', undefined)
  await app.tap('重新加载')
  await app.sees('您的账号')
})

const words = '本协议是您与平台之间关于使用平台服务所订立的协议，请您仔细阅读并充分理解各条款的内容。'
/**
 * The natural ratio of 790 to 400, or 1.975, is what a scaled picture is compared with further
 * down.
 */
const picture = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="790" height="400"/>')}`
/**
 * Seven cells of 200 pixels make a row of 1400, too wide for either screen, so this table has to
 * scroll.
 */
const cells = (tag: string, text: string) => `<tr>${`<${tag} width="200" style="width: 200px">${text}</${tag}>`.repeat(7)}</tr>`

/** What editors on a computer write. */
const content = [
  `<section style="width: 677px; min-width: 677px !important; height: 24px; overflow: hidden">${words.repeat(3)}</section>`,
  `<div style="width: 790px"><img src="${picture}" style="width: 790px; height: 400px"></div>`,
  `<section style="width: 100%; margin: 0 20px"><span style="white-space: nowrap">${words}</span></section>`,
  `<section style="margin-left: 300px">${words}</section><section style="margin-left: -30px">${words}</section>`,
  `<p style="margin-left: 42pt; text-indent: -21pt">1.${words}</p>`,
  `<div style="position: relative"><p style="position: absolute; left: 400px; width: 300px">${words}</p></div>`,
  `<section style="display: flex"><p style="flex: 0 0 400px">${words}</p><p style="width: 400px; flex-shrink: 0">${words}</p></section>`,
  `<pre>${words}\n${words}</pre><p>https://example.com/${'long'.repeat(50)}</p>`,
  `<table style="width: 600px"><tr><td style="width: 600px"><img src="${picture}"></td></tr></table>`,
  `<table>${cells('th', '个人信息')}${cells('td', words)}</table>`,
].join('')

/** The beginning of each text and picture that the page cuts off; what stands in a table can be scrolled to. */
const cutOff = (app: App) =>
  app.page.locator('.server-html').evaluate(text => {
    // The callback runs inside the browser: it can't use constants of the test, and it returns
    // strings because DOM nodes can't be handed back.
    const page = text.getBoundingClientRect()
    const whole = document.createRange()
    function linesOf(part: Node): DOMRect[] {
      if (part instanceof Element) return [part.getBoundingClientRect()]
      // A text node has no box of its own, so the shared range is laid around it first. The range
      // then yields a rectangle for each line, and a text without any rectangle counts as whole.
      whole.selectNode(part)
      return [...whole.getClientRects()]
    }
    const parts: Node[] = [...text.querySelectorAll('img, table')]
    const words = document.createTreeWalker(text, NodeFilter.SHOW_TEXT)
    // Text in a table is left out because the table scrolls. Pictures in a table stay in the list
    // and are still measured.
    while (words.nextNode()) if (!words.currentNode.parentElement!.closest('table')) parts.push(words.currentNode)
    const isCut = (part: Node): boolean => {
      const box = part.parentElement!
      // Finds text cut off at the bottom: the first section of `content` has a height of 24 pixels
      // and hides what overflows, so its three sentences would be reported if that height stayed
      // in force. The root itself is exempt, and one pixel is allowed for rounding.
      const isHidden = getComputedStyle(box).overflow === 'hidden' && box !== text && box.scrollHeight > box.clientHeight + 1
      return isHidden || linesOf(part).some(({ left, right }) => left < page.left - 1 || right > page.right + 1)
    }
    return parts.filter(isCut).map(part => `${part.nodeName} ${part.textContent?.slice(0, 20)}`)
  })

test.each([390, 320])('a text that was laid out for a computer is whole on a phone %i wide', async width => {
  const reply = { code: 1, data: { title: '用户协议', content } }
  const app = await openApp('/pages/public/richtext?id=1', { screen: { width, height: 844 }, replies: { 'common.richText': reply } })
  await app.sees('用户协议')
  await app.page.locator('.server-html img').first().waitFor()
  expect(await cutOff(app)).toEqual([])
  const [first] = await app.page.locator('.server-html img').all()
  const { width: wide, height: high } = (await first!.boundingBox())!
  // With one decimal, the ratio may differ from 1.975 by less than 0.05, so a picture that is
  // narrowed but keeps its 400 pixels of height fails.
  expect(wide / high).toBeCloseTo(790 / 400, 1)
  const tables = await app.page.locator('.server-html table').evaluateAll(all => all.map(table => table.scrollWidth > table.clientWidth))
  // The table that holds just a picture has to shrink to the page, while the one with seven
  // columns scrolls within itself.
  expect(tables).toEqual([false, true])
})

/** What fits the page, as shops decorate it. */
const decorated = `
  <section style="position: relative"><img src="${picture}" style="width: 100%">
    <p style="position: absolute; top: 40%; width: 100%; text-align: center; color: #fff">春茶上新</p></section>
  <section style="display: flex"><span style="white-space: nowrap">储存方法</span><p style="margin-left: 10px">${words}</p></section>
  <section style="display: flex"><img src="${picture}" style="width: 100px; height: 100px; flex-shrink: 0"><p>${words}</p></section>
  <section style="display: grid; grid-template-columns: repeat(4, 1fr)">${'<b>包邮</b>'.repeat(4)}</section>`

test.each([390, 320])('a decorated text stays as the shop has drawn it on a phone %i wide', async width => {
  const reply = { code: 1, data: { title: '春茶', content: decorated } }
  const app = await openApp('/pages/public/richtext?id=1', { screen: { width, height: 844 }, replies: { 'common.richText': reply } })
  await app.sees('储存方法')
  const box = async (selector: string, place = 0) => (await app.page.locator(`.server-html ${selector}`).nth(place).boundingBox())!
  // The places count matches in document order: the second `img` is the small square one in the
  // third section.
  const [banner, slogan, label, code] = [await box('img'), await box('p'), await box('span'), await box('img', 1)]
  // The slogan has to stay on top of the banner. If its absolute position were dropped, it would
  // slide below the picture and fail the second check.
  expect(slogan.y).toBeGreaterThan(banner.y)
  expect(slogan.y + slogan.height).toBeLessThan(banner.y + banner.height)
  expect(label.width).toBeGreaterThan(50)
  expect([code.width, code.height]).toEqual([100, 100])
  // The fourth `b` is level with the first, so the grid still has its four columns in one row.
  expect((await box('b', 3)).y).toBe((await box('b')).y)
})

const wide = `<img src="${picture}" width="400">`
/**
 * The two cells ask for 750 pixels together, so both have to give way without the value becoming
 * unreadably narrow.
 */
const properties = '<tr><td style="width: 200px">储存方法</td><td style="width: 550px"><b>密封、避光、防潮，开封后请尽快饮用</b></td></tr>'

/** Each with the words that somebody wants to read. */
const columns = `
  <table style="width: 750px">${properties}</table>
  <div style="display: flex">${wide}<b>${words}</b></div>
  <div style="display: flex">${wide}<b style="flex: 1">${words}</b></div>
  <div style="display: flex"><div style="flex: 0 0 240px">${wide}</div><b>${words.repeat(3)}</b></div>
  <div style="display: flex"><div style="font-size: 40px"><i>01</i></div><b>${words.repeat(3)}</b></div>`

test.each([390, 320])('words beside a picture or a property’s name have room on a phone %i wide', async width => {
  const reply = { code: 1, data: { title: '春茶', content: columns } }
  const app = await openApp('/pages/public/richtext?id=1', { screen: { width, height: 844 }, replies: { 'common.richText': reply } })
  await app.sees('储存方法')
  // Rectangles are turned into plain objects, since they have to travel from the browser to the
  // test.
  const boxes = (selector: string) => app.page.locator(selector).evaluateAll(all => all.map(part => part.getBoundingClientRect().toJSON() as DOMRect))
  const [text] = await boxes('.server-html')
  const lines = await boxes('.server-html b')
  // Collects the offenders instead of counting them, so a failure shows their measurements. Each
  // `b` needs at least 100 pixels and must end within the text's right edge.
  expect(lines.filter(line => line.width < 100 || line.right > text!.right)).toEqual([])
  expect((await boxes('.server-html img')).filter(image => image.width < 100)).toEqual([])
  // The long text beside it mustn't squeeze the number until its digits stand on top of each
  // other.
  expect((await boxes('.server-html i'))[0]!.height).toBeLessThan(100)
})

const icon = `<img src="${picture}" width="20">`
/**
 * The words stand in `i`, because each `b` of this content is measured against the right edge.
 */
const dish = (text: string) => `<div style="display: flex"><img src="${picture}" width="300"><i>${text}</i></div>`

/** Each `b` ends at the right edge. */
const priced = `
  <div style="display: flex"><div style="flex: 1">${icon}有机苹果</div><b>¥9</b></div>
  <div style="display: flex; justify-content: space-between"><div>${icon}咖啡豆</div><b>¥1,280.00/盒</b></div>
  <div style="display: flex"><div style="width: 70%">${wide}</div><b style="width: 30%">礼盒装</b></div>
  ${dish('红烧肉')}${dish(words)}
  <p><img src="${picture}" width="300" align="left">${words}</p>`

test.each([390, 320])('prices, columns and pictures stand in line on a phone %i wide', async width => {
  const reply = { code: 1, data: { title: '春茶', content: priced } }
  const app = await openApp('/pages/public/richtext?id=1', { screen: { width, height: 844 }, replies: { 'common.richText': reply } })
  await app.sees('有机苹果')
  const toTheEdge = (all: Element[]) => all.map(part => Math.round(part.parentElement!.getBoundingClientRect().right - part.getBoundingClientRect().right))
  // Measures the gap between each `b` and the right edge of its row, so a price that is pushed out
  // gives a negative number and one that falls short a positive one.
  expect(await app.page.locator('.server-html b').evaluateAll(toTheEdge)).toEqual([0, 0, 0])
  const shareOfRow = (all: Element[]) => all.map(image => (image.clientWidth / image.parentElement!.clientWidth).toFixed(2))
  // The share is the same beside a short name and a long text, so the pictures of successive
  // dishes line up. In a row of 360 pixels, 0.55 makes 198 instead of the 300 that the markup asks
  // for.
  expect(await app.page.locator('.server-html img[width="300"]').evaluateAll(shareOfRow)).toEqual(['0.55', '0.55', '0.55'])
})

test('the words of a missing picture are whole', async () => {
  const content = '<p><img src="/missing.png" alt="采茶"></p>'
  const app = await openApp('/pages/public/richtext?id=1', { replies: { 'common.richText': { code: 1, data: { title: '春茶', content } } } })
  // Polls because the picture has to fail before its alternative words take its place.
  await expect.poll(async () => (await app.page.locator('.server-html img').boundingBox())?.height).toBeGreaterThan(20)
})

const slice = `<img src="${picture}" width="750" height="380">`
const code = `<img src="${picture}" width="120">`

test('a picture that was cut into slices is whole, and all else keeps its distance', async () => {
  // The fixed heights are the trap: a slice scaled to a width of 375 is about 190 high, and a cell
  // that kept its 380 would leave a gap of 190 below it.
  const rows = `<tr><td height="380">${slice}</td></tr>`.repeat(2)
  // Just the first two are slices of one picture. The others have a reason for their distance: a
  // border, spacing between cells, a blank line, small separate pictures or a caption.
  const pairs = {
    cells: `<table border="0" cellpadding="0" cellspacing="0" height="760">${rows}</table>`,
    paragraphs: `<p>${slice}&nbsp;</p><p>${slice}</p>`,
    'lined cells': `<table border="1" cellpadding="0">${rows}</table>`,
    'spaced cells': `<table border="0" cellpadding="0" cellspacing="10">${rows}</table>`,
    'parts with a blank line between them': `<div>${slice}</div><div>&nbsp;</div><div>${slice}</div>`,
    codes: `<p>${code}</p><p>${code}</p>`,
    captions: `<p>${slice}</p><p>春茶</p><p>${slice}</p>`,
  }
  // One section for each pair, in the order of the keys, so that a place in `joined` leads back to
  // its name.
  const content = Object.values(pairs).map(pair => `<section>${pair}</section>`).join('')
  const app = await openApp('/pages/public/richtext?id=1', { replies: { 'common.richText': { code: 1, data: { title: '春茶', content } } } })
  await app.sees('春茶')
  const joined = await app.page.locator('.server-html section').evaluateAll(all =>
    all.map(pair => {
      const [first, second] = [...pair.querySelectorAll('img')].map(image => image.getBoundingClientRect())
      // Less than a pixel counts as joined, since scaled heights are rarely whole numbers.
      return second!.top - first!.bottom < 1
    }),
  )
  expect(Object.keys(pairs).filter((_, place) => joined[place])).toEqual(['cells', 'paragraphs'])
})
