/*
 * Registers the walk through the 'public' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('public')
