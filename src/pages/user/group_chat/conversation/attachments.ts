/*
 * Lets the person choose pictures, a video, a file or a place, or takes a finished recording, and
 * hands each to the outbox as a message. The content shown in the chat and the file to upload
 * travel together in one call. Nothing here waits for the sending, so a slow upload doesn't hold
 * up the next choice.
 */
import type { Recording } from '@/composables/useRecorder'
import { choosePlace, mapPicture } from '@/kavero/utils/places'
import { chooseFile, choosePicture, chooseVideo } from '@/runtime/media/choose-files'
import { showToast } from '@/runtime/screen/feedback'
import type { Outbox } from './useOutbox'

const mostMegabytes = 30
const mapSize = { width: 264, height: 102 }

/** What can be sent besides a text. Pictures, voice and video go out empty, and their upload fills them. */
export const attachments = ({ send }: Outbox) => ({
  async pictures(): Promise<void> {
    for (const { file, name } of await choosePicture({ count: Infinity })) {
      void send({ type: 'image', msg: '', media: { file, name, status: 0, type: 'image' } })
    }
  },

  async video(): Promise<void> {
    const video = await chooseVideo()
    if (!video) return
    const { file, name, width, height } = video
    // A video without a width is turned down, since its message carries width and height from the
    // start.
    if (!width) return showToast('暂不支持')
    void send({ type: 'video', msg: { content: '', width, height }, content: '', media: { file, name, type: 'video', width, height } })
  },

  voice({ file, seconds }: Recording): void {
    const media = { file, type: 'voice', voice_time: seconds } as const
    void send({ type: 'voice', msg: { url: '', length: seconds }, content: '', media })
  },

  async file(): Promise<void> {
    const chosen = await chooseFile()
    if (!chosen) return
    // The limit is 30 × 1024² = 31,457,280: a file of exactly that size still goes out.
    if (chosen.size > mostMegabytes * 1024 ** 2) return showToast(`文件不能超过${mostMegabytes}MB`)
    showToast('上传中，请等待')
    const { file, name, size } = chosen
    // The server words the size.
    void send({ type: 'file', msg: { content: '', title: name, size: '' }, content: '', media: { file, name, type: 'file', size } })
  },

  async place(): Promise<void> {
    // A choice that fails ends like one that was given up: nothing is sent and no error shows.
    const place = await choosePlace().catch(() => undefined)
    if (place) void send({ type: 'position', msg: { ...place, url: mapPicture(place, mapSize) } })
  },
})
