import { isOwnFault, noteFailure } from '../network/faults'
import { showScreen, showToast } from '../screen/feedback'
import type { CropShape } from './crop-box'
import { chooseImage, type ExportOptions } from './crop-picture'

export type CropOptions = CropShape & ExportOptions

/** Lets the person choose a picture and frame the part to keep. Undefined however it ends without one. */
export async function chooseCroppedPicture(options: CropOptions = {}): Promise<File | undefined> {
  // The chooser opens first: browsers allow that only right after the tap.
  const [src, cropper] = await Promise.all([chooseImage(), import('./image-cropper.vue').catch(error => void noteFailure(error))])
  if (src && !cropper) showToast(`图片裁剪加载失败，${isOwnFault() ? '应用出错了' : '请检查网络'}`)
  return src && cropper && showScreen<File>(cropper.default, { src, options })
}
