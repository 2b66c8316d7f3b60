/*
 * Turns the category tree and the page styles into answers. The list and the detail both send the
 * whole tree; the detail adds the style and swaps the top images for banners.
 */
import { ok, type Answers } from '../../answer.ts'
import { categories, categoryStyles, type Category } from '../data/categories.ts'

interface CategoryRecord {
  id: number
  name: string
  image: string
  children: CategoryRecord[]
}

export const categoryRecord = ({ id, name, drawing, children }: Category): CategoryRecord => ({
  id,
  name,
  image: `/imgs/category/${drawing}.png`,
  children: children.map(categoryRecord),
})

const withBanner = (category: Category): CategoryRecord => ({ ...categoryRecord(category), image: `/imgs/shelf/${category.id}.png` })

/**
 * An id without a style falls back to the first one.
 */
const styleOf = (id: number) => categoryStyles.find(style => style.id === id) ?? categoryStyles[0]!

export const categoryAnswers: Answers = {
  'category.list': () => ok(categories.map(categoryRecord)),
  'category.info': ({ fields }) => ok(styleOf(fields.number('id'))),
  'category.detail': ({ fields }) => ok({ ...styleOf(fields.number('id')), children: categories.map(withBanner) }),
}
