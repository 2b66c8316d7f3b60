import { copyText } from '@/runtime/device'
import { showToast } from '@/runtime/feedback'

/** Puts a text on the clipboard and says so. Where the phone refuses, it says `failure`, if there is one. */
export async function copyAndSay(text: string, failure?: string): Promise<void> {
  if (await copyText(text)) showToast('已复制到剪切板')
  else if (failure) showToast(failure)
}
