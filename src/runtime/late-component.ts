import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { hasNetwork, watchNetwork } from './network'

const mostAttempts = 4

const networkIsBack = () =>
  new Promise<void>(resolve => {
    const stop = watchNetwork(() => {
      stop()
      resolve()
    })
  })

/** Code that comes later. Browsers never fetch again a script that failed once, so without a network it isn't tried. */
export async function lateCode<Code>(load: () => Promise<Code>, attempt = 1): Promise<Code> {
  if (!hasNetwork()) await networkIsBack()
  try {
    return await load()
  } catch (error) {
    if (attempt === mostAttempts) throw error
    await new Promise(resolve => setTimeout(resolve, attempt * 1000))
    return lateCode(load, attempt + 1)
  }
}

/** A part of a page whose code comes later. */
export const lateComponent = <T extends Component>(loader: AsyncComponentLoader<T>): T => defineAsyncComponent(() => lateCode(loader)) as T
