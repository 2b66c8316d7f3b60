import { pause } from '@/runtime/device/pause'
import { createRewardedVideo, VideoError, type RewardedVideo } from '@/runtime/stand-ins/rewarded-video'

/** Only the videos of "csj" go stale. */
const shelfLife = 30 * 60 * 1000
/** With this code the service asks for another try. It gets one after each of these pauses. */
const tryAgain = -5008
const pauses = [500, 1000, 2000]

/** One ad unit, with the video that it holds ready. */
export class RewardedAd {
  isLoad = false
  lastLoadTime = 0
  lastError?: { code: number; errMsg: string }
  private loading?: Promise<boolean>

  constructor(private readonly video: RewardedVideo) {}

  get isLoading(): boolean {
    return this.loading !== undefined
  }

  get isExpired(): boolean {
    return this.lastLoadTime !== 0 && Math.abs(Date.now() - this.lastLoadTime) > shelfLife
  }

  /** Completes with whether a video is ready. Who asks during a load waits for that one. */
  async load(): Promise<boolean> {
    if (this.isLoad && !(this.video.getProvider() === 'csj' && this.isExpired)) return true
    this.loading ??= this.fetchVideo().finally(() => (this.loading = undefined))
    return this.loading
  }

  /** Plays the loaded video. Completes when it is closed; with nothing when it couldn't be played. */
  async show(): Promise<{ isEnded: boolean } | undefined> {
    if (!this.isLoad) return undefined
    this.isLoad = false
    return this.video.show().catch((error: unknown) => void this.failed(error))
  }

  private async fetchVideo(): Promise<boolean> {
    const pausesLeft = [...pauses]
    let retryCount = 0
    this.isLoad = false
    while (!this.isLoad) {
      this.lastError = undefined
      try {
        await this.video.load()
        this.isLoad = true
        this.lastLoadTime = Date.now()
      } catch (error) {
        const isPassing = this.failed(error).code === tryAgain
        if (isPassing ? pausesLeft.length === 0 : retryCount++ > 0) return false
        if (isPassing) await pause(pausesLeft.shift()!)
      }
    }
    return true
  }

  private failed(error: unknown) {
    return (this.lastError = error instanceof VideoError ? { code: error.code, errMsg: error.message } : { code: -1, errMsg: String(error) })
  }
}

const ads = new Map<string, RewardedAd>()

/** Its ads live as long as the app, so a video that was fetched on one visit plays on the next. */
export const rewardedAdManager = {
  get(adpid: string): RewardedAd {
    if (!ads.has(adpid)) ads.set(adpid, new RewardedAd(createRewardedVideo({ adpid })))
    return ads.get(adpid)!
  },

  isBusy: (adpid: string): boolean => ads.get(adpid)?.isLoading ?? false,

  /** Fetches a video before anybody asks for it. */
  load(adpid: string): void {
    if (adpid && !this.isBusy(adpid)) void this.get(adpid).load()
  },

  /** Plays a video once it is there, unless the wish has passed by then. Completes with nothing when none could be played. */
  async show(adpid: string, isWanted: () => boolean): Promise<{ isEnded: boolean } | undefined> {
    if (!adpid) return undefined
    const ad = this.get(adpid)
    await ad.load()
    return isWanted() ? ad.show() : undefined
  },
}
