export const dateChoices = [
  { code: 'today', text: '今日' },
  { code: 'yesterday', text: '昨日' },
  { code: 'week', text: '本周' },
  { code: 'month', text: '本月' },
  { code: 'custom', text: '自定义' },
]

export const stateChoices = [
  { code: 'all', text: '全部' },
  { code: 'nosend', text: '待发货' },
  { code: 'noget', text: '待完成' },
  { code: 'finish', text: '已完成' },
]

/** Which orders the desk lists, in the server's words. */
export interface DeskFilter {
  date_type: string
  /** The first and the last day of the range chosen last: "2026-03-08". */
  date: string[]
  type: string
}

export function dateTitle({ date_type, date }: DeskFilter): string {
  if (date_type === 'custom') return date.map(day => day.replaceAll('-', ':')).join('-')
  return dateChoices.find(({ code }) => code === date_type)!.text
}

export const stateTitle = ({ type }: DeskFilter): string => stateChoices.find(({ code }) => code === type)!.text
