export interface BrowserFacts {
  isIos: boolean
  isAndroid: boolean
  /** WeChat's own browser neither opens other apps nor downloads them. */
  isWechat: boolean
}

export function browserFacts(agent = navigator.userAgent): BrowserFacts {
  return {
    isIos: /\(i[^;]+;( U;)? CPU.+Mac OS X/.test(agent),
    isAndroid: /Android|Linux/.test(agent),
    isWechat: /micromessenger/i.test(agent),
  }
}

/** Starts the installed app at one of its pages. Without the app nothing happens. */
export function openInstalledApp(route: string): void {
  location.href = `test://path=${route}`
}
