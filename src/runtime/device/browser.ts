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

/** Another site that shows the app in a frame could lay it, see-through, beneath the finger of somebody who means its own buttons. */
export function isInForeignFrame(): boolean {
  try {
    for (let view: Window = window; view !== view.parent; view = view.parent) {
      if (view.parent.location.origin !== location.origin) return true
    }
    return false
  } catch {
    return true
  }
}
