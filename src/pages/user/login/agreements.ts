import type { AppConfig } from '@/records/config'

/** What everybody agrees to who signs in or registers. */
export const commonAgreements = ({ shop }: AppConfig) => [
  { title: '《Tovami服务协议》', id: shop?.user_protocol },
  { title: '《隐私政策》', id: shop?.privacy_protocol },
]
