import { defineStore } from 'pinia'
import { $http } from '@/kavero/request'
import { makeShareInfo } from '@/kavero/utils/spm'
import type { AppConfig, PageTemplates } from '@/records/config'
import type { ServerNumber } from '@/records/reply'
import type { ShareInfo } from '@/records/share'
import { getStorage, setStorage } from '@/runtime/storage'

/** What the server hands out about the shop. The last state shows until the server answers. */
export const useKaveroStore = defineStore('kavero', {
  state: () => ({
    config: getStorage('config') ?? ({} as AppConfig),
    template: getStorage('template') ?? ({} as PageTemplates),
    /** False: the shop has no home page yet. */
    hasTemplate: true,
    shareInfo: {} as Partial<ShareInfo>,
  }),
  actions: {
    CONFIG(config: AppConfig) {
      this.config = config
      setStorage('config', config)
    },
    TEMPLATE(template: PageTemplates) {
      this.template = template
      setStorage('template', template)
    },
    SHARE_INFO(shareInfo: Partial<ShareInfo>) {
      this.shareInfo = shareInfo
    },

    async appInit(): Promise<void> {
      const reply = await $http<AppConfig | null>('common.init')
      if (reply.code === 1 && reply.data) this.CONFIG(reply.data)
    },
    /** Completes with the templates that hold now: the new ones, or the last ones when none arrived. */
    async getTemplate(): Promise<PageTemplates> {
      const reply = await $http<PageTemplates | null>('common.template')
      if (reply.code === 1) this.TEMPLATE(reply.data ?? {})
      // Without an answer nobody knows better than the last time.
      if (reply.code !== -1) this.hasTemplate = reply.code === 1 && Boolean(reply.data?.home?.length)
      return this.template
    },
    getShareInfo(userId?: ServerNumber): void {
      try {
        this.SHARE_INFO(makeShareInfo({}, this.config, userId))
      } catch {
        // The shop has no share texts yet: signing in goes on without them.
      }
    },
  },
})
