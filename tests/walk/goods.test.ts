/*
 * Registers the walk through the 'goods' pages as its own test file.
 */
import { walkPages } from './walk'

walkPages('goods')
