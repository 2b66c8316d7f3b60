import { sliding } from '../screen/stillness'

/** How a page comes in. It leaves the same way, backwards. */
export type PageAnimation = 'slide-in-right' | 'slide-in-left' | 'slide-in-bottom' | 'fade-in' | 'none'

const away: Record<Exclude<PageAnimation, 'none'>, Keyframe> = {
  'slide-in-right': { transform: 'translateX(100%)' },
  'slide-in-left': { transform: 'translateX(-100%)' },
  'slide-in-bottom': { transform: 'translateY(100%)' },
  'fade-in': { opacity: 0 },
}

export const moves = (animation: PageAnimation): boolean =>
  animation !== 'none' && !matchMedia('(prefers-reduced-motion: reduce)').matches

/** Ends when the page stands, or is out of sight. */
export async function play(page: Element | undefined, animation: PageAnimation, way: 'in' | 'out'): Promise<void> {
  if (!page || animation === 'none') return
  const keyframe = { ...away[animation], offset: way === 'in' ? 0 : 1 }
  await sliding(page.animate([keyframe], { duration: 200, easing: 'cubic-bezier(0.3, 0.6, 0.3, 1)' }).finished)
}
