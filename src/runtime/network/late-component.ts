import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { pause } from '../device/pause'
import { showModal, showToast } from '../screen/feedback'
import { startAnew } from '../stack/pages'
import { causeOfFailure, noteFailure } from './faults'
import { networkIsThere } from './network'

const mostAttempts = 3

let hasOffered = false

/** Only a new start brings a script that was lost on its way. Somebody may be typing, so they are asked, and only once. */
async function offerNewStart(): Promise<void> {
  if (hasOffered) return
  hasOffered = true
  const { confirm } = await showModal({ content: `${causeOfFailure()}，部分内容没有加载`, confirmText: '重新加载' })
  if (confirm && !(await startAnew())) showToast('网络不给力，请稍后重试')
}

/** Code that comes later. Some browsers never fetch again a script that failed once, so without a network it isn't tried. */
export async function lateCode<Code>(load: () => Promise<Code>, attempt = 1): Promise<Code> {
  await networkIsThere()
  try {
    return await load()
  } catch (error) {
    if (noteFailure(error) || attempt === mostAttempts) {
      void offerNewStart()
      throw error
    }
    await pause(attempt * 1000)
    return lateCode(load, attempt + 1)
  }
}

/** A part of a page whose code comes later. */
export const lateComponent = <T extends Component>(loader: AsyncComponentLoader<T>): T => defineAsyncComponent(() => lateCode(loader)) as T
