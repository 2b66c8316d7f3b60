import { callOutside, hasStandIns, openOutsideSheet } from './stand-ins'

export type WechatAnswer =
  /** The server changes the code, once, into the person's WeChat account. */
  { result: 'allowed'; code: string } | { result: 'refused' | 'unavailable' }

const allowOrRefuse = [
  { answer: 'allow', text: '允许' },
  { answer: 'refuse', text: '拒绝' },
]

/** Opens WeChat and asks the person there to let the app know who they are. */
export async function askWechat(): Promise<WechatAnswer> {
  if (!hasStandIns()) return { result: 'unavailable' }
  const person = await callOutside<{ nickname: string; headimgurl: string }>('wechat/person')
  if (!person) return { result: 'unavailable' }
  const answer = await openOutsideSheet({ app: 'wechat', title: 'Tovami 申请获取你的昵称和头像', person, choices: allowOrRefuse })
  const permission = answer === 'allow' ? await callOutside<{ code: string }>('wechat/allow') : undefined
  return permission ? { result: 'allowed', code: permission.code } : { result: 'refused' }
}

/** The person's number, encrypted by WeChat for the server. */
export interface PhoneGrant {
  encryptedData: string
  iv: string
}

/** Asks the person in WeChat for the number that their account is bound to. */
export async function askWechatForPhone(): Promise<PhoneGrant | 'refused' | 'unavailable'> {
  if (!hasStandIns()) return 'unavailable'
  const answer = await openOutsideSheet({ app: 'wechat', title: 'Tovami 申请获取你的手机号', choices: allowOrRefuse })
  if (answer !== 'allow') return 'refused'
  return (await callOutside<PhoneGrant>('wechat/phone')) ?? 'unavailable'
}

/** A login code, for which the person isn't asked. */
export async function wechatLoginCode(): Promise<string | undefined> {
  return hasStandIns() ? (await callOutside<{ code: string }>('wechat/allow'))?.code : undefined
}

export interface LinkCard {
  href: string
  title: string
  summary: string
  imageUrl: string
}

/** Opens WeChat with a card that the person sends to a chat or puts among their moments. */
export async function shareToWechat(
  scene: 'WXSceneSession' | 'WXSceneTimeline',
  { href, title, summary, imageUrl }: LinkCard,
): Promise<'shared' | 'cancelled' | 'unavailable'> {
  if (!hasStandIns()) return 'unavailable'
  const answer = await openOutsideSheet({
    app: 'wechat',
    person: { nickname: title, headimgurl: imageUrl },
    title: summary,
    note: href,
    choices: [
      { answer: 'send', text: scene === 'WXSceneTimeline' ? '发表到朋友圈' : '发送给朋友' },
      { answer: 'cancel', text: '取消' },
    ],
  })
  return answer === 'send' ? 'shared' : 'cancelled'
}
