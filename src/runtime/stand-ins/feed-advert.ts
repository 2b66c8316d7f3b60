import { callOutside, hasStandIns } from './stand-ins'

export interface FeedAdvert {
  image: string
  title: string
  /** The page that it leads to. */
  path: string
}

/** An advert for a place in a list. A browser has no advertising service: without the stand-in there is none. */
export async function loadFeedAdvert(adpid: string, place: number): Promise<FeedAdvert | undefined> {
  return hasStandIns() ? callOutside<FeedAdvert>('news/advert', { adpid, place }) : undefined
}
