const btnStatusText: Record<string, string> = { no_use: '立即使用', used: '已使用', expired: '已失效', no_can_use: '暂不可用' }

/** What can be done with a coupon. One that the person doesn't hold has no state. */
export const actionText = (state = ''): string => btnStatusText[state] ?? '立即领取'

export const isSpent = (state = ''): boolean => state === 'used' || state === 'expired'
