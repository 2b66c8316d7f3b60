import { watchEffect } from 'vue'
import { useUserStore } from '@/kavero/store'
import type { ServerNumber } from '@/records/reply'
import { useLivePage } from '@/runtime/stack/page-events'
import '@/styles/chat-scale.css'

interface ChatScale {
  font_bili?: ServerNumber
  img_bili?: ServerNumber
}

/**
 * Draws the whole page, with its bars and sheets, at the person's chat scale: the `--text-…` tokens follow by themselves,
 * avatars take `calc(88rpx * var(--picture-scale))`. `tried` is a scale that isn't saved yet.
 */
export function useChatScale(tried?: () => ChatScale): void {
  const root = useLivePage().frame!.root
  const user = useUserStore()
  root.dataset.chatScale = ''
  watchEffect(() => {
    const { font_bili, img_bili } = tried?.() ?? user.userData
    root.style.setProperty('--text-scale', String(Number(font_bili) || 1))
    root.style.setProperty('--picture-scale', String(Number(img_bili) || 1))
  })
}
