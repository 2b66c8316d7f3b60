/*
 * Stands in index.html itself: while the app's own code is still on its way, it fetches the page that a link names and asks
 * for what the first screen shows. http.ts takes the answers over. scripts/first-download.ts fills in its data attributes.
 */
{
  // A script inside a page can't import the records.
  interface PageTemplates {
    home?: { type: string; content: { id?: unknown } }[]
  }
  const { server, pageTable, sharedPages = '{}' } = document.currentScript!.dataset
  const answers = new Map<string, Promise<{ data?: PageTemplates }>>()
  Object.assign(globalThis, { early: answers })

  const ask = (address: string, token?: string) => {
    const url = new URL(`${server}/norvic/${address}`, location.href).href
    const headers = { 'content-type': 'application/json', platform: 'App', ...(token && { token }) }
    const answer = fetch(url, { headers }).then(reply => reply.json())
    answers.set(url, answer)
    return answer
  }

  const stored = (key: string) => JSON.parse(localStorage[key] ?? 'null')

  const askForFirstGoods = async () => {
    const template: PageTemplates | undefined = stored('template') ?? (await ask('index/template')).data
    const sale = template?.home?.find(block => block.type === 'seckill')
    if (sale) await ask(`goods/activity?activity_id=${sale.content.id}&need_buyer=1`)
  }

  const fetchPage = async (path: string) => pageTable && (await import(/* @vite-ignore */ pageTable)).fileOf(path)?.()

  const prepare = async () => {
    const [route, search = location.search] = (location.hash.slice(1) || location.pathname).split('?')
    const query = new URLSearchParams(search)
    const [, code = '', sharedId] = (query.has('is') ? undefined : query.get('spm')?.split('.')) ?? []
    const shared: string | undefined = JSON.parse(sharedPages)[code]
    const [path, id] = shared ? [shared, sharedId] : [route!, query.get('id')]
    if (path.endsWith('/') || path === '/pages/index/index') return askForFirstGoods()
    const isGoods = path === '/pages/goods/detail' && !query.has('type')
    await Promise.all([fetchPage(path), isGoods && ask(`goods/detail?id=${Number(id)}`, stored('token'))])
  }

  // Without an answer the app asks again by itself.
  prepare().catch(() => {})
  // What nobody has taken by then is out of date.
  setTimeout(() => answers.clear(), 10_000)
}
