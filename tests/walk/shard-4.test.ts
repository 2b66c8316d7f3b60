/*
 * Registers shard 4 of the walk, chosen by number, not by name.
 */
import { walkPages } from './walk'

walkPages(4)
