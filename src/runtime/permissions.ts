import { showToast } from './feedback'
import { currentPosition, PositionRefused } from './position'

export type PermissionName = 'userLocation' | 'camera' | 'record' | 'writePhotosAlbum'

interface Permission {
  /** Its name in the browser; without one nobody needs to be asked. */
  browserName?: string
  refusal: string
  /** Asks the person beforehand, where the browser wouldn't do so in time by itself. */
  ask?(): Promise<boolean>
}

const permissions: Record<PermissionName, Permission> = {
  userLocation: {
    browserName: 'geolocation',
    refusal: '请先在手机设置中允许使用位置信息',
    ask: () =>
      currentPosition().then(
        () => true,
        error => !(error instanceof PositionRefused),
      ),
  },
  camera: { browserName: 'camera', refusal: '请先在手机设置中允许使用相机' },
  record: { browserName: 'microphone', refusal: '请先在手机设置中允许使用麦克风' },
  writePhotosAlbum: { refusal: '' },
}

/** Answers when the person has decided: browsers tell that sooner than the result of what was asked for. */
function decision(status: PermissionStatus): Promise<boolean> {
  return new Promise(resolve => {
    status.addEventListener('change', () => resolve(status.state === 'granted'), { once: true })
  })
}

async function isGranted({ browserName, ask }: Permission): Promise<boolean> {
  if (!browserName) return true
  // Some browsers don't know every name; then the answer shows only when the thing is used.
  const status = await navigator.permissions?.query({ name: browserName as globalThis.PermissionName }).catch(() => undefined)
  if (status && status.state !== 'prompt') return status.state === 'granted'
  if (!ask) return true
  return Promise.race(status ? [decision(status), ask()] : [ask()])
}

/** Whether the app may use it. Asks the person where needed, and tells them when it is switched off. */
export async function checkPermission(name: PermissionName): Promise<boolean> {
  const permission = permissions[name]
  const granted = await isGranted(permission)
  if (!granted) showToast(permission.refusal)
  return granted
}
