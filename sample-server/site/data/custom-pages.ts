/*
 * Holds the pages that can be fetched by id, each a name and a list of blocks in the shape of the
 * page templates. Menu entries and tabs are derived from the shop's categories when the module
 * loads. Page 2 exists but has no blocks, which differs from an unknown id.
 */
import type { TemplateBlock } from '../../../src/records/template.ts'
import { categories, categoryStyles } from '../../shop/data/categories.ts'

/**
 * Matched to categoryStyles by place, so both need the same order and each style needs a picture
 * here.
 */
const styleSigns = ['/imgs/icon/all.png', '/imgs/category/lamp.png', '/imgs/category/handbag.png', '/imgs/category/milk.png']

/** Pages that the shop's owner has put together, by their ids. */
export const customPages: Record<number, { name: string; template: TemplateBlock[] } | undefined> = {
  1: {
    name: '给家一点新鲜感',
    template: [
      {
        id: 21,
        type: 'banner',
        content: { x: 24, y: 0, radius: 16, height: 260, list: [{ image: '/imgs/banner/home.png', path: '/pages/goods/list?id=4' }] },
      },
      {
        id: 22,
        type: 'menu',
        content: {
          style: 4,
          list: categoryStyles.map(({ id, name }, place) => ({ name, image: styleSigns[place]!, path: `/pages/index/category?id=${id}` })),
        },
      },
      { id: 23, type: 'title-block', content: { name: '本周精选', image: '/imgs/title/hot.png', color: '#8a3b1c' } },
      { id: 24, type: 'goods-list', content: { ids: '27,28' } },
      { id: 25, type: 'category-tabs', content: { style: 2, category_arr: categories.slice(3, 6).map(({ id, name }) => ({ id, name })) } },
    ],
  },
  2: { name: '新品预告', template: [] },
}
