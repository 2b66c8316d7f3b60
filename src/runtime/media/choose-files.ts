import { onErrand } from '../device/app-events'
import { pause } from '../device/pause'

export interface ChosenFile {
  file: File
  /** Shows the file as long as the app runs; `keepFile` gives an address that lasts longer. */
  url: string
  name: string
  /** In bytes. */
  size: number
}

/** Sizes in pixels; 0 when the phone can't show the file. */
export interface ChosenPicture extends ChosenFile {
  width: number
  height: number
}

export interface ChosenVideo extends ChosenPicture {
  /** In seconds. */
  duration: number
}

interface Choice {
  /** Opens the camera. Otherwise the person picks from what the phone offers: album, files and mostly the camera too. */
  camera?: boolean
}

const patience = 5000
const longestOpening = 3000

/** Completes when no chooser has covered the page for a while. Even a slow phone has opened one by then. */
async function personIsBack(): Promise<void> {
  do await pause(longestOpening)
  while (document.hidden || !document.hasFocus())
}

/**
 * Lets the person choose files; an empty list when they choose none. Before iOS 16.4 and Chrome 113 nothing tells that a chooser
 * was closed without a file, and a cloud's photo may come late: so nothing else may wait for the answer.
 */
function choose(accept: string, count: number, camera = false): Promise<ChosenFile[]> {
  const chosen = new Promise<ChosenFile[]>(resolve => {
    const field = document.createElement('input')
    field.type = 'file'
    field.accept = accept
    field.multiple = count > 1
    if (camera) field.setAttribute('capture', 'environment')
    field.oncancel = field.onchange = () => {
      field.remove()
      const files = [...(field.files ?? [])].slice(0, count)
      resolve(files.map(file => ({ file, url: URL.createObjectURL(file), name: file.name, size: file.size })))
    }
    // Some phones forget a field that isn't part of the page before the person has chosen.
    field.hidden = true
    document.body.append(field)
    field.click()
  })
  void onErrand(Promise.race([chosen, personIsBack()]))
  return chosen
}

/** Waits until the phone knows the measures of a picture or a video, but not for ever. */
function measured(media: HTMLElement, event: 'load' | 'loadedmetadata'): Promise<void> {
  return new Promise(resolve => {
    media.addEventListener(event, () => resolve(), { once: true })
    media.addEventListener('error', () => resolve(), { once: true })
    setTimeout(resolve, patience)
  })
}

async function withPictureSize(chosen: ChosenFile): Promise<ChosenPicture> {
  const picture = new Image()
  picture.src = chosen.url
  await measured(picture, 'load')
  return { ...chosen, width: picture.naturalWidth, height: picture.naturalHeight }
}

async function withVideoSize(chosen: ChosenFile): Promise<ChosenVideo> {
  const video = document.createElement('video')
  video.preload = 'metadata'
  video.src = chosen.url
  await measured(video, 'loadedmetadata')
  const { videoWidth: width, videoHeight: height, duration } = video
  video.removeAttribute('src')
  return { ...chosen, width, height, duration: Number.isFinite(duration) ? duration : 0 }
}

export async function choosePicture({ count = 1, camera }: Choice & { count?: number } = {}): Promise<ChosenPicture[]> {
  return Promise.all((await choose('image/*', count, camera)).map(withPictureSize))
}

export async function chooseVideo({ camera }: Choice = {}): Promise<ChosenVideo | undefined> {
  const [video] = await choose('video/*', 1, camera)
  return video && withVideoSize(video)
}

export async function chooseFile(): Promise<ChosenFile | undefined> {
  return (await choose('', 1))[0]
}
