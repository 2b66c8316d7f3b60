/*
 * Stands in index.html itself: asks for what the home tab shows first while the app's own code is still on its way.
 * http.ts takes the answers over.
 */
if (/\/$/.test(location.pathname + location.hash)) {
  // A script inside a page can't import the records.
  interface PageTemplates {
    home?: { type: string; content: { id?: unknown } }[]
  }
  const server = document.currentScript?.dataset.server
  const headers = { 'content-type': 'application/json', platform: 'App' }
  const answers = new Map<string, Promise<{ data?: PageTemplates }>>()
  Object.assign(globalThis, { early: answers })

  const ask = (address: string) => {
    const url = new URL(`${server}/norvic/${address}`, location.href).href
    const answer = fetch(url, { headers }).then(reply => reply.json())
    answers.set(url, answer)
    return answer
  }

  const askForFirstGoods = async () => {
    const template: PageTemplates | undefined = localStorage.template
      ? JSON.parse(localStorage.template)
      : (await ask('index/template')).data
    const sale = template?.home?.find(block => block.type === 'seckill')
    if (sale) await ask(`goods/activity?activity_id=${sale.content.id}&need_buyer=1`)
  }

  // Without an answer the app asks again by itself.
  askForFirstGoods().catch(() => {})
  // What nobody has taken by then is out of date.
  setTimeout(() => answers.clear(), 10_000)
}
