import { nextTick, shallowRef, watch } from 'vue'
import { moves, play } from './motion'
import { lastMove, type LivePage } from './pages'

/** Plays each change of the page in front: the new one comes in over the old one, or the old one goes out and uncovers it. */
export function usePageMotion() {
  /** Stays in sight until the page that comes in has covered it. */
  const beneath = shallowRef<LivePage>()
  let playing = Promise.resolve()

  watch(lastMove, move => {
    beneath.value = move && moves(move.animation) ? move.from : undefined
    if (!move || !beneath.value) return
    playing = nextTick(async () => {
      await play((move.way === 'in' ? move.to : move.from).frame?.root, move.animation, move.way)
      if (lastMove.value === move) beneath.value = undefined
    })
  })

  /** A closed page has ended at once. Only its picture stays, for as long as the move lasts. */
  async function leave(element: Element, done: () => void): Promise<void> {
    const picture = element as HTMLElement
    picture.inert = true
    if (picture === beneath.value?.frame?.root) {
      picture.removeAttribute('data-route')
      if (lastMove.value?.way === 'in') picture.style.zIndex = '0'
      await playing
    }
    done()
  }

  return { beneath, leave }
}
