import { defineState } from '../world.ts'
import { addresses, type Address } from './data/addresses.ts'

/** Everybody's delivery addresses. */
export const addressBookOf = defineState((): Address[] => structuredClone(addresses))
