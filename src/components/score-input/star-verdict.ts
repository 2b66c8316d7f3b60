/** What so many stars say. */
export function starVerdict(stars: number): string {
  if (stars >= 5) return '非常满意'
  if (stars >= 3) return '满意'
  return stars >= 1 ? '不太满意' : ''
}
