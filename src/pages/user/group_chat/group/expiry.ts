/** The line beneath a group's code that is shown on this day. */
export function expiryLine(today: Date): string {
  const end = new Date(today.getFullYear(), today.getMonth(), today.getDate() + 7)
  return `该二维码7天内(${end.getMonth() + 1}月${end.getDate()}日前)有效，重新进入将更新`
}
