import type { SystemV2Content } from '@/records/message'
import { isOn } from '@/records/reply'

/** The link leads to the red packet or the transfer. */
export interface NoticeLine {
  before: string
  link: '红包' | '转账'
  after: string
}

/** A notice of money in the words for this reader. Who has no part in it reads nothing. */
export function noticeLines(notice: SystemV2Content, readerId: string, isGroup: boolean): NoticeLine[] {
  const [isSender, isTaker] = [String(notice.send_user) === readerId, String(notice.get_user) === readerId]
  if (notice.type === 'transfer') return isTaker ? [{ before: '您有一笔待接收的', link: '转账', after: '' }] : []
  if (notice.type !== 'envelope') return []
  const after = isGroup && isOn(notice.status) ? ',你的红包已被领完' : ''
  if (isGroup && isSender && isTaker) return [{ before: '你领取了自己的', link: '红包', after }]
  const lines: NoticeLine[] = []
  if (isSender) lines.push({ before: `${notice.get_user_name}领取了你的`, link: '红包', after })
  if (isTaker) lines.push({ before: `你领取了${notice.send_user_name}的`, link: '红包', after: '' })
  return lines
}
