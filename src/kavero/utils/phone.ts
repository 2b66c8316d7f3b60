import type { ServerNumber } from '@/records/reply'

/** A stored number as people dial it: "+852|91234567" shows its calling code, a number of the mainland needs none. */
export function phoneText(phone: ServerNumber = ''): string {
  const [number = '', code = ''] = String(phone).split('|').reverse()
  return code && code !== '+86' ? `${code} ${number}` : number
}
