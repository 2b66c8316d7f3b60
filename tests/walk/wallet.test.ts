/*
 * Hands over to walkPages while the file loads, when vitest collects tests.
 */
import { walkPages } from './walk'

walkPages('wallet')
