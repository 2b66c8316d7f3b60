/** A size that arrives as a value ("300rpx", "12px", 24) in the form that a style takes; bare numbers are pixels. */
export function cssSize(size: string | number): string {
  const text = String(size).trim()
  if (/^-?[\d.]+$/.test(text)) return `${text}px`
  return text.replace(/(-?[\d.]+)rpx/g, 'calc($1 * var(--rpx))')
}
