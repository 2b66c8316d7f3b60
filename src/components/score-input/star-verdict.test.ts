/*
 * Checks the verdicts at the limits of 5, 3 and 1 stars and between them.
 */
import { expect, test } from 'vitest'
import { starVerdict } from './star-verdict'

test.each([[5, '非常满意'], [4.5, '满意'], [3, '满意'], [2.5, '不太满意'], [1, '不太满意'], [0.5, '']])('%s stars say "%s"', (stars, verdict) => {
  expect(starVerdict(stars)).toBe(verdict)
})
