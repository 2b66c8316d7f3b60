import { IMG_URL } from '@/config'

export interface PayWay {
  value: string
  title: string
}

const icons: Record<string, string> = { bank: 'bank_type', alipay: 'ali_type', wechat: 'wx_type', wallet: 'offline' }

export const payWayIcon = (way: string): string => (icons[way] ? `${IMG_URL}/imgs/wallet/${icons[way]}.png` : '')

const channels: PayWay[] = [
  { value: 'bank', title: '银行卡转账' },
  { value: 'wechat', title: '微信零钱' },
  { value: 'wallet', title: '扫码支付' },
  { value: 'alipay', title: '支付宝支付' },
]

/** The channels that the app pays through by itself. The others are paid outside it. */
export const isProvider = (channel: string): boolean => channel === 'wechat' || channel === 'alipay'

/** The ways of paying in that the app knows and the server accepts. */
export const acceptedChannels = (accepted: object = {}): PayWay[] => channels.filter(({ value }) => Object.keys(accepted).includes(value))

/** The page that edits the user's receiving account of this way, or adds one. */
export function receivingPage(way: string, id: number | string = '') {
  if (way === 'bank') return { path: '/pages/user/card/addCard', query: { id } }
  return { path: '/pages/user/card/detail', query: { type: way === 'alipay' ? 1 : 2, id } }
}
