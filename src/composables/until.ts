import { effectScope, watch } from 'vue'

/** Completes as soon as a reactive condition holds, also when that is after the page's end. */
export async function until(holds: () => boolean): Promise<void> {
  if (holds()) return
  const scope = effectScope(true)
  await new Promise(resolve => scope.run(() => watch(holds, resolve)))
  scope.stop()
}
