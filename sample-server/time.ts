/** In seconds, like the world's clock. */
export const minute = 60
export const hour = 60 * minute
export const day = 24 * hour

/** Days begin at midnight in China. */
export const chinaOffset = 8 * hour

export const startOfDay = (time: number): number => time - ((time + chinaOffset) % day)

/** "2025-03-07 18:30:00", as a clock in China shows it. */
export const timeText = (time: number): string => new Date((time + chinaOffset) * 1000).toISOString().slice(0, 19).replace('T', ' ')

/** "2025-03-07" */
export const dateText = (time: number): string => timeText(time).slice(0, 10)

/** "18:30" */
export const clockText = (time: number): string => timeText(time).slice(11, 16)

/** "2025-03-07 18:30" */
export const minuteText = (time: number): string => timeText(time).slice(0, 16)

/** "20250307183000", with which order numbers begin. */
export const timeDigits = (time: number): string => timeText(time).replace(/\D/g, '')
