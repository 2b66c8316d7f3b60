import { hasNetwork } from '../network/network'
import { showScreen } from '../screen/feedback'
import { hasStandIns } from './stand-ins'

/** Why the advertising service has no video. */
export class VideoError extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** One ad unit of the advertising service. Each loaded video plays once. */
export interface RewardedVideo {
  /** Fails with a `VideoError`. */
  load(): Promise<void>
  /** Plays the loaded video, and completes when it is closed: `isEnded` when it was watched to its end. */
  show(): Promise<{ isEnded: boolean }>
  /** The code of the company whose video is loaded. */
  getProvider(): string
  destroy(): void
}

const loadScreen = () => import('./stand-in-video.vue')

/** A browser has no advertising kit: the stand-in shows a few seconds of a film that says what it is. */
export function createRewardedVideo({ adpid }: { adpid: string }): RewardedVideo {
  let screen: Awaited<ReturnType<typeof loadScreen>> | undefined
  return {
    async load() {
      if (!hasStandIns() || !adpid) throw new VideoError(-1, '当前环境暂不支持激励视频')
      screen = hasNetwork() ? await loadScreen().catch(() => undefined) : undefined
      if (!screen) throw new VideoError(-2, '视频加载失败')
    },
    async show() {
      const loaded = screen
      if (!loaded) throw new VideoError(-3, '视频尚未加载')
      screen = undefined
      let isEnded = false
      await showScreen(loaded.default, { onEnded: () => (isEnded = true) })
      return { isEnded }
    },
    getProvider: () => 'sample',
    destroy: () => (screen = undefined),
  }
}
