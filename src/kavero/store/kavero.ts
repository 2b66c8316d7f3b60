import { defineStore } from 'pinia'
import { $http } from '@/kavero/request'
import { together } from '@/kavero/request/together'
import { makeShareInfo } from '@/kavero/utils/spm'
import { readTemplates } from '@/kavero/utils/templates'
import type { AppConfig, PageTemplates } from '@/records/config'
import type { ServerNumber } from '@/records/reply'
import type { ShareInfo } from '@/records/share'
import { getStorage, setStorage } from '@/runtime/device/storage'

/** What the server hands out about the shop. The last state shows until the server answers. */
export const useKaveroStore = defineStore('kavero', {
  state: () => ({
    config: getStorage('config') ?? ({} as AppConfig),
    template: readTemplates(getStorage('template')) ?? {},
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

    /** The shell and the home tab both ask at the start. */
    appInit(): Promise<void> {
      return together('appInit', async () => {
        const reply = await $http('common.init')
        if (reply.code === 1 && reply.data) this.CONFIG(reply.data)
      })
    },
    /** Completes with the templates that hold now: the new ones, or the last ones when none arrived. */
    getTemplate(): Promise<PageTemplates> {
      return together('getTemplate', async () => {
        const reply = await $http('common.template')
        const templates = reply.code === 1 ? readTemplates(reply.data ?? {}) : undefined
        // An empty answer takes nothing away from a shop that had its pages.
        if (templates && Object.keys(templates).length === 0 && this.template.home?.length) return this.template
        if (templates) this.TEMPLATE(templates)
        // Without a usable answer nobody knows better than the last time.
        if (templates || reply.code === 0) this.hasTemplate = Boolean(templates?.home?.length)
        return this.template
      })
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
