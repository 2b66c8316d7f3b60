import { computed, reactive, ref, watch } from 'vue'
import { useNextStep } from '@/composables/useNextStep'
import { useRecord } from '@/composables/useRecord'
import { $http } from '@/kavero/request'
import { useKaveroStore } from '@/kavero/store'
import { tryShareInfo } from '@/kavero/utils/share'
import type { DesignatedPosition } from '@/records/invitation'
import type { ShareInfo } from '@/records/share'
import { copyText } from '@/runtime/device/device'
import { appendPositionParams, chooseLink } from './invite-link'

/** The invitation as the app itself words it. Undefined while the shop has no address. */
export function plainInvitation(): ShareInfo | undefined {
  const image = useKaveroStore().config.share?.user_poster_bg
  return tryShareInfo({ title: '邀请你加入Tovami商城', desc: '注册后自动绑定邀请关系，一起分享好物赚收益', image, params: { page: 0, pageId: '' } })
}

/** The link of a sheet. It is there at once, and follows the server's answer, which is asked for at each opening. */
export function useInviteLink(isOpen: () => boolean, selected: () => DesignatedPosition | undefined) {
  const kavero = useKaveroStore()
  const next = useNextStep()
  const summary = useRecord(() => $http('user.invite_friend'), { loads: 'byHand' })
  const copied = ref(false)

  const shareInfo = computed(() => {
    const own = plainInvitation()
    if (!own) return undefined
    const link = appendPositionParams(chooseLink(own, kavero.config.shop?.domain ?? '', summary.data?.invite_url), selected())
    return { ...own, path: link, copyLink: link }
  })
  const link = computed(() => shareInfo.value?.path ?? '')

  async function copy(): Promise<void> {
    if (!link.value) return
    copied.value = await copyText(link.value)
    next.say(copied.value ? '链接已复制，去粘贴给好友吧' : '复制失败，请手动复制')
  }

  watch(isOpen, opens => {
    if (!opens) return
    copied.value = false
    void summary.load()
  })

  return reactive({ summary, shareInfo, link, copied, copy })
}

export type InviteLink = ReturnType<typeof useInviteLink>
