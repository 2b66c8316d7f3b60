import purify from 'dompurify'
import { fitToPhone } from './fit-to-phone'

purify.addHook('afterSanitizeAttributes', node => {
  // A screen reader would spell out the address of a picture that has no text.
  if (node.matches('img:not([alt])')) node.setAttribute('alt', '')
  fitToPhone(node as HTMLElement)
})

/** Keeps the formatting of a text and drops whatever could act: scripts, handlers, forms, frames, unsafe addresses. */
export function cleanHtml(html: string): string {
  return purify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    // The app's own classes and ids are not for texts from outside.
    FORBID_ATTR: ['class', 'id', 'name'],
    ALLOW_DATA_ATTR: false,
    ALLOWED_URI_REGEXP: /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
  })
}
