import { version } from '../package.json'
import { appOrigin, devicePlatform } from './runtime/device/device'

const settings: Record<string, string | undefined> = import.meta.env

function address(name: string, byDefault: string): string {
  return (settings[name] || byDefault).replace(/\/+$/, '')
}

function isOn(name: string, byDefault: boolean): boolean {
  const value = settings[name]
  return value ? value === '1' || value.toLowerCase() === 'true' : byDefault
}

/** Stand-ins act what only a phone shell has (payment apps, WeChat), as long as the app has no real server. */
export const STAND_INS = !settings.VITE_BASE_URL

/** A default that holds with the sample server only. With a real one, what isn't set is missing. */
const sample = (value: string): string => (STAND_INS ? value : '')

export const BASE_URL = address('VITE_BASE_URL', appOrigin())
export const IMG_URL = address('VITE_IMG_URL', BASE_URL)
export const API_URL = `${BASE_URL}/norvic/`
/** Host name of the chat gateway, for a server that names none. */
export const CHAT_HOST = settings.VITE_CHAT_HOST || new URL(BASE_URL).hostname

/** Where the web services of AMap and of Tencent's location service answer, or a proxy in front of them. */
export const MAP_URL = address('VITE_MAP_URL', sample(BASE_URL) || 'https://restapi.amap.com')
export const MAP_URL_QQ = address('VITE_MAP_URL_QQ', sample(BASE_URL) || 'https://apis.map.qq.com')
/** Where a tap on a route leads: opens the map app, or its web page on phones without it. */
export const MAP_APP_URL = address('VITE_MAP_APP_URL', 'https://uri.amap.com')
export const MAP_KEY = settings.VITE_MAP_KEY ?? ''
export const MAP_KEY_QQ = settings.VITE_MAP_KEY_QQ ?? ''

/** The bucket that keeps chat media. Without one they go through the server. */
export const STORAGE_URL = address('VITE_STORAGE_URL', sample(`${BASE_URL}/storage`))
export const STORAGE_REGION = settings.VITE_STORAGE_REGION || 'us-east-1'

/** The number under which the app is registered with the authorities, and where people look it up. */
export const FILING_NUMBER = settings.VITE_FILING_NUMBER || sample('示例ICP备00000000号-1A')
export const FILING_URL = address('VITE_FILING_URL', 'https://beian.miit.gov.cn')

/** The operator's ad unit at the rewarded-video service. */
export const AD_UNIT_ID = settings.VITE_AD_UNIT_ID || sample('sample')

/** The picture that the voice-room plug-in is given for each room. */
export const VOICE_ROOM_COVER = settings.VITE_VOICE_ROOM_COVER || `${IMG_URL}/imgs/chat/sky_class_icon.png`
/** The server of the customer-service add-on: scheme, host and port. */
export const KEFU_URL = address('VITE_KEFU_URL', BASE_URL)
/** Its emoji: each code with its picture's path below /assets/addons/kefu/img, as "[微笑]=/emoji/1.png,[酷]=/emoji/2.png". */
export const KEFU_EMOJI = settings.VITE_KEFU_EMOJI ?? ''

/** Its slot for the adverts between the news. */
export const FEED_AD_ID = settings.VITE_FEED_AD_ID || sample('sample')

/** Where Android phones get the app. */
export const DOWNLOAD_URL = address('VITE_DOWNLOAD_URL', sample(BASE_URL))

/** For the developers' pages: the account whose records they list, and the phones that get their push, parted by commas. */
export const DEMO_ACCOUNT_ID = settings.VITE_DEMO_ACCOUNT_ID ?? ''
export const TEST_PUSH_CIDS = settings.VITE_TEST_PUSH_CIDS?.match(/[^,\s]+/g) ?? []

export const HAS_LIVE = isOn('VITE_HAS_LIVE', false)
/** The recharge pages offer paying by scan. */
export const Scan_pay = isOn('VITE_SCAN_PAY', false)
/** Pages behind the login lead to the registration instead. */
export const h5_reg = isOn('VITE_H5_REG', false)
/** The chat tab shows its AI assistants. */
export const open_ai = isOn('VITE_OPEN_AI', true)
/** The wallet exchanges coins through the pool. */
export const OPEN_POOL = isOn('VITE_OPEN_POOL', true)
/** Chat media go to the object storage, not through the server. */
export const use_oss_upload = isOn('VITE_USE_OSS_UPLOAD', true)
/** The chat pages show how long the gateway has been silent. */
export const DEBUG_CHAT = isOn('VITE_DEBUG_CHAT', false)

interface VersionInfo {
  versionName: string
  description: string
  /** 2 on iOS, else 1. */
  appType: 1 | 2
}

export function versionInfo(): VersionInfo {
  return { versionName: version, description: 'Tovami', appType: devicePlatform() === 'ios' ? 2 : 1 }
}
