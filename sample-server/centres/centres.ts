import type { CentreApplication, ServiceCentre } from '../../src/records/centre.ts'
import { Refused, type SignedInCall } from '../answer.ts'
import { findStore, storeRecord } from '../orders/pickup-stores.ts'
import { defineState, type World } from '../world.ts'

/** Somebody who hands out the orders of a pickup point. */
interface Keeper {
  userId: number
  centre: ServiceCentre
}

/** lisi2024 runs the pickup points of Nanshan and Futian. */
const firstCentres = [440305, 440304]

export const centresOf = defineState(() => ({
  keepers: firstCentres.map((id): Keeper => ({ userId: 8, centre: { ...storeRecord(findStore(id)!), openweeks: '1,2,3,4,5,6' } })),
  /** The latest of each user, by user id. */
  applications: new Map<number, CentreApplication>(),
}))

export const centresRunBy = (world: World, userId: number): ServiceCentre[] =>
  centresOf(world).keepers.flatMap(keeper => (keeper.userId === userId ? [keeper.centre] : []))

/** The centre that a call names. It must be the caller's own. */
export function readCentre({ fields, world, user }: SignedInCall): ServiceCentre {
  const centre = centresRunBy(world, user.id).find(({ id }) => id === fields.number('store_id'))
  if (!centre) throw new Refused('您不是该门店的店员')
  return centre
}

/** An approved applicant gets the orders of their district's pickup point. */
export function review(world: World, userId: number, rejection = ''): boolean {
  const state = centresOf(world)
  const application = state.applications.get(userId)
  if (application?.status !== '0') return false
  Object.assign(application, rejection ? { status: '-1', status_msg: rejection } : { status: '1', status_msg: '' })
  if (rejection) return true
  const centre = { ...application, id: Number(application.area_id), images: application.images[0] }
  state.keepers = [{ userId, centre }, ...state.keepers.filter(keeper => keeper.userId !== userId || keeper.centre.id !== centre.id)]
  return true
}
