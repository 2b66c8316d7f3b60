const pictureStyle = 'max-width:100%;height:auto;display:block;margin:0px auto;'

/** Fits a text that was written on a wide screen to the phone. It makes nothing safe: `<server-html>` does. */
export function formatRichText(html: string): string {
  return html
    .replace(/<img[^>]*>/gi, picture => picture.replace(/\s(style|width|height)=("[^"]+"|'[^']+')/gi, ''))
    .replace(/style="[^"]+"/gi, style => style.replace(/width:[^;]+;/gi, 'max-width:100%;'))
    .replace(/<br[^>]*\/>/gi, '')
    .replace(/<img/gi, `<img style="${pictureStyle}"`)
}
