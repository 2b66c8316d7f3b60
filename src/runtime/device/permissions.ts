import { currentPosition, PositionRefused } from '../maps/position'
import { showToast } from '../screen/feedback'
import { isPlainHttp } from './device'

export type PermissionName = 'userLocation' | 'camera' | 'record' | 'writePhotosAlbum'

interface Permission {
  /** Its name in the browser; without one nobody needs to be asked. */
  browserName?: string
  /** Its name for people. */
  title: string
  /** Asks the person beforehand, where the browser wouldn't do so in time by itself. */
  ask?(): Promise<boolean>
}

const permissions: Record<PermissionName, Permission> = {
  userLocation: {
    browserName: 'geolocation',
    title: '位置信息',
    ask: () =>
      currentPosition().then(
        () => true,
        error => !(error instanceof PositionRefused),
      ),
  },
  camera: { browserName: 'camera', title: '相机' },
  record: { browserName: 'microphone', title: '麦克风' },
  writePhotosAlbum: { title: '相册' },
}

/** Answers when the person has decided: browsers tell that sooner than the result of what was asked for. */
function decision(status: PermissionStatus): Promise<boolean> {
  return new Promise(resolve => {
    status.addEventListener('change', () => resolve(status.state === 'granted'), { once: true })
  })
}

async function isGranted({ browserName, ask }: Permission): Promise<boolean> {
  // On plain http there is nothing that the person could allow: what can do without goes on, the rest says why it fails.
  if (!browserName || isPlainHttp()) return true
  // Some browsers don't know every name; then the answer shows only when the thing is used.
  const status = await navigator.permissions?.query({ name: browserName as globalThis.PermissionName }).catch(() => undefined)
  if (status && status.state !== 'prompt') return status.state === 'granted'
  if (!ask) return true
  return Promise.race(status ? [decision(status), ask()] : [ask()])
}

/** Why the app can't use it, in words for the person. */
export function refusalOf(name: PermissionName): string {
  return (isPlainHttp() ? '当前网址不是 https，无法使用' : '请先在手机设置中允许使用') + permissions[name].title
}

/** The same for the error with which `currentPosition` has failed. */
export const whyNoPosition = (error: unknown): string =>
  error instanceof PositionRefused || isPlainHttp() ? refusalOf('userLocation') : '暂时无法获取位置，请稍后再试'

/** Whether the app may use it. Asks the person where needed, and tells them when it is switched off. */
export async function checkPermission(name: PermissionName): Promise<boolean> {
  const granted = await isGranted(permissions[name])
  if (!granted) showToast(refusalOf(name))
  return granted
}
