import { $http } from '@/kavero/request'
import { showModal } from '@/runtime/screen/feedback'
import { usePage } from '@/runtime/stack/page-events'

/** `await hasUsesLeft()` comes before every question and drawing. Who has none left is offered the usage cards. */
export function useAiQuota(): () => Promise<boolean> {
  const page = usePage()

  async function offerCards(): Promise<void> {
    const { confirm } = await showModal({ content: '免费条数或会员已过期\n请前去购买服务', confirmText: '立即购买' })
    if (confirm) await page.open('/pages/user/ai/ai')
  }

  return async () => {
    const { code, data } = await $http('user.surplus_num')
    if (code !== 1 || !page.isInFront()) return false
    if (Number(data) === 0) void offerCards()
    return Number(data) !== 0
  }
}
