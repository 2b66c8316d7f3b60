import { copyText } from '@/runtime/device/device'
import { showToast } from '@/runtime/screen/feedback'

/** Puts a text on the clipboard, and says whether that has worked. */
export async function copyAndSay(text: string): Promise<void> {
  showToast((await copyText(text)) ? '已复制到剪切板' : '复制失败')
}
