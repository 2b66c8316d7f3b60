/** The platforms that the server tells apart, in the order of their codes (from 1). */
const platforms = ['H5', 'wxOfficialAccount', 'wxMiniProgram', 'App'] as const

export const $platform = {
  get: (): (typeof platforms)[number] => 'App',
}

export const platformCode = (): number => platforms.indexOf($platform.get()) + 1
