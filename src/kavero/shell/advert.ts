import { reactive } from 'vue'

export const advertTime = 4000

export const advert = reactive({ isOpen: false })

/** The start-up advert lies over the app until its time is up; the person may close it before. */
export function showAdvert(ended: () => void): void {
  advert.isOpen = true
  setTimeout(() => {
    advert.isOpen = false
    ended()
  }, advertTime)
}
