/*
 * Converts between amounts in decimal text and whole cents, and sums rows either as plain numbers
 * or exactly with Big.
 */
import Big, { type BigSource } from 'big.js'

/**
 * Rounding removes the float error: 19.99 * 100 is 1998.9999999999998 and becomes 1999.
 */
export const inCents = (amount: string): number => Math.round(Number(amount) * 100)
export const inYuan = (cents: number): string => (cents / 100).toFixed(2)

/** For counts and cents. */
export const sumBy = <Row>(rows: Row[], valueOf: (row: Row) => number): number => rows.reduce((sum, row) => sum + valueOf(row), 0)

/** For amounts in decimal text. */
export const exactSumBy = <Row>(rows: Row[], amountOf: (row: Row) => BigSource): Big =>
  rows.reduce((sum, row) => sum.plus(amountOf(row)), Big(0))
