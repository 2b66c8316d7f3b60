import { ok, refuse, signedIn, type Answers, type Fields } from '../answer.ts'
import { chatFileArrived, sizeText, uploadsOf, type ChatFile } from './uploads.ts'

const chatFile = (fields: Fields, fullurl: string): ChatFile => ({
  fullurl,
  filename: fields.text('filename') || (fields.file('file')?.name ?? ''),
  filesize: fields.number('filesize') || (fields.file('file')?.size ?? 0),
  width: fields.number('width'),
  height: fields.number('height'),
  voice_time: fields.number('voice_time'),
})

export const uploadAnswers: Answers = {
  'common.upload': async ({ fields, world, origin }) => {
    const file = fields.file('file')
    if (!file) return refuse('请选择文件')
    const url = await uploadsOf(world).keepForm(file)
    return ok({ url, fullurl: origin + url, size: sizeText(file.size), title: file.name }, '上传成功')
  },

  'imchat.sample': signedIn(({ world }) => ok(uploadsOf(world).openStorage(world.now()))),
  // A file in the object storage is announced with the uuid of its message …
  'imchat.Preload': ({ fields, world }) => {
    const path = `/storage/${fields.text('url')}`
    if (!fields.text('uuid') || !uploadsOf(world).find(path)) return refuse('文件不存在')
    chatFileArrived.emit(world, { uuid: fields.text('uuid'), file: chatFile(fields, fields.text('fullurl')) })
    return ok(null)
  },
  // … and one that comes straight to the server brings it along. Nobody promises that the answer names its address.
  'imchat.Preload_upload': signedIn(async ({ fields, world, origin }) => {
    const file = fields.file('file')
    const uuid = fields.text('uuid')
    if (!file || !uuid) return refuse('请选择文件')
    const fullurl = origin + (await uploadsOf(world).keepForm(file, uuid))
    chatFileArrived.emit(world, { uuid, file: chatFile(fields, fullurl) })
    return ok(null)
  }),
}
