/** The oldest browsers that the app runs in, under the names of MDN's tables. The README names them too. */
export const oldestBrowsers = { safari_ios: 15, chrome_android: 90 }

/** The same for the build, which rewrites newer syntax in scripts and styles. */
export const buildTarget = [`ios${oldestBrowsers.safari_ios}`, `safari${oldestBrowsers.safari_ios}`, `chrome${oldestBrowsers.chrome_android}`]
