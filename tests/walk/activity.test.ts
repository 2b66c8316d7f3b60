/*
 * Registers the walk through the 'activity' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('activity')
