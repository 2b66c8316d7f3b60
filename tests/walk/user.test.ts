/*
 * Registers the walk through the 'user' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('user')
