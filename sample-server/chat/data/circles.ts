/** Who is whose friend, and the id of their conversation where it stands in their lists from the start. */
export const friendships: [one: number, other: number, listId?: number][] = [
  [7, 8, 31],
  [7, 9, 32],
  ...[101, 102, 103, 104, 105, 107, 108, 109, 110, 111, 112, 113, 115, 116, 118, 119, 120, 123].map((id): [number, number] => [7, id]),
  ...[101, 102, 106, 114].map((id): [number, number] => [8, id]),
]

/** zhangsan1 is a plain member of the first, owns the second and administers the third. */
export const groups = [
  { id: 41, name: '幸福里邻居群', ownerId: 101, adminIds: [8, 102], memberIds: [7, 9, 104, 106, 110, 112, 114, 117, 121] },
  { id: 42, name: '周末徒步小队', ownerId: 7, adminIds: [110], memberIds: [8, 107, 116, 123] },
  { id: 43, name: '烘焙同好会', ownerId: 112, adminIds: [7], memberIds: [102, 113, 119, 122] },
]
