/*
 * Stands in index.html itself: while the app's own code is still on its way, it fetches the page that a link names and asks
 * for what the first screen shows. http.ts takes the answers over, and page-files.ts the page.
 * scripts/first-download.ts fills in its data attributes.
 */
{
  // A script inside a page can't import the records.
  interface PageTemplates {
    home?: { type: string; content: { id?: unknown } }[]
  }
  const { server, base, fileLists, sharedPages = '{}' } = document.currentScript!.dataset
  const answers = new Map<string, Promise<{ data?: PageTemplates }>>()
  const pages = new Map<string, Promise<unknown>>()
  Object.assign(globalThis, { early: answers, earlyPages: pages })

  const stored = (key: string) => JSON.parse(localStorage[key] ?? 'null')

  /** Word for word as the app will ask, with the same token and fields: http.ts knows the question by them. */
  const ask = (address: string, fields?: object) => {
    const url = new URL(`${server}/norvic/${address}`, location.href).href
    const token = stored('token')
    const headers = { 'content-type': 'application/json', platform: 'App', ...(token && { token }) }
    const question = { method: fields ? 'POST' : 'GET', headers, body: JSON.stringify(fields) }
    const answer = fetch(url, { ...question, signal: AbortSignal.timeout(20_000) }).then(reply => reply.json())
    answers.set(url + JSON.stringify(question), answer)
    return answer
  }

  const askForFirstGoods = async () => {
    const template: PageTemplates | undefined = stored('template') ?? (await ask('index/template')).data
    const sale = template?.home?.find(block => block.type === 'seckill')
    if (sale) await ask(`goods/activity?activity_id=${sale.content.id}&need_buyer=1`)
  }

  const askForShops = () => {
    const { lat, lng } = stored('shop_info')?.location ?? { lat: stored('lat') ?? '', lng: stored('lng') ?? '' }
    return Promise.all([
      ask('Nearmerchants/nearByShop', { lat, lng, range: null, cate_id: 0, page: 1 }),
      ask('Nearmerchants/shopCate', {}),
    ])
  }

  const addFile = async (file: string) => {
    const rel = file.endsWith('.css') ? 'stylesheet' : 'modulepreload'
    const link = document.head.appendChild(Object.assign(document.createElement('link'), { rel, crossOrigin: '', href: base + file }))
    if (rel !== 'stylesheet') return
    await new Promise((onload, onerror) => Object.assign(link, { onload, onerror })).catch(error => {
      // The app asks again only for what it doesn't find here.
      link.remove()
      throw error
    })
  }

  const fetchPage = async (path: string) => {
    const files: string[] = await (await fetch(`${base}${fileLists}${path}.json`)).json()
    await Promise.all(files.map(addFile))
    return import(/* @vite-ignore */ base + files[0]!)
  }

  const prepare = async () => {
    const [route, search = location.search] = (location.hash.slice(1) || location.pathname.slice(base!.length - 1).replace(/(^|\/index\.html)$/, '/')).split('?')
    const query = new URLSearchParams(search)
    const [, code = '', sharedId] = (query.has('is') ? undefined : query.get('spm')?.split('.')) ?? []
    const shared: string | undefined = JSON.parse(sharedPages)[code]
    const [path, id] = shared ? [shared, sharedId] : [route!, query.get('id')]
    if (path.endsWith('/') || path === '/pages/index/index') return askForFirstGoods()
    if (fileLists && /^\/pages\/[\w/-]+$/.test(path)) pages.set(path, fetchPage(path).catch(() => {}))
    if (path === '/pages/user/nearby') return askForShops()
    const isGoods = path === '/pages/goods/detail' && !query.has('type')
    if (isGoods) await ask(`goods/detail?id=${Number(id)}`)
  }

  // Without an answer the app asks again by itself.
  prepare().catch(() => {})
  // What nobody has taken by then is out of date.
  setTimeout(() => answers.clear(), 10_000)
}
