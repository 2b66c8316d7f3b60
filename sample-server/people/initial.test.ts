/*
 * Checks `initialOf` against the cast, whose usernames start with the expected letter, and against
 * Latin, digit, emoji and empty names.
 */
import { expect, test } from 'vitest'
import { cast } from './data/cast.ts'
import { initialOf } from './initial.ts'

test('a name stands under the letter with which it is read', () => {
  expect(cast.map(({ nickname }) => initialOf(nickname))).toEqual(cast.map(({ username }) => username[0]!.toUpperCase()))
  expect(['amy', '7号', '😀', ''].map(initialOf)).toEqual(['A', '#', '#', '#'])
})
