import { $http } from '@/kavero/request'
import { useKaveroStore, useUserStore } from '@/kavero/store'
import { getNewData, offerUpdate } from '@/kavero/utils/update'
import { watchForeground, whenIdle } from '@/runtime/device/app-events'
import { devicePlatform, setBadgeNumber } from '@/runtime/device/device'
import { getStorage, removeStorage, setStorage } from '@/runtime/device/storage'
import { hasStartedAnew, startAnew, watchOtherWindows } from '@/runtime/device/windows'
import { beginsVisit, watchLaunchArguments } from '@/runtime/stack/launch'
import { pushClientId } from '@/runtime/stand-ins/push'
import { showAdvert } from './advert'
import { followSession, init } from './chat'
import { followLaunchLink } from './deep-link'
import { time_loop } from './loop'
import { wakeOutbox } from './wake-outbox'

const isSignedIn = (): boolean => Boolean(getStorage('token')) && useUserStore().isLogin

/** Tells the server where the signed-in user's push messages go. */
async function bindPush(): Promise<void> {
  const cid = devicePlatform() === 'android' ? await pushClientId() : undefined
  if (!cid) return
  setStorage('cid', cid)
  if (getStorage('token')) void $http('addons.bind_push_cid', { cid }, '', false)
}

/** What belongs to the start of a visit, and not to a reload in its middle. */
function beginVisit(): void {
  setStorage('avtivityPop', true)
  removeStorage('closedPopups')
  // Whoever shared a link earlier has no part in what begins now.
  removeStorage('spm')
  whenIdle(() => void getNewData())
  showAdvert(() => void offerUpdate())
}

/** When another window changes the session, this one's pages would go on showing one person, and act as another. */
function followOtherWindows(): void {
  watchOtherWindows('token', startAnew)
  // The other window may not know yet whose session it is.
  if (hasStartedAnew() && getStorage('token')) void useUserStore().getUserInfo()
}

function comeToFront(): void {
  time_loop()
  wakeOutbox()
  followLaunchLink()
}

/** Everything that lives from the app's start to its end. To be called once, before the first page opens. */
export function startShell(): void {
  // Left over when the app ended in the middle of a voice message.
  removeStorage('isVoice')
  followOtherWindows()
  watchLaunchArguments(followLaunchLink)
  if (beginsVisit()) beginVisit()
  setBadgeNumber(0)
  void useKaveroStore().appInit()
  if (isSignedIn()) void useUserStore().getUserData()
  void bindPush()
  // The first page's own requests go first.
  whenIdle(() => void init())
  followSession(() => void bindPush())
  comeToFront()
  watchForeground(inFront => {
    if (!inFront) return
    if (isSignedIn()) void init()
    comeToFront()
  })
}
