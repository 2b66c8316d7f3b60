/** The folder that the app is served from, between slashes: "/", or "/h5/" when it was built with `--base=/h5/`. */
export const appFolder = import.meta.env.BASE_URL.replace(/\/?$/, '/')

/** The address of a file in public/static. Only in `<img src="/static/…">` does the build put the folder in front by itself. */
export const staticFile = (path: string): string => `${appFolder}static/${path}`
