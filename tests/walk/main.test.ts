/*
 * Registers the walk through the 'main' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('main')
