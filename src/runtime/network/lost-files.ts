import { hasNetwork, watchNetwork } from './network'

/** Pictures and styles that the phone asked for without a network are fetched when it is back. */
export function fetchLostFiles(): void {
  const lost = new Set<HTMLImageElement | HTMLLinkElement>()

  function keep({ target }: Event): void {
    if (hasNetwork()) return
    if (target instanceof HTMLImageElement) target.style.visibility = 'hidden'
    if (target instanceof HTMLImageElement || target instanceof HTMLLinkElement) lost.add(target)
  }

  function fetchAgain(file: HTMLImageElement | HTMLLinkElement): void {
    if (file instanceof HTMLLinkElement) return file.replaceWith(file.cloneNode())
    file.style.visibility = ''
    file.setAttribute('src', file.src)
  }

  // These events don't bubble.
  document.addEventListener('error', keep, true)
  watchNetwork(isConnected => {
    if (!isConnected) return
    lost.forEach(fetchAgain)
    lost.clear()
  })
}
