/*
 * Builds the link and the texts of an invitation. A link is chosen first, which makes sure that it
 * has an spm, and the place is then written into that spm; in a link without one the place would
 * be silently left out.
 */
import { charactersOf } from '@/kavero/utils/filter'
import { withInvitation } from '@/kavero/utils/spm'
import type { DesignatedPosition } from '@/records/invitation'
import type { ShareInfo } from '@/records/share'
import type { UserInfo } from '@/records/user'

/**
 * The first group keeps the name with its ? or &, the second is the value up to the next & or #.
 */
const spmValue = /([?&]spm=)([^&#]*)/

export const linkNote = '好友注册后需要重新生成排位链接，每个链接仅绑定当前排位方式'

/** The server's link, if it names the inviter. One that doesn't would lose the invitation, and gives way to the landing page. */
export function chooseLink(own: Pick<ShareInfo, 'copyLink' | 'query'>, domain: string, inviteUrl = ''): string {
  const link = inviteUrl || own.copyLink
  if (spmValue.test(link)) return link
  const landing = `${domain.replace(/\/$/, '')}/pages/user/share/down?${own.query}`
  console.warn(`the invite link ${link} names no inviter, ${landing} takes its place`)
  return landing
}

export function appendPositionParams(link: string, selected?: Partial<DesignatedPosition>): string {
  // A replacing function puts the value in literally, even if it contains a $.
  return link.replace(spmValue, (_, name: string, spm: string) => name + withInvitation(spm, selected?.inviteCode, selected?.position))
}

export const placeName = ({ nodeName, slotName }: DesignatedPosition): string => `${nodeName} ${slotName}`

export function rankText(selected: DesignatedPosition | undefined, automaticPosition = ''): string {
  if (selected) return placeName(selected)
  return automaticPosition ? `自动滑落（${automaticPosition}）` : '自动滑落·平衡业绩'
}

export function maskName({ nickname, username }: UserInfo): string {
  const name = nickname || username
  if (!name) return '--'
  const characters = charactersOf(name)
  return `${characters.length > 6 ? `${characters.slice(0, 3).join('')}...${characters.slice(-3).join('')}` : name}(昵称)`
}

/**
 * The dots come on top of the limit: "abcdef" with 4 becomes "abcd...".
 */
export const shorten = (link: string, longest: number): string => (link.length > longest ? `${link.slice(0, longest)}...` : link)
