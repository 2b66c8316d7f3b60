/*
 * Registers the walk through the 'order' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('order')
