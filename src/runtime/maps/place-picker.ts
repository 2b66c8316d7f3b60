import type { ChosenPlace, GeoPosition, Place } from '@/records/place'
import { showScreen } from '../screen/feedback'

/** The map services behind the picker. */
export interface PlaceServices {
  /** Places that fit the words, wherever they are, the nearest first. */
  search(words: string, near: GeoPosition): Promise<Place[]>
  around(position: GeoPosition): Promise<Place[]>
  /** Address of a map picture; 2 ** zoom * 256 pixels are the way round the world. */
  picture(centre: GeoPosition, size: { width: number; height: number }, zoom: number): string
}

/** Lets the person choose a place, beginning at `start` or where they are. Answers undefined when they choose none. */
export async function choosePlace(services: PlaceServices, start?: GeoPosition): Promise<ChosenPlace | undefined> {
  const { default: PlacePicker } = await import('./place-picker.vue')
  return showScreen<ChosenPlace>(PlacePicker, { services, start })
}
