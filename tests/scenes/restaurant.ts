import { openApp, person, type AppOptions } from '../app'

export const office = (page: string): string => `/pages/user/store/${page}`

/** lisi2024 in the back office of 一碗好面, who has seen its tour. */
export const openOffice = (page: string, options: AppOptions = {}) =>
  openApp(office(page), { signedIn: 'lisi2024', storage: { showInputModal2: 1 }, ...options })

export const owner = () => person('lisi2024')
