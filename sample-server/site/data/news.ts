export interface News {
  id: number
  title: string
  content: string
}

/** What new users are told first, each once. */
export const welcome: News[] = [
  {
    id: 1,
    title: '欢迎来到 Tovami',
    content:
      '<p>附近的好东西和好朋友，都在这里。</p><p>绑定手机号后，就能领取新人优惠券、参加拼团和签到。</p>',
  },
]
