import { useUserStore } from '@/kavero/store/user'
import { showModal } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'

/** Answers whether the person has bound a mobile. Who hasn't is offered to. */
export function useBoundMobile(): () => boolean {
  const page = usePage()
  const user = useUserStore()

  async function offerBinding(): Promise<void> {
    const question = { title: '前往绑定手机号', content: '绑定手机号可享受更多活动~', cancelText: '暂不绑定', confirmText: '立即绑定' }
    if ((await showModal(question)).confirm) await page.open('/pages/user/info')
  }

  return () => {
    if (!user.userInfo.mobile) void offerBinding()
    return Boolean(user.userInfo.mobile)
  }
}
