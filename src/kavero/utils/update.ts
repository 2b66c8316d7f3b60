import { API_URL, versionInfo } from '@/config'
import type { ServerNumber } from '@/records/reply'
import type { UpdateInfo } from '@/records/storage'
import { devicePlatform } from '@/runtime/device/device'
import { removeStorage, setStorage } from '@/runtime/device/storage'
import { request } from '@/runtime/network/http'
import { showToast } from '@/runtime/screen/feedback'
import { $navTo } from './filter'

/** Asks whether a newer version of the app exists. What the server says of it is kept for the update prompt. */
export async function getNewData(followUp?: () => void): Promise<void> {
  let reply: { code?: ServerNumber; data?: UpdateInfo } | null
  try {
    reply = (await request({
      url: `${API_URL}version/index`,
      method: 'POST',
      headers: { 'content-type': 'application/x-www-form-urlencoded,Access-Control-Allow-Origin' },
      form: true,
      data: { appname: 'Tovami', type: devicePlatform() === 'android' ? '1' : '2', ver_nod: versionInfo().versionName },
    })) as typeof reply
  } catch {
    // Nobody asked for this check, so nobody needs to hear that it failed.
    return
  }
  const update = reply?.data
  if (update && Number(update.is_update) === 1) {
    setStorage('updata', update)
    followUp?.()
  } else if (update || Number(reply?.code) === 1) {
    removeStorage('updata')
    showToast({ title: '已经是最新版本啦~', position: 'bottom' })
  }
}

/** Checks, and shows the update prompt when there is something to update to. */
export const offerUpdate = (): Promise<void> => getNewData(() => void $navTo('/pages/public/popup/popup'))
