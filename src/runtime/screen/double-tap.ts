/**
 * The second half of a double tap belongs to the page or dialog that the first half hit, never to what shows in its
 * place: twice on the arrow closes one page, twice on "delete" doesn't confirm the question.
 */
export function dropStrayTaps(): void {
  let tapped: HTMLElement | null = null
  document.addEventListener(
    'click',
    event => {
      if (event.detail > 1 && tapped && (tapped.matches('[inert], .hidden') || !tapped.isConnected)) {
        event.stopPropagation()
        event.preventDefault()
      } else {
        tapped = (event.target as Element).closest<HTMLElement>('.page, .veil, .screen')
      }
    },
    true,
  )
}
