import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { hasNetwork, watchNetwork } from './network'

const mostAttempts = 4

/** A part whose code comes later. What is lost on the way is fetched again, at the latest when the network is back. */
export const lateComponent = <T extends Component>(loader: AsyncComponentLoader<T>): T =>
  defineAsyncComponent({
    loader,
    onError(_error, retry, fail, attempts) {
      if (hasNetwork()) {
        if (attempts < mostAttempts) setTimeout(retry, attempts * 1000)
        else fail()
        return
      }
      const stop = watchNetwork(() => {
        stop()
        retry()
      })
    },
  }) as T
