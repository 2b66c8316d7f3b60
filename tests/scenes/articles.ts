import type { App } from '../app'

/** Replies that make any number of long pages, for tests that are about the way between pages. */
export const articles = {
  'common.richText': ({ id }: Record<string, unknown>) => ({
    code: 1,
    data: { title: `公告${id}`, content: `<p>第${id}篇正文</p>${'<p>…</p>'.repeat(80)}` },
  }),
}

export async function openArticle(app: App, id: number): Promise<void> {
  await app.open(`/pages/public/richtext?id=${id}`)
  await app.sees(`第${id}篇正文`)
}
