export const inCents = (amount: string): number => Math.round(Number(amount) * 100)
export const inYuan = (cents: number): string => (cents / 100).toFixed(2)
