import Big, { type RoundingMode } from 'big.js'

/** An amount as it comes from the server, from an input or from another calculation. An empty text is 0. */
type Amount = number | string
type Missing = null | undefined

const notANumber = 'NaN'

// A constructor of our own: its settings hold here only. Coins have up to 18 decimals.
const Decimal = Big()
Decimal.DP = 18

const isMissing = (value: Amount | Missing): value is Missing => value === null || value === undefined

function read(value: Amount): Big | undefined {
  try {
    return new Decimal(String(value).trim() || 0)
  } catch {
    return undefined
  }
}

/** Written out in full, never as "1e-7" and never as "-0.00". */
function write(value: Big, decimals?: number, rounding: RoundingMode = Big.roundDown): string {
  const text = value.toFixed(decimals, rounding)
  return Number(text) === 0 ? text.replace('-', '') : text
}

/**
 * Calculates with amounts of any length without losing a digit. The result is text: only `compare` can tell which is more.
 */
function calculate(a: Amount | Missing, b: Amount | Missing, operation: (a: Big, b: Big) => Big): string | undefined {
  if (isMissing(a) || isMissing(b)) return undefined
  const left = read(a)
  const right = read(b)
  return left && right ? write(operation(left, right)) : notANumber
}

export function $mul(a: Amount, b: Amount): string
export function $mul(a: Amount | Missing, b: Amount | Missing): string | undefined
export function $mul(a: Amount | Missing, b: Amount | Missing): string | undefined {
  return calculate(a, b, (left, right) => left.times(right))
}

/** The sum, in spite of its name: it accumulates totals. */
export function $accMul(a: Amount, b: Amount): string
export function $accMul(a: Amount | Missing, b: Amount | Missing): string | undefined
export function $accMul(a: Amount | Missing, b: Amount | Missing): string | undefined {
  return calculate(a, b, (left, right) => left.plus(right))
}

export function $sub(a: Amount, b: Amount): string
export function $sub(a: Amount | Missing, b: Amount | Missing): string | undefined
export function $sub(a: Amount | Missing, b: Amount | Missing): string | undefined {
  return calculate(a, b, (left, right) => left.minus(right))
}

export function $floatDiv(a: Amount, b: Amount): string
export function $floatDiv(a: Amount | Missing, b: Amount | Missing): string | undefined
export function $floatDiv(a: Amount | Missing, b: Amount | Missing): string | undefined {
  if (!isMissing(b) && read(b)?.eq(0)) return isMissing(a) ? undefined : notANumber
  return calculate(a, b, (left, right) => left.div(right))
}

const orders = { '<': [-1], '<=': [-1, 0], '=': [0], '>=': [0, 1], '>': [1] }

/** `compare(balance, '<', price)`, to the last digit. Nothing holds of a missing or unreadable amount. */
export function compare(a: Amount | Missing, relation: keyof typeof orders, b: Amount | Missing): boolean {
  if (isMissing(a) || isMissing(b)) return false
  const left = read(a)
  const right = read(b)
  return Boolean(left && right && orders[relation].includes(left.cmp(right)))
}

/** Cut after n decimals, never rounded, and written with exactly n. */
export function $formatDecimal(value: Amount | Missing, decimals: number): string {
  if (isMissing(value)) return ''
  const amount = read(value)
  return amount ? write(amount, decimals) : notANumber
}

/** Rounded at the nth decimal, and written with exactly n. */
export function $round(value: Amount, decimals: number): string {
  const amount = read(value)
  return amount ? write(amount, decimals, Big.roundHalfUp) : notANumber
}

/** Cut after n decimals, and written without zeros at its end. */
export function $cut(value: Amount, decimals: number): string {
  const amount = read(value)
  return amount ? write(amount.round(decimals, Big.roundDown)) : notANumber
}

/** Cut after the fourth decimal. */
export const $getnum = (value: Amount): number => Number($formatDecimal(value, 4))

/** Cut to exactly four decimals; an empty text for 0. */
export const floatNum = (value: Amount | Missing): string => (compare(value, '=', 0) ? '' : $formatDecimal(value, 4))

/** Rounded to two decimals, followed by its unit in brackets. */
export function FilterMoneyFormat(value: Amount | Missing, unit = ''): string {
  const amount = read(value ?? 0)
  const text = amount ? write(amount, 2, Big.roundHalfUp) : notANumber
  return unit ? `${text}(${unit})` : text
}
