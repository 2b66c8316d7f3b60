import type { AppConfig } from '@/records/config'
import type { ServerNumber } from '@/records/reply'
import type { Invitation, SharedLink, ShareInfo, ShareParams } from '@/records/share'
import { sharedPages } from '@/router/shared-pages'
import { platformCode } from './platform'

/** The texts and the picture of a share; what is empty comes from the shop's configuration. */
export interface ShareOptions {
  title?: string
  desc?: string
  image?: string
  params?: ShareParams
  /** The link to send, where the server has made one. */
  path2?: string
}

/** A digit: letters in its place would be read as an invite code. */
const fromShop = 1

/** A code of digits alone would be read as another field, so its value gets the long layout. */
export function withInvitation(spm: string, inviteCode = '', position?: ServerNumber | null): string {
  const invitation = [encodeURIComponent(inviteCode), String(position ?? '')]
  if (!invitation.some(Boolean)) return spm
  const fields = spm.split('.')
  while (/^\d+$/.test(inviteCode) && fields.length < 6) fields.push('')
  return [...fields, ...invitation].join('.')
}

export function writeShareQuery(params: ShareParams, userId: ServerNumber | undefined): string {
  const { page, pageId, shareId, shop_type, invite_code = '', position } = params
  const fields = [shareId ? 0 : userId || 0, page ?? 1, pageId ?? 0, platformCode()]
  if (shop_type) fields.push(fromShop, shop_type)
  return `spm=${withInvitation(fields.join('.'), invite_code, position)}`
}

/** The invitation in a tracking value: at its end in a long one; in a short one only when a code is there, not a number. */
export function getPositionParams(spm = ''): Invitation {
  const fields = spm.split('.')
  let found: string[] = []
  if (fields.length >= 8) found = fields.slice(6, 8)
  else if (fields.length >= 6 && !/^\d+$/.test(fields[4]!)) found = fields.slice(4, 6)
  const [invite_code, position] = found
  return { ...(invite_code && { invite_code }), ...(position && { position }) }
}

export function getShareQuery(spm: string): SharedLink {
  const [shareUserId, page = '', pageId, platform, from, shop_type] = spm.split('.')
  return {
    shareUserId: shareUserId === '0' ? undefined : shareUserId,
    page: sharedPages[page],
    pageId: pageId === '0' ? undefined : pageId,
    platform,
    from,
    shop_type,
    ...getPositionParams(spm),
  }
}

export function makeShareInfo(options: ShareOptions, config: AppConfig, userId: ServerNumber | undefined): ShareInfo {
  const domain = config.shop?.domain
  const share = config.share
  if (!domain || !share?.title || !share.image) throw new Error('请在商城配置中设置商城域名和分享信息')
  const query = writeShareQuery(options.params ?? {}, userId)
  const copyLink = `${domain}?${query}`
  return {
    title: options.title || share.title,
    desc: options.desc || '',
    image: options.image || share.image,
    path: options.path2 || copyLink,
    copyLink,
    query,
  }
}
