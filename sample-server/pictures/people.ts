/*
 * Draws people from nothing but a name, so the same name gives the same face again. Hashes of the
 * name pick hair, skin, clothes and ground from short lists, and the shapes are stacked into one
 * picture. The standing figure sets that face on a longer body, and a figure without features
 * serves those who have no picture.
 */
import { choose, hash, svg } from './paper.ts'

/**
 * The place in these lists is a hash modulo their length, so adding, removing or moving an entry
 * gives existing names another look.
 */
const grounds = ['#ffd9c9', '#cfe6f7', '#d6eed9', '#e3d9f6', '#fde8b5', '#f9d3dc']
const skins = ['#ffe0c4', '#fbd0ac', '#f0bd92']
const hairs = ['#3a2c2a', '#5b3a29', '#2d3142', '#7a4e35']
const clothes = ['#f2684a', '#4f8fd9', '#3fa57c', '#8a6bd1', '#f0a63a', '#4a5470']

/** Behind the head, and over it. */
const hairstyles = [
  ['', '<path d="M30 46c-4-28 44-32 42 0-4-8-8-12-12-14-10 6-22 4-26 4-2 3-3 6-4 10z"/>'],
  ['<path d="M27 78c-6-56 52-56 46 0z"/>', '<path d="M31 48c-2-26 40-28 39 0-6-2-14-8-18-16-4 8-14 14-21 16z"/>'],
  ['<circle cx="50" cy="16" r="10"/>', '<path d="M30 46c-2-30 42-30 40 0-4-10-10-14-20-14s-16 4-20 14z"/>'],
  ['<path d="M28 62c-6-46 50-46 44 0z"/>', '<path d="M30 46c0-26 40-26 40 0-8 0-28-2-32-8-2 4-4 6-8 8z"/>'],
  ['', '<path d="M30 42c-4-24 20-26 26-20 12-2 18 10 14 22-4-6-8-8-12-8-10 2-20 0-24-2-2 2-3 4-4 8z"/>'],
]

export function drawAvatar(name: string): string {
  // The words before the name give hair and its colour hashes of their own. Ground, skin and
  // clothes share the bare name, so grounds and clothes, six each, go in pairs: a remainder of 4
  // gives '#fde8b5' with '#f0a63a', and 4 % 3 = 1 the skin '#fbd0ac'.
  const [behind, over] = choose(hairstyles, `hair ${name}`)
  const skin = choose(skins, name)
  const hair = choose(hairs, `colour ${name}`)
  const glasses =
    hash(`glasses ${name}`) % 4 === 0
      ? '<g fill="none" stroke="#4a4a55" stroke-width="1.6"><circle cx="42" cy="49" r="5.5"/><circle cx="58" cy="49" r="5.5"/><path d="M47.5 49h5"/></g>'
      : ''
  // Later shapes cover earlier ones, so the hair behind must come first and the hair over the head
  // after the face.
  return svg(
    100,
    100,
    `<rect width="100" height="100" fill="${choose(grounds, name)}"/><g fill="${hair}">${behind}</g><path d="M18 104c0-22 14-30 32-30s32 8 32 30z" fill="${choose(clothes, name)}"/><path d="M42 62h16v14q-8 8-16 0z" fill="${skin}"/><ellipse cx="50" cy="48" rx="19" ry="21" fill="${skin}"/><g fill="${hair}">${over}</g><circle cx="42" cy="49" r="2.2" fill="#33292b"/><circle cx="58" cy="49" r="2.2" fill="#33292b"/><path d="M44 58q6 5 12 0" stroke="#b5563f" stroke-width="2" stroke-linecap="round" fill="none"/><g fill="#f58f7c" opacity=".4"><circle cx="37" cy="55" r="3.5"/><circle cx="63" cy="55" r="3.5"/></g>${glasses}`,
    200,
  )
}

/** A photo taken upright: the face is in its upper half. */
export function drawStanding(name: string): string {
  const ground = `<rect width="100" height="160" fill="${choose(grounds, name)}"/>`
  const body = `<path d="M18 118h64v42H18z" fill="${choose(clothes, name)}"/>`
  // The avatar calls itself 200 wide, so the inner view is 200 too and shrinks it to 100, from y
  // 20 to 120. Its ground and clothes come from the same name and run on into the ones drawn here;
  // the body starts at 118, so no gap shows.
  return svg(100, 160, `${ground}${body}<svg y="20" width="100" height="100" viewBox="0 0 200 200">${drawAvatar(name)}</svg>`, 400)
}

/** For somebody who has chosen no picture. */
export function drawNobody(): string {
  return svg(
    100,
    100,
    '<rect width="100" height="100" fill="#f3ece8"/><g fill="#d9cbc4"><circle cx="50" cy="40" r="18"/><path d="M16 104c0-26 14-38 34-38s34 12 34 38z"/></g>',
    200,
  )
}
