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

/** Code that comes later. What is lost on the way is fetched again, at the latest when the network is back. */
export async function lateCode<Code>(load: () => Promise<Code>, attempt = 1): Promise<Code> {
  try {
    return await load()
  } catch (error) {
    if (!hasNetwork()) await networkIsBack()
    else if (attempt < mostAttempts) await new Promise(resolve => setTimeout(resolve, attempt * 1000))
    else throw error
    return lateCode(load, attempt + 1)
  }
}

/** A part of a page whose code comes later. */
export const lateComponent = <T extends Component>(loader: AsyncComponentLoader<T>): T => defineAsyncComponent(() => lateCode(loader)) as T
