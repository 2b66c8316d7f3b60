import { ofWindow } from '../device/browser-storage'

/** True once for each visit: a reload in its middle is no new start. */
export function beginsVisit(): boolean {
  const isNew = !ofWindow.read('visiting')
  ofWindow.write('visiting', 'yes')
  return isNew
}

let launchArguments = ''

/** The link with which the app was opened from outside. It is handed out once. */
export function takeLaunchArguments(): string {
  const link = launchArguments
  launchArguments = ''
  return link
}

/**
 * The phone shell puts the link behind "?launch=" when it starts the app, and hands it to the running app with the event
 * "newintent". To be called before the first page opens, which would take the address for its own.
 */
export function watchLaunchArguments(opened: () => void): void {
  const address = new URL(location.href)
  launchArguments = address.searchParams.get('launch') ?? ''
  if (launchArguments) {
    address.searchParams.delete('launch')
    history.replaceState(history.state, '', address)
  }
  window.addEventListener('newintent', event => {
    launchArguments = String((event as CustomEvent<unknown>).detail ?? '')
    opened()
  })
}
