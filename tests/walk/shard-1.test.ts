/*
 * Registers shard 1 of the walk, chosen by number, not by name.
 */
import { walkPages } from './walk'

walkPages(1)
