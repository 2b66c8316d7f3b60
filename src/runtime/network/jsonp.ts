import { NoAnswer } from './faults'
import { readAnswer, withQuery } from './http'

/**
 * What the frame shows. A script that has ended without calling back won't do so any more; the page takes the first
 * message only.
 */
const framePage = (address: string): string => `<!doctype html><meta charset="utf-8">
<script>function answer(reply) { parent.postMessage(JSON.stringify(reply), '*') }</script>
<script src="${address.replace(/&/g, '&amp;')}" onload="answer()" onerror="answer()"></script>`

/**
 * Asks a service that answers with a script, and fails when that hands over no record in time. The script runs in a
 * frame of its own without an origin, from where it reaches neither the page nor its storage.
 */
export function requestByScript(url: string, data: Record<string, unknown>, patience: number): Promise<object> {
  const frame = document.createElement('iframe')
  frame.hidden = true
  frame.setAttribute('sandbox', 'allow-scripts')
  frame.referrerPolicy = 'no-referrer'
  // Unlike srcdoc, such an address doesn't pass on that of the page.
  frame.src = `data:text/html,${encodeURIComponent(framePage(new URL(withQuery(url, { ...data, callback: 'answer' })).href))}`

  return new Promise<unknown>(resolve => {
    const end = (message?: unknown): void => {
      clearTimeout(givingUp)
      window.removeEventListener('message', hear)
      frame.remove()
      resolve(message)
    }
    const hear = (event: MessageEvent): void => {
      if (event.source === frame.contentWindow) end(event.data)
    }
    const givingUp = setTimeout(() => end(), patience)
    window.addEventListener('message', hear)
    document.body.append(frame)
  }).then(message => {
    if (typeof message !== 'string' || !message.startsWith('{')) throw new NoAnswer('the service gave no answer')
    return readAnswer(message) as object
  })
}
