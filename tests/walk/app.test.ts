/*
 * Registers the walk through the 'app' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('app')
