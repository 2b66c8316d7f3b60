import { $http } from '@/kavero/request'
import type { WechatSession } from '@/records/user'
import { removeStorage, setStorage } from '@/runtime/device/storage'
import { showToast } from '@/runtime/screen/feedback'
import { askWechat } from '@/runtime/stand-ins/wechat'

/** Lets WeChat tell who the person is, and the server do something with that. Nothing when either says no. */
async function useWechat(type: 'login' | 'bind' | 'refresh', loadingText: string): Promise<WechatSession | undefined> {
  const answer = await askWechat()
  if (answer.result === 'unavailable') showToast('当前无法打开微信，请使用其他方式')
  if (answer.result !== 'allowed') return undefined
  const reply = await $http('user.wxOpenPlatformOauthV2', { code: answer.code, type }, loadingText)
  return reply.code === 1 ? reply.data : undefined
}

/** Signs in with the person's WeChat account: the session's token, or an empty text. */
export async function login(): Promise<string> {
  // What an earlier attempt has left must not ask for an invite code now.
  removeStorage('need_bind')
  const session = await useWechat('login', '登录中...')
  if (session?.need_bind) setStorage('need_bind', session.need_bind)
  return session?.token ?? ''
}

/** Ties the person's WeChat account to the signed-in user. */
export async function bind(): Promise<boolean> {
  return Boolean(await useWechat('bind', '绑定中...'))
}

/** Takes over the name and picture of the bound WeChat account: a new token, or an empty text. */
export async function refresh(): Promise<string> {
  return (await useWechat('refresh', '更新中...'))?.token ?? ''
}
