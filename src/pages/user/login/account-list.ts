export interface AccountRow {
  username: string
  avatar: string
}

/** The row of the account that is signed in, else the first. */
export function rowOf(username: string | undefined, rows: AccountRow[]): number {
  return Math.max(0, rows.findIndex(row => row.username === username))
}

/** The marked account is the one about to be used: it can't be removed, and neither can the last one. */
export const canRemove = (place: number, marked: number, rows: AccountRow[]): boolean => rows.length > 1 && place !== marked

/** Where the mark stands once a row is gone: on the same account. */
export const markWithout = (removed: number, marked: number): number => (removed < marked ? marked - 1 : marked)
