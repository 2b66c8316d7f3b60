import { expect, test } from 'vitest'
import { editableGroups, groupsToSend } from './spec-groups'

const group = (...numbers: number[]) => ({ id: 1, temp_id: 0, name: '口味', children: numbers.map(temp_id => ({ id: 9, temp_id, name: '甜' })) })

test.each([
  ['stored numbers stay', [group(7, 2), group(9)], [[7, 2], [9]]],
  ['missing and repeated numbers are replaced', [group(0, 6, 6), group(0)], [[7, 6, 8], [9]]],
  ['the empty second group avoids them', [group(3)], [[3], [5]]],
])('each value has a number of its own: %s', (_, stored, numbers) => {
  expect(editableGroups(stored).map(({ children }) => children.map(({ temp_id }) => temp_id))).toEqual(numbers)
})

test('a second group that nobody touched goes to the server empty', () => {
  expect(groupsToSend(editableGroups([]))[1]).toEqual({ id: 0, temp_id: 1, name: '', children: [] })
})
