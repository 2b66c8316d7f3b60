import type { ReceiveDetail } from '@/records/chat-money'

const expired = -2

/** The line above the shares of a red packet between two people … */
export function headingOfTwo({ envelope, coin_name }: ReceiveDetail): string {
  const { status, receive_count, total_count, receive_amount, total_amount } = envelope
  const total = `${total_amount}${coin_name}`
  if (Number(receive_count) > 0) return `${receive_count}个红包共${total}`
  if (Number(status) === expired) return `该红包已过期，领取${receive_count}/${total_count}个，共${receive_amount}/${total}`
  return Number(status) === 0 ? `红包金额${total},等待对方领取` : ''
}

/** … and of any other. */
export const headingOfMany = ({ envelope }: ReceiveDetail): string =>
  envelope.receive_end_note || `领取${envelope.receive_count}/${envelope.total_count}个`
