import { onScopeDispose } from 'vue'
import type { AppEvents } from '@/records/events'
import { listen } from '@/runtime/device/bus'

/** Listens to an app-wide event for as long as the page lives. */
export function useEvent<Name extends keyof AppEvents>(name: Name, handler: (data: AppEvents[Name]) => void): void {
  onScopeDispose(listen(name, handler))
}
