import type { ChosenPlace, GeoPosition } from '@/records/place'
import { showScreen } from '../screen/feedback'
import type { PlaceServices } from './place-picker.vue'

/** Lets the person choose a place, beginning at `start` or where they are. Answers undefined when they choose none. */
export async function choosePlace(services: PlaceServices, start?: GeoPosition): Promise<ChosenPlace | undefined> {
  const { default: PlacePicker } = await import('./place-picker.vue')
  return showScreen<ChosenPlace>(PlacePicker, { services, start })
}
