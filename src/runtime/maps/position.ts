import type { GeoPosition } from '@/records/place'

/** The person doesn't let the app know where they are. */
export class PositionRefused extends Error {}

function ask(options: PositionOptions): Promise<GeolocationPosition> {
  return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject, options))
}

/** Where the phone is, in GCJ-02, the system of the map services. Fails with `PositionRefused`, or when nothing finds the place. */
export async function currentPosition(): Promise<GeoPosition> {
  try {
    const [{ coords }, { default: gcoord }] = await Promise.all([
      ask({ enableHighAccuracy: true, timeout: 10_000, maximumAge: 60_000 }),
      import('gcoord'),
    ])
    const [longitude, latitude] = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02) as [number, number]
    return { longitude: Number(longitude.toFixed(6)), latitude: Number(latitude.toFixed(6)) }
  } catch (error) {
    const refused = error instanceof GeolocationPositionError && error.code === error.PERMISSION_DENIED
    throw refused ? new PositionRefused('position refused') : error
  }
}
