import { defineStore } from 'pinia'
import { getStorage } from '@/runtime/device/storage'
import { useCartStore } from './cart'
import { useKaveroStore } from './kavero'
import { useUserStore } from './user'

export { useCartStore, useKaveroStore, useUserStore }

export const useRootStore = defineStore('root', {
  state: () => ({
    /** Received amounts are read aloud. */
    open_music: getStorage('open_music'),
    /** Company payments sound. */
    open_music2: getStorage('open_music2'),
    /** The home tab loads its template again; until then the tab bar holds still. */
    isRefreshing: false,
  }),
  actions: {
    setUsernam(value: boolean) {
      this.open_music = value
    },
    setUsernam2(value: boolean) {
      this.open_music2 = value
    },
    setRefreshing(value: boolean) {
      this.isRefreshing = value
    },
  },
})

/** All stores under the names by which templates reach them. */
export const allStores = () => ({
  root: useRootStore(),
  kavero: useKaveroStore(),
  user: useUserStore(),
  cart: useCartStore(),
})
