/*
 * Turns the address of a picture into SVG text by trying one source after another until one
 * answers. Addresses under /assets/ go to the emoji, then to the icons, and end at a coloured
 * panel. Others go to the tables of the domains and folders, then to the pictures of one kind, the
 * icons and at last a general photo.
 */
import type { Domain } from '../domain.ts'
import { drawEmpty } from './empty.ts'
import { drawIcon } from './icons.ts'
import { drawEmoji } from './emoji.ts'
import { drawings } from './drawings.ts'
import { drawAvatar, drawNobody, drawStanding } from './people.ts'
import { drawPoster } from './posters.ts'
import { drawAdvert, drawBanner, drawButton, drawLogo, drawPanel, drawPhoto, drawTag, drawUpright } from './scenery.ts'

/** Pictures below /imgs/ that are one of a kind. */
const single: Record<string, () => string> = {
  base_avatar: drawNobody,
  'chat/default-chat-avatar': drawNobody,
  'chat/share_chat': () => drawPoster('share'),
  'chat/share_lucky': () => drawPanel('#d8231f', '#f8a03f'),
  'public/logos': () => drawLogo('tovami'),
  '/goods/goods_hot_tag': () => drawButton('热卖'),
  'public/no': () => drawButton('领取'),
  'public/sign_bg': () => drawPanel('#ff7a5c', '#ffd2b0', 500),
  'public/ma_bg': () => drawPoster('card'),
  'title/hot': () => drawPanel('#ffd3bd', '#fff0e2', 94),
  'public/se_title': () => drawPanel('#f2250d', '#ff8a4c', 240),
}

/**
 * Looked up by the last part of an /assets/ path. `bg1` must stay, as it also serves names that
 * have no entry.
 */
const panels: Record<string, [from: string, to: string]> = {
  walletBg: ['#f2250d', '#ff9a5c'],
  bg_huiyuan: ['#fff3d6', '#f8d99a'],
  tuangouBg: ['#c53d00', '#d96a0a'],
  'vip-head-bg': ['#5f30d7', '#7c4fe0'],
  voteBg: ['#d81e0f', '#e04a1a'],
  bg1: ['#d81e0f', '#e04a1a'],
}

/** Each folder draws its pictures by name. */
const folders: Record<string, (name: string, file: string) => string | undefined> = {
  avatar: drawAvatar,
  upright: name => (Object.hasOwn(drawings, name) ? drawUpright : drawStanding)(name),
  banner: drawBanner,
  advert: drawAdvert,
  poster: drawPoster,
  logo: drawLogo,
  tag: drawTag,
  empty: drawEmpty,
}

/** The picture of an address below /imgs/ or /assets/; nothing for sounds, other files, and pictures that somebody has deleted. */
export function drawPicture(address: string, domains: Domain[]): string | undefined {
  if (!/\.(png|jpe?g|gif|webp|svg)$/i.test(address) || address.startsWith('/imgs/lost/')) return undefined
  // The tables are asked with what is left after this cut. It takes one slash after imgs, so
  // '/imgs//goods/goods_hot_tag.png' keeps its second one and becomes '/goods/goods_hot_tag', the
  // key in `single`.
  const path = address.replace(/^\/(imgs|assets\/addons)\//, '').replace(/\.\w+$/, '')
  const [folder = '', name = '', file = ''] = path.split('/')
  if (address.startsWith('/assets/')) {
    const last = path.slice(path.lastIndexOf('/') + 1)
    return drawEmoji(last) ?? drawIcon(path) ?? drawPanel(...(panels[last] ?? panels.bg1!))
  }
  // Domains stand before the folders, so a domain's picture wins where both know the folder.
  // `hasOwn` keeps inherited names such as 'constructor' from passing for a folder.
  const drawn = [...domains.map(({ pictures }) => pictures ?? {}), folders]
    .map(table => (Object.hasOwn(table, folder) ? table[folder]!(name, file) : undefined))
    .find(Boolean)
  return drawn ?? (Object.hasOwn(single, path) ? single[path]!() : undefined) ?? drawIcon(path) ?? drawPhoto(path)
}
