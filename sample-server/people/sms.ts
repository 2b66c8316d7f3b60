import { randomInt } from 'node:crypto'
import { defineState } from '../world.ts'

/** Numbers arrive with their calling code ("+86|13800138000") or without. */
export const nationalNumber = (mobile: string): string => mobile.split('|').at(-1)!.trim()

/** The text messages that one visitor's phone numbers have received. */
export class SmsBox {
  private readonly codes = new Map<string, { event: string; code: string }>()

  send(mobile: string, event: string): string {
    const code = String(randomInt(1000, 10_000))
    this.codes.set(nationalNumber(mobile), { event, code })
    return code
  }

  lastCode(mobile: string): string | undefined {
    return this.codes.get(nationalNumber(mobile))?.code
  }

  /** A code serves once, for what it was asked for. */
  accept(mobile: string, event: string, code: string): boolean {
    const last = this.codes.get(nationalNumber(mobile))
    if (!code || last?.code !== code || last.event !== event) return false
    this.codes.delete(nationalNumber(mobile))
    return true
  }
}

export const smsOf = defineState(() => new SmsBox())
