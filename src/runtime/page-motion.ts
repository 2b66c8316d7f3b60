import { shallowRef, watch } from 'vue'
import { moves, play } from './motion'
import { lastMove, type LivePage } from './pages'

/** Plays each change of the page in front: the new one comes in over the old one, or the old one goes out and uncovers it. */
export function usePageMotion() {
  /** Stays in sight until the page that comes in has covered it. */
  const beneath = shallowRef<LivePage>()
  let playing = Promise.resolve()

  watch(lastMove, move => (beneath.value = move && moves(move.animation) ? move.from : undefined))
  watch(
    lastMove,
    async move => {
      if (!move || !moves(move.animation)) return
      playing = play((move.way === 'in' ? move.to : move.from).frame?.root, move.animation, move.way)
      await playing
      if (lastMove.value === move) beneath.value = undefined
    },
    { flush: 'post' },
  )

  /** A closed page has ended at once. Only its picture stays, for as long as the move lasts. */
  async function leave(element: Element, done: () => void): Promise<void> {
    const picture = element as HTMLElement
    picture.inert = true
    if (picture === beneath.value?.frame?.root) {
      picture.removeAttribute('data-route')
      if (lastMove.value?.way === 'in') picture.style.zIndex = '0'
      // The move begins when the screen has been brought up to date.
      await Promise.resolve()
      await playing
    }
    done()
  }

  return { beneath, leave }
}
