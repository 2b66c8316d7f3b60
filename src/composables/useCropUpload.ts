import { reactive } from 'vue'
import { uploadPicture } from '@/kavero/request/upload'
import { chooseCroppedPicture, type CropOptions } from '@/runtime/media/cropper'
import { hideLoading, showLoading } from '@/runtime/screen/feedback'
import { useBusy } from './useBusy'
import { useNextStep } from './useNextStep'

/** Chooses, crops and uploads one picture. However that ends, the page is free again. */
export function useCropUpload() {
  const next = useNextStep()
  const { busy, run } = useBusy()

  async function upload(file: File): Promise<string | undefined> {
    showLoading('上传中')
    const { code, msg, data } = await uploadPicture(file)
    hideLoading()
    if (code !== 1) next.say(msg || '上传失败')
    return code === 1 ? data.fullurl : undefined
  }

  /** Answers with the picture's full address; undefined when the person gives up or the server doesn't keep it. */
  async function choose(options: CropOptions): Promise<string | undefined> {
    const file = busy.value ? undefined : await chooseCroppedPicture(options)
    return file && run(() => upload(file))
  }

  return reactive({ busy, choose })
}
