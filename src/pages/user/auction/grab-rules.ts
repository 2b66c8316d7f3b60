import type { AuctionItem } from '@/records/rewards'

export const canBeGrabbed = ({ is_lock, status }: AuctionItem): boolean => is_lock === 0 && status === 1

/** Why an item is greyed. One that somebody else is about to pay for says nothing. */
export function whyGreyed({ status, is_start }: AuctionItem): string {
  if (status === 2) return '该拍品已被拍下，请选择其他拍品哦~'
  return is_start === 0 ? '抢拍时间还未开始!' : ''
}
