/** A run of rows that is drawn, or left out, as one. */
export interface Block<Row> {
  /** The place of its first row among all. */
  start: number
  rows: Row[]
}

const blockSize = 12

/** Cuts rows into blocks. Wherever rows have come, the other blocks keep their very lists, and so aren't drawn again. */
export function inBlocks<Row>(rows: Row[], before: Block<Row>[] = []): Block<Row>[] {
  const known = new Map(before.map(block => [block.rows[0], block.rows]))
  const blocks: Block<Row>[] = []
  for (const [start, row] of rows.entries()) {
    const last = blocks.at(-1)
    if (last && last.rows.length < blockSize && !known.has(row)) last.rows.push(row)
    else blocks.push({ start, rows: [row] })
  }
  for (const block of blocks) {
    const former = known.get(block.rows[0])
    if (former?.length === block.rows.length && former.every((row, place) => row === block.rows[place])) block.rows = former
  }
  return blocks
}
